import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '../../shared/dialogs/dialog-title/dialog-title.component';
import { ResendActivationComponent } from './resend-activation.component';

/** The page around the form that requests another activation mail. */
@Component({
  selector: 'tq-user-resend-activation-page',
  template: `
    <tq-dialog-title [heading]="'registration.email_not_verified' | translate" />
    <tq-resend-activation [email]="email()" />
  `,
  imports: [DialogTitleComponent, ResendActivationComponent, TranslatePipe],
})
export class UserResendActivationPageComponent {
  readonly email = input('');
}
