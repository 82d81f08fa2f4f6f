import { Component, inject, input } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { closeOnLogout } from '../../shared/dialogs/close-on-logout';
import { DialogTitleComponent } from '../../shared/dialogs/dialog-title/dialog-title.component';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { PerSessionDirective } from '../../shared/page-base/per-session.directive';
import { BankPayinOptionsComponent } from './bank-payin-options.component';

/** Where the player pays in: a page, or a dialog over the page on which he wants to stay. */
@Component({
  selector: 'tq-bank-payin-page',
  template: `
    @if (isModal()) {
      <tq-dialog-title [heading]="'title.fast-payment' | translate" />
      <div class="modal-body scroll-y">
        <tq-bank-payin-options isModal />
      </div>
    } @else {
      <tq-account-page
        icon="icon-card"
        phoneIcon=""
        [pageTitle]="'pio-profile-bank-payin' | translate"
      >
        <ng-template tqPerSession [alsoLoggedOut]="showsResult">
          <tq-bank-payin-options [class.phone]="viewTypeService.isViewTypeMobile()" />
        </ng-template>
      </tq-account-page>
    }
  `,
  styles: '.phone { padding: 12px 12px 24px; }',
  imports: [
    AccountPageComponent,
    BankPayinOptionsComponent,
    DialogTitleComponent,
    PerSessionDirective,
    TranslatePipe,
  ],
})
export class BankPayinPageComponent {
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly isModal = input(false);
  /** The way back from a card page needs no login: the session may have ended meanwhile. */
  protected readonly showsResult = inject(ActivatedRoute).snapshot.data['success'] !== undefined;

  constructor() {
    closeOnLogout();
  }
}
