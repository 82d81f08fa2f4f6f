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
 * Finds matches by words of their teams and league, without regard to case and accents, or by the
 * beginning of their code.
 */
export function toMatchFilter(text: string): (match: NamedMatch) => boolean {
  const isMeant = toNameFilter(text);
  const code = text.trim();
  return ({ home, away, leagueName, matchCode }) =>
    (code !== '' && String(matchCode).startsWith(code)) || isMeant(`${home} ${away} ${leagueName}`);
}

/** Finds names that contain all words of the text, without regard to case and accents. */
export function toNameFilter(text: string): (name: string) => boolean {
  const wanted = toUrlSegment(toLatin(text));
  // The text contains no letter or digit.
  if (wanted === '-') return () => false;
  const words = wanted.split('-');
  return (name) => {
    const forms = [toUrlSegment(name)];
    // On a keyboard without "đ", some write "dj" and some only "d".
    if (/đ/i.test(name)) forms.push(toUrlSegment(name.replace(/đ/gi, 'd')));
    return words.every((word) => forms.some((form) => form.includes(word)));
  };
}

/** Players search in both Serbian scripts, but the names of the offer are in Latin only. */
function toLatin(text: string): string {
  return text.toLowerCase().replace(/./g, (letter) => latin[cyrillic.indexOf(letter)] ?? letter);
}
