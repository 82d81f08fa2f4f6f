import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { languages } from '../../app/platform/base/configuration/languages.ts';
import { shortBrandName } from '../../brand.ts';
import { Refusal } from '../server/api.ts';
import { inLanguage, madeOnce, type Localised } from '../server/localised.ts';
import type { Operator } from '../operator.ts';

const folder = join(import.meta.dirname, '../texts');

/** One file for each area. */
type Texts = Record<string, Localised>;

/** The names of the own bonus and jackpot begin with the operator's. */
const withBrand = (_: string, value: unknown): unknown =>
  typeof value === 'string' ? value.replace('BRAND', () => shortBrandName) : value;

function readTexts(): Texts {
  const files = readdirSync(folder).filter((name) => name.endsWith('.json'));
  return Object.assign(
    {},
    ...files.map(
      (name) => JSON.parse(readFileSync(join(folder, name), 'utf8'), withBrand) as Texts,
    ),
  ) as Texts;
}

const texts = readTexts();

/** The languages in which there are texts. Clients may choose from those of the configuration. */
export const writtenLanguages = [...new Set(Object.values(texts).flatMap(Object.keys))];

/** All texts by their keys. Those that are missing in this language are in English. */
export const textsIn = madeOnce((language): Record<string, string> =>
  Object.fromEntries(
    Object.entries(texts).map(([key, forms]) => [key, inLanguage(forms, language)]),
  ),
);

export function translationsDomain(operator: Operator): void {
  /** All texts of the client in one language, such as "sr.json". */
  operator.api.get(
    '/ovix/translations/:file',
    ({ params }) => {
      const language = params['file'].replace(/\.json$/, '');
      // Until the client has the configuration, it asks for the first language that it knows.
      const offered = [...operator.configuration.languages, ...Object.keys(languages)];
      if (!offered.includes(language)) {
        throw new Refusal(404, `No texts for "${language}"`);
      }
      return textsIn(language);
    },
    { keepsRecord: true },
  );
}
