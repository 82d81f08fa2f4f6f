import { isOn } from '../../platform/base/configuration/settings';
import { getRouteTranslations } from '../../platform/base/page/route-words';

const bettingSections = ['offer', 'live-offer', 'live-favorites', 'live-special', 'ticket'];

/** Whether a ticket is filled or shown on the page with this path. */
export function isBettingPath(url: string, language: string): boolean {
  const words = getRouteTranslations(language);
  const parts = url.split(/[/?#]/).filter(Boolean);
  const section = parts[isOn('showLanguageInURL') ? 1 : 0];
  // Not every section has a word of its own in each language.
  return bettingSections.some((key) => (words[key] ?? key) === section);
}
