import Color from 'colorjs.io';

const white = '#ffffff';
/** The lightest ground on which marks and texts of the dark theme stand, its tinted cells. */
const darkCell = '#1c2c4d';
/** What small text needs, by the Web Content Accessibility Guidelines. */
const leastContrast = 4.5;

const contrast = (color: string, ground: string): number =>
  new Color(color).contrast(ground, 'WCAG21');

const toHex = (color: Color): string =>
  color.toGamut({ space: 'srgb' }).to('srgb').toString({ format: 'hex', collapse: false });

const lightnessOf = (color: string): number => new Color(color).to('oklch').coords[0] ?? 0;

function parse(color: string): string {
  if (/^#[\da-f]{6}$/i.test(color)) return color.toLowerCase();
  throw new Error(`brand.ts: write "${color}" with six digits, such as #0c3a00`);
}

/** The colour itself where it can be read on these grounds, else the nearest lightness of it that can. */
function readable(color: string, grounds: string[], step: 1 | -1): string {
  const [, chroma, hue] = new Color(color).to('oklch').coords;
  let lightness = lightnessOf(color);
  let found = color;
  while (grounds.some((ground) => contrast(found, ground) < leastContrast)) {
    lightness += step / 200;
    found = toHex(new Color('oklch', [lightness, chroma, hue]));
  }
  return found;
}

/** The same hue in another lightness and strength. Hues look the same only when they turn a little with these. */
function tone(color: string, lightness: number, strength: number, turn = 0): string {
  const [, chroma, hue] = new Color(color).to('oklch').coords.map((part) => part ?? 0);
  // Only quiet colours become stronger: a strong blue would glare.
  const wanted = Math.min(chroma * strength, Math.max(chroma, 0.16));
  return toHex(new Color('oklch', [lightness, wanted, hue + turn]));
}

/**
 * All colours that follow from the two of the brand, by the names that `app/styles/tokens.css` and the pictures
 * give them. The numbers were chosen by eye for our green, and keep the contrast for every other colour.
 */
export function brandPalette(colors: { dark: string; bright: string }): Record<string, string> {
  const brand = readable(parse(colors.dark), [white], -1);
  const highlight = readable(parse(colors.bright), [brand, darkCell], 1);
  const lightness = lightnessOf(brand);
  return {
    brand,
    // A lighter colour has no room left between it and the white text on it.
    'brand-hover': tone(brand, lightness < 0.4 ? lightness + 0.0875 : lightness - 0.06, 1.23),
    'brand-soft': tone(brand, 0.952, 0.24, -6),
    'brand-ink': tone(brand, 0.47, 1.53, 1.1),
    'on-brand-muted': readable(tone(brand, 0.838, 0.37, -2), [brand], 1),
    highlight,
    'highlight-hover': tone(highlight, lightnessOf(highlight) + 0.035, 0.85, -1),
    'highlight-soft': toHex(new Color('#0e263c').mix(highlight, 0.1, { space: 'srgb' })),
    // The grounds of the jackpot's pictures.
    'brand-shade': tone(brand, 0.255, 0.555, 7),
    'brand-glow': tone(brand, 0.51, 1.583),
    'brand-glow-edge': tone(brand, 0.357, 1.165, 0.8),
    'brand-night': tone(brand, 0.21, 0.656, -1.4),
  };
}
