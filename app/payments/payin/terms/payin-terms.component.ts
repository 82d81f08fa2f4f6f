import { Component, inject, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { GlobalConfig } from '../../../platform/base/global-config';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';

/** The box with which a player accepts the terms of paying in, with a link that opens them. */
@Component({
  selector: 'tq-payin-terms',
  template: `
    <label class="check">
      <input type="checkbox" [formControl]="control()" />
      <span>
        {{ 'accept_terms_1' | translate }}
        <a [href]="address()" (click)="openExternalLink($event)">{{
          'profile.payin_terms' | translate
        }}</a>
      </span>
    </label>
  `,
  styles: 'a { text-transform: uppercase; }',
  imports: [ReactiveFormsModule, TranslatePipe],
})
export class PayinTermsComponent {
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly translateService = inject(TranslateService);

  readonly control = input.required<FormControl<boolean>>();
  /** Of the page with the terms. "$lang$" in it stands for the language. */
  readonly address = input(GlobalConfig.icParams['wpLink.creditCardPayinTermsMobile']);

  protected openExternalLink(click: Event): void {
    // Inside the label, the click would also tick the box.
    click.preventDefault();
    const language = this.translateService.getCurrentLang() ?? '';
    const address = this.address()?.replace('$lang$', language);
    if (address) {
      void this.modalsHelperService.openExternalLinkInModal(address, 'external-iframe--modal');
    }
  }
}
