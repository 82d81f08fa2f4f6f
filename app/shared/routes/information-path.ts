import { getRouteTranslations, toKeyWord } from '../../platform/base/page/route-words';
import { fillPath } from '../../platform/base/page/url-segment';
import { AppNavigationRoutes } from './app-navigation-routes';

/** Path of an information page by its key, "wayOfPayin" or "way-of-payin". */
export function informationPath(key: string, language: string): string {
  return linkPath(AppNavigationRoutes.EXTERNAL_LINK, key, language);
}

/** Fills a template that ends in "${link}" with the language's word for a key. */
export function linkPath(template: string, key: string, language: string): string {
  const word = toKeyWord(key);
  return fillPath(template, { link: getRouteTranslations(language)[word] ?? word });
}
