import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AuthStateService } from '../../platform/base/auth-state.service';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { BankPayoutOptionsComponent } from './bank-payout-options.component';

/** Where the player takes money out of his account. */
@Component({
  selector: 'tq-bank-payout-page',
  template: `
    <tq-account-page
      icon="icon-card"
      phoneIcon=""
      [pageTitle]="'pio-profile-bank-payout' | translate"
    >
      <!-- The next player can find this page open, but not what belongs to the last one. -->
      @for (session of [authStateService.getToken()]; track session) {
        @if (session) {
          <tq-bank-payout-options [class.phone]="viewTypeService.isViewTypeMobile()" />
        }
      }
    </tq-account-page>
  `,
  styles: '.phone { padding: 12px 12px 24px; }',
  imports: [AccountPageComponent, BankPayoutOptionsComponent, TranslatePipe],
})
export class BankPayoutPageComponent {
  protected readonly authStateService = inject(AuthStateService);
  protected readonly viewTypeService = inject(ViewTypeService);
}
