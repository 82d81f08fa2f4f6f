import { globSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';

/**
 * Every text exists in these languages, and the flows read them, a new visitor the first one. Further languages
 * of an operator change nothing for the tests.
 */
export const ourLanguages = ['sr', 'en'];

export type Texts = Record<string, Record<string, string>>;

/** The texts of the interface as the operator stores them, file by file. */
export const textFiles = globSync(join(import.meta.dirname, '../sandbox/texts/*.json')).map(
  (path) => {
    const source = readFileSync(path, 'utf8');
    return { name: basename(path), source, texts: JSON.parse(source) as Texts };
  },
);

export const texts = Object.assign({}, ...textFiles.map((file) => file.texts)) as Texts;

/** The first words of all keys. They distinguish a key from other names with points. */
const families = new Set(Object.keys(texts).map((key) => key.split('.')[0]));

export const isInFamily = (name: string): boolean => families.has(name.split('.')[0]);
