import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '../../shared/dialogs/dialog-title/dialog-title.component';

/** The registration dialog; its form is still being built. */
@Component({
  selector: 'tq-user-registration-page',
  template: `
    <tq-dialog-title [heading]="'nx_cardRegistration.registration_header' | translate" />
    <div class="empty">
      <i class="icon-clock" aria-hidden="true"></i>
      <p>{{ 'global.coming_soon' | translate }}</p>
    </div>
  `,
  imports: [DialogTitleComponent, TranslatePipe],
})
export class UserRegistrationPageComponent {}
