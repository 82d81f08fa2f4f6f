import { CanActivateFn, Route, Routes } from '@angular/router';
import { layouts } from './layouts';
import { PageData } from './page-data';
import { pageGroups } from './page-groups';

export type PageGroup = keyof typeof pageGroups;

export const page = (
  path: string,
  group: PageGroup,
  data: Partial<PageData>,
  ...canActivate: CanActivateFn[]
): Route => ({ path, loadComponent: pageGroups[group], data, canActivate });

/** Paths framed by one layout; all groups share the language segment and are tried in order. */
export const layout = (name: keyof typeof layouts, children: Routes): Route => ({
  path: 'locale',
  loadComponent: layouts[name],
  children,
});
