import { Component, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '../../shared/dialogs/dialog-title/dialog-title.component';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { ResendActivationComponent } from './resend-activation.component';

/** The frame around the form that requests another activation mail: a dialog, or a page of the phone. */
@Component({
  selector: 'tq-user-resend-activation-page',
  template: `
    @let title = 'registration.email_not_verified' | translate;
    @if (isDialog) {
      <tq-dialog-title [heading]="title" />
      <tq-resend-activation [email]="email()" />
    } @else {
      <tq-account-page [pageTitle]="title">
        <tq-resend-activation />
      </tq-account-page>
    }
  `,
  styles: `
    tq-account-page tq-resend-activation {
      display: block;
      margin-top: 12px;
    }
  `,
  imports: [AccountPageComponent, DialogTitleComponent, ResendActivationComponent, TranslatePipe],
})
export class UserResendActivationPageComponent {
  readonly email = input('');

  protected readonly isDialog = inject(IonModalToken, { optional: true }) !== null;
}
