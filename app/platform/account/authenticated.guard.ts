import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { BaseRoutes } from '../start-up/base-routes';
import { AuthStateService } from '../base/auth-state.service';

/** For pages of a logged-in player; everybody else is asked to log in. */
export const AuthenticatedGuard: CanActivateFn = () =>
  inject(AuthStateService).isAuthenticated() || inject(Router).parseUrl(BaseRoutes.LOGIN);
