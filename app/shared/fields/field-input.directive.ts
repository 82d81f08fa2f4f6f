import { Directive, inject } from '@angular/core';
import { FormFieldComponent } from './form-field.component';

/** Joins the input inside a form field with its label and with the text about its faults. */
@Directive({
  selector: 'input[tqFieldInput]',
  host: {
    '[id]': 'field.fieldId()',
    '[attr.aria-describedby]': 'field.lineId()',
    '[attr.aria-invalid]': 'field.isWrong()',
  },
})
export class FieldInputDirective {
  protected readonly field = inject(FormFieldComponent);
}
