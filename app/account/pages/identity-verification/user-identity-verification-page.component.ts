import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountPageComponent } from '../../../shared/page-base/account-page.component';
import { PerSessionDirective } from '../../../shared/page-base/per-session.directive';
import { UserIdentityVerificationComponent } from './user-identity-verification.component';

/** Where the player proves who he is. */
@Component({
  selector: 'tq-user-identity-verification-page',
  template: `
    <tq-account-page [pageTitle]="'pio-account-identity' | translate" icon="icon-identity">
      <tq-user-identity-verification *tqPerSession />
    </tq-account-page>
  `,
  imports: [
    AccountPageComponent,
    PerSessionDirective,
    TranslatePipe,
    UserIdentityVerificationComponent,
  ],
})
export class UserIdentityVerificationPageComponent {}
