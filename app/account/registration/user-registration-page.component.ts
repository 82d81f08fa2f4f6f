import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { DialogTitleComponent } from '../../shared/dialogs/dialog-title/dialog-title.component';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { deepestRoute } from '../../shared/routes/deepest-route';
import { RegistrationComponent } from './registration.component';

/**
 * The registration dialog, with the home page behind it. On the path of the registration the header opens this
 * dialog, and the page itself only gives way to the home page.
 */
@Component({
  selector: 'tq-user-registration-page',
  template: `
    @let title = 'nx_cardRegistration.registration_header' | translate;
    @if (isDialog) {
      <tq-dialog-title [heading]="title" />
      <tq-registration class="scroll-y" />
    } @else {
      <tq-account-page [pageTitle]="title" />
    }
  `,
  imports: [AccountPageComponent, DialogTitleComponent, RegistrationComponent, TranslatePipe],
})
export class UserRegistrationPageComponent {
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);

  protected readonly isDialog = inject(IonModalToken, { optional: true }) !== null;

  constructor() {
    // The page waits for its dialog, which does not open for a player who is logged in.
    if (this.isDialog || inject(AuthStateService).isAuthenticated()) this.goHome();
  }

  private goHome(): void {
    const { origin } = deepestRoute(this.router).data as { origin?: string };
    if (origin === 'HOME') return;
    // Nobody has chosen the home page, so it gets no entry in the browser's history.
    const options = { animated: false, replaceUrl: true };
    void this.navController.navigateBack(AppNavigationRoutes.HOME, options);
  }
}
