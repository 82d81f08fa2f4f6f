import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { textOf } from '../../../platform/base/configuration/settings';

/** Last line of account dialogs: the operator's help telephone, when there is one. */
@Component({
  selector: 'tq-help-row',
  template: `
    @if (telephone) {
      <p class="help-row">
        {{ 'header.login_help' | translate }}
        <i class="icon-default-sm icon-phone" aria-hidden="true"></i>
        <a [href]="'tel:' + telephone"
          ><b>{{ telephone }}</b></a
        >
      </p>
    }
  `,
  imports: [TranslatePipe],
})
export class HelpRowComponent {
  protected readonly telephone = textOf('externalLinks.telephone');
}
