import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { textOf } from '../../../platform/base/configuration/settings';
import { linkIn } from '../../../platform/base/outside/outside-address';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';

/** The box with which a player accepts the terms of paying in, with a link that opens them if the operator has set its address. */
@Component({
  selector: 'tq-payin-terms',
  template: `
    <label class="check">
      <input
        type="checkbox"
        [attr.id]="boxId()"
        [formControl]="control()"
        [attr.aria-invalid]="isMissing()"
      />
      <span>
        {{ 'accept_terms_1' | translate }}
        @if (address()) {
          <a [href]="page()" (click)="openExternalLink($event)">{{
            'profile.payin_terms' | translate
          }}</a>
        } @else {
          {{ 'profile.payin_terms' | translate }}
        }
      </span>
    </label>
    <p class="field-error" aria-live="polite">
      @if (isMissing()) {
        *&nbsp;{{ 'register.err_username_is_null' | translate }}
      }
    </p>
  `,
  styleUrl: './payin-terms.component.css',
  imports: [ReactiveFormsModule, TranslatePipe],
})
export class PayinTermsComponent {
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly translateService = inject(TranslateService);

  readonly control = input.required<FormControl<boolean>>();
  readonly boxId = input<string>();
  /** Of the page with the terms. "$lang$" in it stands for the language. */
  readonly address = input(textOf('wpLink.creditCardPayinTermsMobile'));

  private readonly change = toSignal(
    toObservable(this.control).pipe(switchMap((control) => control.events)),
  );
  /** The player has left the box without a tick, or has tried to pay without it. */
  protected readonly isMissing = computed(() => {
    this.change();
    return this.control().touched && !this.control().value;
  });

  /** The address in the player's language, also for those who open the link in another tab. */
  protected page(): string {
    return linkIn(this.translateService.getCurrentLang() ?? '', this.address());
  }

  protected openExternalLink(click: Event): void {
    // Inside the label, the click would also tick the box.
    click.preventDefault();
    void this.modalsHelperService.openExternalLinkInModal(this.page(), 'external-iframe--modal');
  }
}
