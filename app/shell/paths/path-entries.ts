import { Type } from '@angular/core';
import { CanActivateFn, Route, Routes } from '@angular/router';
import { pageGroups } from './page-groups';

/** What layouts, toolbars and pages read of the path they show. */
export interface PageData {
  origin?: string;
  title: string;
  template?: 'LIVE_OFFER';
  analyticsPageNameData?: Record<string, string>;
  implementationName?: 'classic' | 'live' | 'virtual' | 'unified';
  showTickets?: boolean;
  bankOption?: 'card-payment';
  success?: boolean;
}

type Guard = CanActivateFn | Type<unknown>;

export const page = (
  path: string,
  group: keyof typeof pageGroups,
  data: Partial<PageData>,
  ...canActivate: Guard[]
): Route => ({ path, loadComponent: pageGroups[group], data, canActivate });

/** Paths framed by one layout; all groups share the language segment and are tried in order. */
export const layout = (loadComponent: Route['loadComponent'], children: Routes): Route => ({
  path: 'locale',
  loadComponent,
  children,
});
