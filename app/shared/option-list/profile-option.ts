import type { AppNavigationRoutes } from '../routes/app-navigation-routes';

export type RouteName = Exclude<keyof typeof AppNavigationRoutes, 'prototype'>;

export interface ProfileOption {
  /** Key of the text. */
  text: string;
  icon: string;
  /** Without a route the option opens the inbox of the CRM. */
  route?: RouteName;
  /** Number in the badge; 0 shows none. */
  unread?: number;
  isNew?: boolean;
  isDisabled?: boolean;
}

export type ProfileList = 'phone' | 'popover' | 'profile-bank' | 'user-account';
