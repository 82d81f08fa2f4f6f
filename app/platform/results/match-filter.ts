import { toUrlSegment } from '../base/page/url-segment.ts';

interface NamedMatch {
  home: string;
  away: string;
  leagueName: string;
  matchCode: number;
}

const cyrillic = 'абвгдђежзијклљмнњопрстћуфхцчџш';
const latin = 'a b v g d đ e ž z i j k l lj m n nj o p r s t ć u f h c č dž š'.split(' ');

/**
 * The names of matches as they are compared. To write them takes most of the time of a search, and each letter
 * begins a new one.
 */
const written = new WeakMap<NamedMatch, { names: string; forms: string }>();

/**
 * Finds matches by words of their teams and league, without regard to case and accents, or by the
 * beginning of their code.
 */
export function toMatchFilter(text: string): (match: NamedMatch) => boolean {
  const code = text.trim();
  const wanted = toUrlSegment(toLatin(text));
  // The text contains no letter or digit.
  if (wanted === '-') return () => false;
  const words = wanted.split('-');
  return (match) => {
    if (String(match.matchCode).startsWith(code)) return true;
    const forms = formsOf(match);
    return words.every((word) => forms.includes(word));
  };
}

/** The names of a match in the form in which they are compared. They are written once. */
export function formsOf(match: NamedMatch): string {
  const names = `${match.home} ${match.away} ${match.leagueName}`;
  const known = written.get(match);
  // The feed changes running matches in place.
  if (known?.names === names) return known.forms;
  // On a keyboard without "đ", some write "dj" and some only "d".
  const withoutDj = /đ/i.test(names) ? toUrlSegment(names.replace(/đ/gi, 'd')) : '';
  const forms = `${toUrlSegment(names)} ${withoutDj}`;
  written.set(match, { names, forms });
  return forms;
}

/** Players search in both Serbian scripts, but the names of the offer are in Latin only. */
function toLatin(text: string): string {
  return text.toLowerCase().replace(/./g, (letter) => latin[cyrillic.indexOf(letter)] ?? letter);
}
