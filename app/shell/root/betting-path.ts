import { getRouteTranslations } from '../../platform/base/page/route-words';

const bettingSections = ['offer', 'live-offer', 'live-favorites', 'live-special', 'ticket'];

/** Whether a ticket is filled or shown on the page with this path. */
export function isBettingPath(url: string, language: string): boolean {
  const words = getRouteTranslations(language);
  // The language comes first.
  const section = url.split(/[/?#]/).filter(Boolean).at(1);
  // Not every section has a word of its own in each language.
  return bettingSections.some((key) => (words[key] ?? key) === section);
}
