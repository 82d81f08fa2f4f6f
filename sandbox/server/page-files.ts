import { readFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { fileURLToPath } from 'node:url';
import { Content, Refusal } from './api.ts';

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
};

/** A style or a script of a page that the sandbox plays. The name of a file cannot lead out of the folder. */
export function pageFile(folder: string, file: string): Content {
  const { name, ext } = parse(file);
  if (!types[ext] || !/^[a-z-]+$/.test(name)) throw new Refusal(404, 'There is no such file');
  return new Content(types[ext], readFileSync(join(folder, name + ext)));
}

/** The letters of the client, for such a page. `cut` is a file of the font, such as "latin-wght". */
export function letters(cut: string): Content {
  const file = import.meta.resolve(
    `@fontsource-variable/archivo/files/archivo-${cut}-normal.woff2`,
  );
  return new Content('font/woff2', readFileSync(fileURLToPath(file)));
}
