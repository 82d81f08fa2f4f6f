/*
 * Switches the password input it is given between hidden and readable by changing the element's
 * type.
 */
import { Component, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The eye inside a password field: shows the text in clear, or hides it again. */
@Component({
  selector: 'tq-show-password',
  template: `
    <button
      type="button"
      class="icon-btn"
      [attr.aria-label]="'account.show_password' | translate"
      [attr.aria-pressed]="shown()"
      (click)="toggle()"
    >
      <i [class]="shown() ? 'icon-eye' : 'icon-eye-off'" aria-hidden="true"></i>
    </button>
  `,
  styleUrl: './show-password.component.css',
  imports: [TranslatePipe],
})
export class ShowPasswordComponent {
  readonly field = input.required<HTMLInputElement>();

  protected readonly shown = signal(false);

  protected toggle(): void {
    // Must come first, as the next line reads the new value: false turns to true, and the field's
    // type becomes 'text'.
    this.shown.update((shown) => !shown);
    this.field().type = this.shown() ? 'text' : 'password';
  }
}
