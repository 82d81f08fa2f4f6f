import { effect, inject, Service, untracked } from '@angular/core';
import { LoginHandlerService } from '../../account/login/login-handler.service';
import { AuthStateService } from '../../platform/base/auth-state.service';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { ShownPage, ShownPageService } from '../shown-page/shown-page.service';

/**
 * Login and registration have paths of their own: a page opens there with the dialog over it. One place
 * decides for all headers, since those of the pages further down the stack are alive as well.
 */
@Service()
export class EntryDialogsService {
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly authStateService = inject(AuthStateService);
  private readonly viewTypeService = inject(ViewTypeService);

  constructor() {
    const { page } = inject(ShownPageService);
    effect(() => {
      const shown = page();
      untracked(() => this.openFor(shown));
    });
  }

  private openFor({ origin, address }: ShownPage): void {
    if (this.authStateService.isAuthenticated()) return;
    if (origin === 'REGISTRATION') void this.loginHandlerService.openRegistrationModal();
    else if (origin === 'LOGIN' || this.isLoginAddress(address)) {
      void this.loginHandlerService.openLoginModal();
    }
  }

  /** On the desktop also pages that need a login say so in their address. */
  private isLoginAddress(address: string): boolean {
    return this.viewTypeService.isViewTypeDesktop() && /login|prijava/.test(address);
  }
}
