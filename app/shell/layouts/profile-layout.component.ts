import { Component, effect, inject, untracked } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ProfileStatusComponent } from '../../account/profile/columns/profile-status.component';
import { UserOptionsComponent } from '../../account/profile/columns/user-options.component';
import { BalanceReadsService } from '../../platform/account/balance-reads.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { FooterComponent } from '../../shared/footer/footer.component';
import { UserProfileService } from '../../shared/player/user-profile.service';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';

/** The frame of the account pages. */
@Component({
  selector: 'tq-profile-layout',
  templateUrl: './profile-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [
    FooterComponent,
    PageStack,
    NavTopComponent,
    ProfileStatusComponent,
    TranslatePipe,
    UserOptionsComponent,
  ],
})
export class ProfileLayoutComponent extends PageLayout {
  constructor() {
    super();
    const authStateService = inject(AuthStateService);
    const balanceReadsService = inject(BalanceReadsService);
    const userProfileService = inject(UserProfileService);
    // The frame stays when another player logs in.
    effect(() => {
      if (!authStateService.getToken()) return;
      untracked(() => {
        balanceReadsService.renew();
        userProfileService.initUser();
      });
    });
  }
}
