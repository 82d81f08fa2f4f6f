import { inject } from '@angular/core';
import { CanActivateFn, RedirectCommand, Router } from '@angular/router';
import { BaseRoutes } from '../base/page/base-routes';
import { AuthStateService } from '../base/session/auth-state.service';

/** State in the browser's history for an address that asks for a login. It survives a reload. */
export interface LoginState {
  /** Path to open after the login; "" when nothing has asked for it. */
  redirectUrl: string;
  /** Where the player was when he wanted to log in. He stays there when he has no start page of his own. */
  page?: string;
  /** Id of the player whose session has ended there. Nobody else is led to the path. */
  player?: string;
}

/** For pages that need a login. Visitors are asked to log in first, and then led to the page. */
export const AuthenticatedGuard: CanActivateFn = (_route, { url }) => {
  if (inject(AuthStateService).isAuthenticated()) return true;
  const state: LoginState = { redirectUrl: url };
  return new RedirectCommand(inject(Router).parseUrl(BaseRoutes.LOGIN), { state });
};
