import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Content, Refusal } from '../server/api.ts';
import type { Operator } from '../operator.ts';

const folder = join(import.meta.dirname, '../pictures');
const logos = join(import.meta.dirname, '../../assets/logo');
const day = 24 * 60 * 60;

/** A drawing's id is its place here, so new ones go to the end: browsers keep pictures by id. */
const art = [
  'derbi',
  'derby',
  'jackpot',
  'baccarat',
  'big-catch',
  'blackjack',
  'book-of-orion',
  'burning-sevens',
  'diamond-20',
  'drop-zone',
  'fruit-line',
  'gate-of-ra',
  'gem-storm',
  'jokers-crown',
  'lucky-clover',
  'mine-field',
  'roulette',
  'silver-moon',
  'sky-rush',
  'thunder-peak',
] as const;

export type Art = (typeof art)[number];

const firstId = 1001;

/** The picture as banners, games and rooms name it. */
export function picture(name: Art): { id: number; fileType: string } {
  return { id: firstId + art.indexOf(name), fileType: '.svg' };
}

export function picturesDomain({ api }: Operator): void {
  const flags = files('flags');
  const icons = files('icons');

  api.get('/ovix/img/flags/:file', ({ params }) => drawing(flags, params['file'], 'none.svg'));
  api.get('/ovix/img/resources/:file', ({ params }) => drawing(icons, params['file']));
  api.get('/ovix/img/logo/:file', ({ params }) => {
    const ground = params['file'].endsWith('-on-light.svg') ? 'light' : 'dark';
    return svg(readFileSync(join(logos, `wordmark-on-${ground}.svg`)));
  });
  api.get('/ovix/img/:design/:file', ({ params }) => {
    const id = Number(/^icimage_(\d+)\.svg$/.exec(params['file'])?.[1]);
    const name = art[id - firstId];
    if (!name) throw new Refusal(404, `No picture "${params['file']}"`);
    return svg(readFileSync(join(folder, 'art', `${name}.svg`)));
  });
}

/** Names are listed once and looked up, so no address leads out of the folder. */
function files(name: string): Map<string, string> {
  const path = join(folder, name);
  return new Map(readdirSync(path).map((file) => [file, join(path, file)]));
}

function drawing(known: Map<string, string>, file: string, otherwise = ''): Content {
  const path = known.get(file) ?? known.get(otherwise);
  if (!path) throw new Refusal(404, `No picture "${file}"`);
  return svg(readFileSync(path));
}

function svg(data: Buffer): Content {
  return new Content('image/svg+xml', data, day);
}
