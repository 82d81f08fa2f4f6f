import { CanActivateFn, Route, Routes } from '@angular/router';
import { RouteKey, routePathOf } from '../../shared/routes/app-navigation-routes';
import { RestrictAccessGuard } from '../guards/restrict-access.guard';
import { layouts } from './layouts';
import { PageData } from './page-data';
import { pageGroups } from './page-groups';

export type PageGroup = keyof typeof pageGroups;
/** Key of the path's template, or the path itself where no template leads to the page. */
export type PagePath = RouteKey | { path: string };

export const pathOf = (place: PagePath): string =>
  typeof place === 'string' ? routePathOf(place) : place.path;

/** One page: its path, its component and the data that others read. */
export const page = (
  place: PagePath,
  group: PageGroup,
  data: Partial<PageData>,
  ...canActivate: CanActivateFn[]
): Route => ({ path: pathOf(place), loadComponent: pageGroups[group], data, canActivate });

/**
 * The paths that one layout frames. All layouts share the first segment, the language,
 * and are tried in order.
 */
export const framed = (loadComponent: Route['loadComponent'], children: Routes): Route => ({
  path: 'locale',
  loadComponent,
  children,
});

export const layout = (name: keyof typeof layouts, children: Routes): Route => ({
  ...framed(layouts[name], children),
  canActivateChild: [RestrictAccessGuard],
});
