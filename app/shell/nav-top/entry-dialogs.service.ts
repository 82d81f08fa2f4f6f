import { effect, inject, Service, untracked } from '@angular/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import { ShownPage, ShownPageService } from '../shown-page/shown-page.service';

/**
 * Opens the login or registration dialog when the address is that of the dialog. It does so in one place
 * for all headers: the pages further down in the stack are alive too, and each has a header.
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
    // The paths of scanned codes open a login of their own, which leads on to the deposit.
    else if (origin?.startsWith('QR_')) return;
    else if (origin === 'LOGIN' || this.isLoginAddress(address)) {
      void this.loginHandlerService.openLoginModal();
    }
  }

  /** On the desktop, pages that need a login also have the word in their address. */
  private isLoginAddress(address: string): boolean {
    return this.viewTypeService.isViewTypeDesktop() && /login|prijava/.test(address);
  }
}
