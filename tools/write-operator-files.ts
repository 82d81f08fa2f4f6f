import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { textsIn, writtenLanguages } from '../sandbox/start-up/translations.ts';

const root = join(import.meta.dirname, '..');

/** Folder in which the client looks for pictures, below that of the back end → where ours lie. */
const pictures = {
  'img/flags': 'sandbox/pictures/flags',
  'img/resources': 'sandbox/pictures/icons',
  'img/LICENSES.md': 'sandbox/pictures/LICENSES.md',
  'img/logo/mobileDevice-on-dark.svg': 'assets/logo/wordmark-on-dark.svg',
  'img/logo/mobileDevice-on-light.svg': 'assets/logo/wordmark-on-light.svg',
};

/** The pictures on the start page of a desktop. */
const tiles = 'sandbox/pictures/tiles';

const read = (path: string): Record<string, string> =>
  existsSync(path) ? (JSON.parse(readFileSync(path, 'utf8')) as Record<string, string>) : {};

/**
 * Writes the texts and pictures that a back end must have into a folder, which a web server can hand out below
 * "/ovix/". What the folder has already stays as it is, so it can be completed after an update of the client.
 * Tells for each language which texts are new.
 */
export function writeOperatorFiles(folder: string): Record<string, string[]> {
  for (const [place, source] of Object.entries(pictures)) {
    cpSync(join(root, source), join(folder, place), { recursive: true, force: false });
  }
  for (const file of readdirSync(join(root, tiles))) {
    cpSync(join(root, tiles, file), join(folder, `img/resources/tile-${file}`), { force: false });
  }
  const translations = join(folder, 'translations');
  mkdirSync(translations, { recursive: true });
  const present = readdirSync(translations).map((file) => parse(file).name);
  const languages = [...new Set([...writtenLanguages, ...present])];
  return Object.fromEntries(
    languages.map((language) => {
      const path = join(translations, `${language}.json`);
      const known = read(path);
      const texts = { ...textsIn(language), ...known };
      writeFileSync(path, `${JSON.stringify(texts, null, 2)}\n`);
      return [language, Object.keys(texts).filter((key) => !(key in known))];
    }),
  );
}

if (import.meta.main) {
  const folder = process.argv[2];
  if (!folder) throw new Error('Into which folder? npm run operator-files -- ../ovix');
  for (const [language, added] of Object.entries(writeOperatorFiles(folder))) {
    const named = added.length > 0 && added.length < 50 ? `: ${added.join(', ')}` : '';
    console.log(`${language}.json: ${added.length} new texts${named}`);
  }
}
