import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { PerSessionDirective } from '../../shared/page-base/per-session.directive';
import { UserTransferOptionsComponent } from './user-transfer-options.component';

/**
 * The phone's page for sending money to another player and taking it. On the desktop both stand on the
 * pages for paying in and out.
 */
@Component({
  selector: 'tq-user-transfer-page',
  template: `
    <tq-account-page [pageTitle]="'bank.qwel_transfer' | translate">
      <tq-user-transfer-options *tqPerSession />
    </tq-account-page>
  `,
  imports: [AccountPageComponent, PerSessionDirective, TranslatePipe, UserTransferOptionsComponent],
})
export class UserTransferPageComponent {}
