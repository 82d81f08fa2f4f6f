import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { PerSessionDirective } from '../../shared/page-base/per-session.directive';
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
      <tq-bank-payout-options *tqPerSession [class.phone]="viewTypeService.isViewTypeMobile()" />
    </tq-account-page>
  `,
  styles: '.phone { padding: 12px 12px 24px; }',
  imports: [AccountPageComponent, BankPayoutOptionsComponent, PerSessionDirective, TranslatePipe],
})
export class BankPayoutPageComponent {
  protected readonly viewTypeService = inject(ViewTypeService);
}
