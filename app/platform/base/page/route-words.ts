import { languages } from '../configuration/languages.ts';

/**
 * Key → word in the path. A key that is not listed is used as it is. An unknown language gets the English words.
 */
export function getRouteTranslations(language: string): Record<string, string> {
  return { ...languages['en']?.paths, ...languages[language]?.paths } as Record<string, string>;
}

/** Keys also come in the form "wayOfPayin"; the words of paths have the form "way-of-payin". */
export function toKeyWord(key: string): string {
  return key
    .split(/(?=[A-Z])/)
    .join('-')
    .toLowerCase();
}

/** The key of a word in a path. A word without a key is its own. */
export function routeKeyOf(word: string, language: string): string {
  const words = Object.entries(getRouteTranslations(language));
  return words.find(([, translation]) => translation === word)?.[0] ?? word;
}

/**
 * Translates a path that begins with a language into another language. Some pages of the operator have a
 * name for each language, such as "invite-sr" and "invite-en".
 */
export function translatePath(path: string, language: string): string {
  const [origin, ...segments] = path.split('/');
  if (origin === language) return path;
  const ours = getRouteTranslations(language);
  const isContent = segments[0] === ours['external-link'] || segments[0] === 'promo';
  const words = segments.map((segment) => {
    const key = routeKeyOf(segment, origin);
    if (Object.hasOwn(ours, key)) return ours[key];
    return isContent && key.endsWith(`-${origin}`) ? key.slice(0, -origin.length) + language : key;
  });
  return [language, ...words].join('/');
}
