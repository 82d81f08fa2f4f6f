import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { LoginHandlerService } from '../../account/login/login-handler.service';
import { AuthStateService } from '../../platform/account/auth-state.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

/** The header bar at the top of every page. */
@Component({
  selector: 'tq-nav-top',
  templateUrl: './nav-top.component.html',
  styleUrl: './nav-top.component.css',
  imports: [TranslatePipe],
})
export class NavTopComponent {
  protected readonly authStateService = inject(AuthStateService);
  protected readonly loginHandlerService = inject(LoginHandlerService);

  constructor() {
    if (inject(Router).url === `/${AppNavigationRoutes.LOGIN}`) {
      void this.loginHandlerService.openLoginModal();
    }
  }
}
