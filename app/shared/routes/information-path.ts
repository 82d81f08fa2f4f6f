import { getRouteTranslations } from '../../platform/start-up/route-words';
import { fillPath } from '../../platform/start-up/url-segment';
import { AppNavigationRoutes } from './app-navigation-routes';

/** Path of an information page by its key, "wayOfPayin" or "way-of-payin". */
export function informationPath(key: string, language: string): string {
  const word = key.replace(/[A-Z]/g, (capital) => `-${capital.toLowerCase()}`);
  return fillPath(AppNavigationRoutes.EXTERNAL_LINK, {
    link: getRouteTranslations(language)[word] ?? key,
  });
}
