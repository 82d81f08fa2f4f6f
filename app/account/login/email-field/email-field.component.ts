import { Component, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { FirstFieldDirective } from '../../../shared/dialogs/first-field.directive';
import { FieldInputDirective } from '../../../shared/fields/field-input.directive';
import { FormFieldComponent } from '../../../shared/fields/form-field.component';
import { tidyTyped } from '../../../shared/fields/tidy-typed';

/**
 * The e-mail field of the small account dialogs. It turns what the player types into
 * lower case without spaces.
 */
@Component({
  selector: 'tq-email-field',
  templateUrl: './email-field.component.html',
  imports: [FieldInputDirective, FirstFieldDirective, FormFieldComponent, ReactiveFormsModule],
})
export class EmailFieldComponent {
  readonly control = input.required<FormControl<string>>();
  readonly label = input.required<string>();
  /** The operator refused the address. */
  readonly refused = input(false);
  /** What the operator says about the address. */
  readonly message = input('');
  /** Name of the field in the operator's own tests. */
  readonly testHook = input<string>();

  protected readonly faultTexts = { pattern: 'register.err_email_is_null' };

  protected tidy(field: HTMLInputElement): void {
    tidyTyped(field, this.control(), (text) => text.replace(/\s/g, '').toLowerCase());
  }
}
