import { CanActivateFn, Route, Routes } from '@angular/router';
import { RouteKey, routePathOf } from '../../shared/routes/app-navigation-routes';
import { layouts } from './layouts';
import { PageData } from './page-data';
import { pageGroups } from './page-groups';

export type PageGroup = keyof typeof pageGroups;
/** The template of the path; or the path itself, where no template leads to it. */
export type PagePath = RouteKey | { path: string };

export const pathOf = (place: PagePath): string =>
  typeof place === 'string' ? routePathOf(place) : place.path;

/** One page: where it stands, which one it is, and what others read of it. */
export const page = (
  place: PagePath,
  group: PageGroup,
  data: Partial<PageData>,
  ...canActivate: CanActivateFn[]
): Route => ({ path: pathOf(place), loadComponent: pageGroups[group], data, canActivate });

/** Paths framed by one layout; all groups share the language segment and are tried in order. */
export const layout = (name: keyof typeof layouts, children: Routes): Route => ({
  path: 'locale',
  loadComponent: layouts[name],
  children,
});
