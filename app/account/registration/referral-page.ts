import { textOf } from '../../platform/base/configuration/settings';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

/** Path of the promotion that tells how players invite their friends; undefined where there is none. */
export function referralPage(language: string | null): string | undefined {
  const promotion = textOf('mlmPromoSlug');
  return promotion ? `/${AppNavigationRoutes.PROMO}/${promotion}-${language}` : undefined;
}
