import { Component, ElementRef, input, viewChild } from '@angular/core';

/**
 * Invisible form that leads the player to the card page of his bank. Whoever shows it adds the encrypted card
 * data; the other card fields must be there, but stay empty.
 */
@Component({
  selector: 'tq-payment-second-step-form',
  template: `
    <form
      #form
      ngNoForm
      hidden
      autocomplete="off"
      id="form3dPost"
      name="form3dPost"
      method="post"
      [target]="targetFor3DForm()"
      [action]="urlFor3DAuth()"
    >
      <input type="hidden" id="sessionToken" name="sessionToken" data-name="sessionToken" />
      @for (name of cardFields; track name) {
        <input type="text" [id]="name" [name]="name" [attr.data-name]="name" />
      }
      <input type="hidden" id="nonce" name="nonce" data-name="nonce" value="1000" />
      <input type="hidden" id="saveCard" name="saveCard" data-name="saveCard" />
      <button>Submit</button>
    </form>
  `,
})
export class PaymentSecondStepFormComponent {
  readonly targetFor3DForm = input.required<'_self' | '_system'>();
  readonly urlFor3DAuth = input.required<string>();

  protected readonly cardFields = ['pan', 'cardHolderName', 'expiryMonth', 'expiryYear', 'cvv'];
  private readonly form = viewChild.required<ElementRef<HTMLFormElement>>('form');

  getFormElement(): HTMLFormElement {
    return this.form().nativeElement;
  }
}
