import { globSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { brandColors, brandName, shortBrandName } from '../brand.ts';
import { brandPalette } from './brand-palette.ts';

/** The styles, and what is seen before the client has them or without it. */
const branded = [
  'app/index.html',
  'app/manifest.webmanifest',
  'app/offline-worker.js',
  'app/styles/{tokens,list-icons}.css',
  'assets/splash.js',
  'assets/casino/*.{html,svg}',
];

/** Phones cut a longer name below the icon of an app. */
const iconNameLength = 12;

const escape = (text: string): string =>
  text.replace(/[^\p{L}\p{N} .-]/gu, (sign) => `&#${sign.codePointAt(0)};`);

const toTriplet = (color: string): string =>
  [1, 3, 5].map((place) => parseInt(color.slice(place, place + 2), 16)).join(', ');

/**
 * Returns what sets name and colours in a text, wherever it has them: `--brand: #0c3a00` in styles,
 * `data-token="brand"` before the colour in pictures, and what browsers and phones read of a page.
 */
export function brandingFor(
  name: string,
  shortName: string,
  colors: typeof brandColors,
): (text: string) => string {
  const palette = brandPalette(colors);
  const tokens = Object.keys(palette).join('|');
  const inStyles = new RegExp(`(?<=--(${tokens}): )#[\\da-f]{6}`, 'g');
  const asTriplets = new RegExp(`(?<=--(${tokens})-rgb: )[\\d, ]+`, 'g');
  const inPictures = new RegExp(
    `(?<=data-token=["'](${tokens})["'] [\\w-]+=["'](?:#|%23))[\\da-f]{6}`,
    'g',
  );
  const iconName = name.length > iconNameLength ? shortName : name;
  // The coins of the jackpot bear a letter. They are smooth when the name does not have it.
  const showLetter = (_: string, letter: string) =>
    name.toUpperCase().includes(letter) ? 'inline' : 'none';

  return (text) =>
    text
      .replace(inStyles, (_, token: string) => palette[token])
      .replace(asTriplets, (_, token: string) => toTriplet(palette[token]))
      .replace(inPictures, (_, token: string) => palette[token].slice(1))
      .replace(/(?<=data-letter="(\w)" display=")\w+/g, showLetter)
      .replace(/(?<=<title>).*(?=<\/title>)/, () => escape(name))
      .replace(/(?<="theme-color" content="|"theme_color": ")[^"]*/, palette['brand'])
      .replace(/(?<="name": )".*"/, () => JSON.stringify(name))
      .replace(/(?<="short_name": )".*"/, () => JSON.stringify(iconName));
}

function writeBrand(): void {
  const { brand: dark, highlight: bright } = brandPalette(brandColors);
  for (const [name, used] of Object.entries({ dark, bright })) {
    const wanted = brandColors[name as keyof typeof brandColors];
    if (used === wanted.toLowerCase()) continue;
    console.warn(`brand.ts: text is hard to read with ${wanted} as "${name}", so it is ${used}`);
  }
  const toBrand = brandingFor(brandName, shortBrandName, brandColors);
  const root = join(import.meta.dirname, '..');
  for (const path of globSync(branded, { cwd: root })) {
    const text = readFileSync(join(root, path), 'utf8');
    const wanted = toBrand(text);
    if (wanted === text) continue;
    writeFileSync(join(root, path), wanted);
    console.log(`${path} has the new brand`);
  }
}

if (import.meta.main) writeBrand();
