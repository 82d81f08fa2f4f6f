import { specialValueKey, NO_SPECIAL_VALUE } from './special-value.ts';

/** Callers that want a name without its special value pass one of these. */
const shownAsNothing = [NO_SPECIAL_VALUE, '1=1', ' '];
const specifierForm = /^[a-z]\w*=[^|=]+(\|[a-z]\w*=[^|=]+)*$/i;
const valuePlace = '%s[12]?|\\{\\w+\\}';
const everyPlace = new RegExp(`${valuePlace}|\\$[hal]`, 'g');
const everyValuePlace = new RegExp(`\\s*(${valuePlace})`, 'g');
const everyWord = new RegExp(`(${valuePlace})|\\p{L}+`, 'gu');
const everyBracket = /\s*\([^()]*\)/g;

/** Whether the value is written as "minute=15", or as several such pairs joined by "|". */
export function hasSpecifiers(specialValue: string | null | undefined): boolean {
  return specifierForm.test(specialValue ?? '');
}

/**
 * Fills the text of a market, pick or specifier. `%s` is the special value, `%s1` and `%s2` are its parts
 * before and after "/", `{name}` is a specifier, and `$h`, `$a` and `$l` are home, away and league. A
 * place without a value disappears, together with the brackets around it.
 */
export function fillTemplate(
  template: string | undefined,
  specialValue: string | null | undefined,
  home: string,
  away: string,
  leagueName: string,
): string {
  if (!template) return '';
  // A fast way out: most captions are just "1" or "X", and this runs for every odd on the page.
  if (!/[%{$]/.test(template)) return template;
  const names: Record<string, string> = { $h: home, $a: away, $l: leagueName };
  const values = valuesOf(specialValue);
  return withoutEmptyPlaces(template, values).replace(
    everyPlace,
    (place) => names[place] ?? values[place],
  );
}

/** The same for special values. Without `long`, the words around the value are left out. */
export function fillSpecifiers(
  template: string | undefined,
  specialValue: string | null | undefined,
  home: string,
  away: string,
  leagueName: string,
  long: boolean,
): string {
  const wanted = long ? template : template?.replace(everyWord, '$1').trim();
  return fillTemplate(wanted, specialValue, home, away, leagueName);
}

/** Place → text. */
function valuesOf(specialValue: string | null | undefined): Record<string, string> {
  const value = specialValueKey(specialValue);
  if (shownAsNothing.includes(value)) return {};
  const [first, second] = value.split('/');
  const values: Record<string, string> = { '%s': value, '%s1': first, '%s2': second };
  if (!hasSpecifiers(value)) return values;
  for (const specifier of value.split('|')) {
    const [name, text] = specifier.split('=');
    values[`{${name}}`] = text;
  }
  return values;
}

function withoutEmptyPlaces(template: string, values: Record<string, string>): string {
  const isEmpty = (place: string) => !values[place];
  const hasEmpty = (text: string) =>
    [...text.matchAll(everyValuePlace)].some(([, place]) => isEmpty(place));
  if (!hasEmpty(template)) return template;
  return template
    .replace(everyBracket, (text) => (hasEmpty(text) ? '' : text))
    .replace(everyValuePlace, (text, place: string) => (isEmpty(place) ? '' : text))
    .trim();
}

/** What a match is called where its two sides stand in one piece. */
export function getMatchName(match: { home: string; away: string } | undefined): string {
  return match ? `${match.home} - ${match.away}` : '';
}

/** The name of a market group where it stands alone, without a match or special value. */
export function getGroupName(group: { name?: string } | undefined): string {
  return fillTemplate(group?.name, '1=1', '', '', '');
}
