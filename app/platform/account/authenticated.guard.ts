import { inject } from '@angular/core';
import { CanActivateFn, RedirectCommand, Router } from '@angular/router';
import { BaseRoutes } from '../start-up/base-routes';
import { AuthStateService } from '../base/auth-state.service';

/** What an entry of the history that asks for a login keeps, also over a reload. */
export interface LoginState {
  /** Path to open after the login. */
  redirectUrl: string;
}

/** For pages of a logged-in player; everybody else is asked to log in, and led on to the page then. */
export const AuthenticatedGuard: CanActivateFn = (_route, { url }) => {
  if (inject(AuthStateService).isAuthenticated()) return true;
  const state: LoginState = { redirectUrl: url };
  return new RedirectCommand(inject(Router).parseUrl(BaseRoutes.LOGIN), { state });
};
