import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountPageComponent } from '../../../shared/page-base/account-page.component';
import { PerSessionDirective } from '../../../shared/page-base/per-session.directive';
import { ChangePasswordComponent } from './change-password.component';

/** The form for a new password as a page of the phone. */
@Component({
  selector: 'tq-change-password-page',
  template: `
    <tq-account-page [pageTitle]="'router.profile.changePassword' | translate" phoneIcon="">
      <tq-change-password *tqPerSession />
    </tq-account-page>
  `,
  // The form has no distance above it in a dialog, where a title row precedes it.
  styles: `
    tq-change-password {
      display: block;
      margin-top: 12px;
    }
  `,
  imports: [AccountPageComponent, ChangePasswordComponent, PerSessionDirective, TranslatePipe],
})
export class ChangePasswordPageComponent {}
