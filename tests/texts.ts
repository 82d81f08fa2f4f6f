import { globSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';

export type Texts = Record<string, Record<string, string>>;

/** The interface texts as the operator holds them, file by file. */
export const textFiles = globSync(join(import.meta.dirname, '../sandbox/texts/*.json')).map(
  (path) => {
    const source = readFileSync(path, 'utf8');
    return { name: basename(path), source, texts: JSON.parse(source) as Texts };
  },
);

export const texts = Object.assign({}, ...textFiles.map((file) => file.texts)) as Texts;

/** First words of the keys; they tell a key from other names with points in them. */
const families = new Set(Object.keys(texts).map((key) => key.split('.')[0]));

export const isInFamily = (name: string): boolean => families.has(name.split('.')[0]);
