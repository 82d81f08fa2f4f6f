import { readdirSync, readFileSync } from 'node:fs';
import { basename, join, parse } from 'node:path';
import { Content, Refusal } from '../server/api.ts';
import { games } from '../casino/games.ts';
import { makerDrawings } from '../casino/makers.ts';
import type { Operator } from '../operator.ts';

const pictures = join(import.meta.dirname, '../pictures');
const logos = join(import.meta.dirname, '../../assets/logo');
const day = 24 * 60 * 60;

/**
 * Name of the picture → file. Files are found only by these names, so no address can
 * lead out of the folders.
 */
function drawings(folder: string): Map<string, string> {
  const path = join(pictures, folder);
  return new Map(readdirSync(path).map((file) => [parse(file).name, join(path, file)]));
}

const flags = drawings('flags');
const tiles = [...drawings('tiles')].map(([name, file]) => [`tile-${name}`, file] as const);
const resources = new Map([...drawings('icons'), ...tiles]);
const numbered = new Map(
  [...drawings('art'), ...drawings('banners')].map(([name, file]) => [idOf(name), file]),
);

/** Pictures of casino games and of their makers that are composed, by id. */
const composed = new Map(
  [...games.map(({ picture: name, drawing }) => [name, drawing]), ...makerDrawings].flatMap(
    ([name, drawing]) => (name && drawing ? [[idOf(name), drawing] as const] : []),
  ),
);

/**
 * Calculated from the name. So new pictures do not change the ids of others, which browsers have stored.
 */
function idOf(name: string): number {
  return [...name].reduce((id, sign) => (id * 31 + sign.charCodeAt(0)) % 999_983, 7);
}

/** A picture in the form that banners, games and rooms use. */
export function picture(name: string): { id: number; fileType: string } {
  const id = idOf(name);
  if (composed.has(id)) return { id, fileType: '.svg' };
  if (basename(numbered.get(id) ?? '', '.svg') !== name) throw new Error(`No drawing "${name}"`);
  return { id, fileType: '.svg' };
}

/** The picture on the tile of a start page, by the icon of its slot. Some tiles have only this icon. */
export const tilePicture = (iconId: string, language: string): string =>
  [`tile-${iconId}-${language}`, `tile-${iconId}-en`].find((name) => resources.has(name)) ?? iconId;

/** The drawing "derby-sr.svg" and its like, for pages that name their pictures. */
export function drawing(file: string): Content {
  return svg(numbered.get(idOf(basename(file, '.svg'))));
}

export function picturesDomain({ api }: Operator): void {
  /** The flag of a country or a competition. Its file is called as in `leagueGroupToken`, such as "gb-eng.webp". */
  api.get('/ovix/img/flags/:file', ({ params }) => {
    const file = flags.get(parse(params['file']).name) ?? flags.get('none')!;
    return new Content('image/webp', readFileSync(file), day);
  });
  /** The icon or the picture of a slot in a toolbar. Its file is called as in the slot, such as "soccer.svg". */
  api.get('/ovix/img/resources/:file', ({ params }) =>
    svg(resources.get(basename(params['file'], '.svg'))),
  );
  /** The operator's name, for a dark or a light ground. Its file is "mobileDevice-on-dark.svg" or "mobileDevice-on-light.svg". */
  api.get('/ovix/img/logo/:file', ({ params }) => {
    const ground = params['file'].endsWith('-on-light.svg') ? 'light' : 'dark';
    return svg(join(logos, `wordmark-on-${ground}.svg`));
  });
  /** The picture of a banner, a game or a room, by its number. The file of number 12 is called "icimage_12.svg". */
  api.get('/ovix/img/:design/:file', ({ params }) => {
    const id = Number(/^icimage_(\d+)\.svg$/.exec(params['file'])?.[1]);
    const drawing = composed.get(id);
    return drawing ? new Content('image/svg+xml', drawing, day) : svg(numbered.get(id));
  });
}

function svg(file: string | undefined): Content {
  if (!file) throw new Refusal(404, 'No such picture');
  return new Content('image/svg+xml', readFileSync(file), day);
}
