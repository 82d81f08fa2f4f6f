import { existsSync, globSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from '@playwright/test';
import { writeOperatorFiles } from '../../tools/write-operator-files.ts';
import { isInFamily, ourLanguages, textFiles, texts } from '../texts.ts';

/**
 * Keys that the client builds from a fixed beginning and a value. For the listed beginnings all
 * values are known, and each must have a text. For others the values come from the operator, and at
 * least one text must exist.
 */
const builtKeys: Record<string, string[]> = { 'ticket.tp-': ['0', '1', '2', '3', '4', '5'] };

const root = join(import.meta.dirname, '..');

/** Finds the keys in a source file: whole ones, and beginnings that end with a point or a low line. */
function keysIn(source: string): string[] {
  const translated = [
    ...source.matchAll(/['"`]([^'"`$]+)['"`]\s*\|\s*translate\b/g),
    ...source.matchAll(/[tT]ranslat\w*\)?\s*\.(?:instant|get|stream)\(\s*'([^']+)'/g),
  ];
  // Keys also stand in constants and records. Their first word distinguishes them from
  // other names with points.
  const quoted = [
    ...source.matchAll(/['`](\w+(?:\.[\w-]+)+)['`]/g),
    ...source.matchAll(/\s[\w-]+="(\w+(?:\.[\w-]+)+)"/g),
    ...source.matchAll(/['`](\w+\.(?:[\w-]+\.)*)(?:'\s*\+|\$\{)/g),
  ].filter((match) => isInFamily(match[1]));
  return [...translated, ...quoted].map((match) => match[1]);
}

const hasText = (key: string): boolean =>
  /[._]$/.test(key) ? Object.keys(texts).some((known) => known.startsWith(key)) : key in texts;

const marksOf = (text: string): string =>
  (text.match(/%s|\{\d\}|\$\$|\{\{[^}]*\}\}/g) ?? [])
    .map((mark) => mark.replaceAll(' ', ''))
    .sort()
    .join(' ');

test('every text that the client asks for exists', () => {
  const sources = globSync('app/**/*.{ts,html}', { cwd: root }).filter(
    (path) => !path.endsWith('.test.ts'),
  );
  const missing = sources.flatMap((path) =>
    keysIn(readFileSync(join(root, path), 'utf8'))
      .flatMap((key) => builtKeys[key]?.map((value) => key + value) ?? key)
      .filter((key) => !hasText(key))
      .map((key) => `${key} in ${path}`),
  );
  expect([...new Set(missing)]).toEqual([]);
});

test('no key exists twice', () => {
  const places = textFiles.flatMap(({ name, source }) =>
    [...source.matchAll(/"([^"]+)":\s*\{/g)].map((match) => ({ key: match[1], name })),
  );
  const repeated = [...Map.groupBy(places, ({ key }) => key)]
    .filter(([, sameKey]) => sameKey.length > 1)
    .map(([key, sameKey]) => `${key} in ${sameKey.map(({ name }) => name).join(' and ')}`);
  expect(repeated).toEqual([]);
});

test('every text exists in our languages, with the same placeholders in all', () => {
  const faults = Object.entries(texts).flatMap(([key, forms]) => {
    const missing = ourLanguages.filter((language) => !forms[language]?.trim());
    if (missing.length > 0) return `${key} has no text in ${missing.join(', ')}`;
    const marks = Object.values(forms).map(marksOf);
    return new Set(marks).size > 1 ? `${key} has different marks: ${marks.join(' | ')}` : [];
  });
  expect(faults).toEqual([]);
});

test('the files for a back end are completed, and what an operator has changed stays', () => {
  const folder = test.info().outputPath('ovix');
  const further = join(folder, 'translations/xx.json');
  mkdirSync(join(folder, 'translations'), { recursive: true });
  writeFileSync(further, '{ "languages.title": "Sprache" }');

  const added = writeOperatorFiles(folder);
  const written = JSON.parse(readFileSync(further, 'utf8')) as Record<string, string>;
  expect(written).toEqual({ ...written, 'languages.title': 'Sprache', 'profile.error': 'Error' });
  expect(added['xx']).toEqual(Object.keys(texts).filter((key) => key !== 'languages.title'));
  expect(existsSync(join(folder, 'img/flags/none.webp'))).toBe(true);
  expect(Object.values(writeOperatorFiles(folder)).flat()).toEqual([]);
});
