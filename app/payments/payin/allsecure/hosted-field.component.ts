import { Component, ElementRef, input, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * A field that the provider draws, so that its content never reaches this client. Label, line and fault
 * belong to the form around it. Pictures inside the line stand in the element.
 */
@Component({
  selector: 'tq-hosted-field',
  template: `
    <span class="field-label">*&nbsp;{{ label() | translate }}</span>
    <div class="field" [class.input-error]="isWrong()">
      <ng-content />
      <div
        #place
        class="place"
        [attr.aria-label]="label() | translate"
        [attr.placeholder]="'profile.limits.enter-value' | translate"
      ></div>
    </div>
    <p class="field-error" aria-live="polite">
      @if (isWrong()) {
        *&nbsp;{{ faultText() | translate }}
      }
    </p>
  `,
  styleUrl: './hosted-field.component.css',
  imports: [TranslatePipe],
})
export class HostedFieldComponent {
  /** Keys of the texts. */
  readonly label = input.required<string>();
  readonly faultText = input.required<string>();
  readonly isWrong = input(false);

  /** Where the provider draws. */
  readonly place = viewChild.required<ElementRef<HTMLElement>>('place');
}
