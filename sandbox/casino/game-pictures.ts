import { readFileSync } from 'node:fs';
import { join } from 'node:path';

const pictures = join(import.meta.dirname, '../pictures');
const read = (file: string) => readFileSync(join(pictures, file), 'utf8');

/** The drawings of the symbols and their colours, by id. The slot games show the same ones. */
export const symbolFile = read('symbols.svg');
const drawings = new Map(
  [...symbolFile.matchAll(/^<\w+ id="([^"]+)".*$/gm)].map(([drawing, id]) => [id, drawing]),
);

/** Sign → its width and its outline, 100 high. A picture cannot load a font. */
const lettering = JSON.parse(read('lettering.json')) as Record<string, [number, string]>;

export type Colours = [dark: string, ground: string, light: string];

const size = 240;
const blank = 24;

/** The tile of a game: its symbol before rays of light, and its name. */
export function drawGame(name: string, symbol: string, [dark, ground, light]: Colours): string {
  const lines = splitName(name);
  const height = Math.min(
    lines.length === 1 ? 52 : 42,
    ...lines.map((line) => 21_500 / widthOf(line)),
  );
  const words = lines.map((line, index) => {
    const y = 226 - (lines.length - 1 - index) * height * 0.78;
    return write(line, y, height);
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${size} ${size}"><defs>
    <radialGradient id="ground" cy=".42" r=".75"><stop stop-color="${light}"/><stop offset=".6" stop-color="${ground}"/><stop offset="1" stop-color="${dark}"/></radialGradient>
    <linearGradient id="shade" x2="0" y2="1"><stop offset=".45" stop-color="${dark}" stop-opacity="0"/><stop offset=".86" stop-color="${dark}" stop-opacity=".9"/></linearGradient>
    ${collect(symbol)}</defs>
    <path fill="url(#ground)" d="M0 0h240v240H0z"/><path fill="#fff" fill-opacity=".08" d="${rays}"/>
    <use href="#${symbol}" x="52" y="22" width="136" height="136"/>
    <path fill="url(#shade)" d="M0 0h240v240H0z"/><g fill="#fff">${words.join('')}</g></svg>`;
}

const rays = Array.from({ length: 16 }, (_, ray) => {
  const at = (angle: number) =>
    `${Math.round(120 + 240 * Math.cos(angle))} ${Math.round(96 + 240 * Math.sin(angle))}`;
  const angle = (ray * Math.PI) / 8;
  return `M120 96L${at(angle)} ${at(angle + Math.PI / 16)}z`;
}).join('');

/** A drawing with the colours that it refers to. */
function collect(id: string): string {
  const drawing = drawings.get(id);
  if (!drawing) throw new Error(`No symbol "${id}"`);
  const colours = new Set([...drawing.matchAll(/url\(#([^)]+)\)/g)].map(([, colour]) => colour));
  return [...colours].map((colour) => drawings.get(colour)).join('') + drawing;
}

/** One line, or two of about the same length. */
function splitName(name: string): string[] {
  const signs = name.toUpperCase();
  const middle = signs.length / 2;
  const blanks = [...signs.matchAll(/ /g)].map(({ index }) => index);
  const best = blanks.sort((a, b) => Math.abs(a - middle) - Math.abs(b - middle))[0];
  return best === undefined || signs.length < 8
    ? [signs]
    : [signs.slice(0, best), signs.slice(best + 1)];
}

/** Accents are left out: the lettering has none. */
const signsOf = (line: string) =>
  [...line.normalize('NFD').replace(/\p{M}/gu, '')].map((sign) => lettering[sign]);

const widthOf = (line: string) =>
  signsOf(line).reduce((width, letter) => width + (letter?.[0] ?? blank), 0);

function write(line: string, y: number, height: number): string {
  const scale = height / 100;
  let x = (size - widthOf(line) * scale) / 2;
  return signsOf(line)
    .map((letter) => {
      const place = x;
      x += (letter?.[0] ?? blank) * scale;
      return letter
        ? `<path transform="translate(${place.toFixed(1)} ${y.toFixed(1)}) scale(${scale.toFixed(3)})" d="${letter[1]}"/>`
        : '';
    })
    .join('');
}
