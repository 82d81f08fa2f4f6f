import { getRouteTranslations } from '../platform/base/page/route-words';

/**
 * Whether the visit begins on the start page, which shows its tiles at once. The first navigation comes later,
 * so this reads the address itself.
 */
export function beginsOnStartPage(): boolean {
  const [language = '', page] = location.pathname.split('/').filter(Boolean);
  return page === undefined || page === getRouteTranslations(language)['home'];
}
