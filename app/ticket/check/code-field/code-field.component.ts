import { booleanAttribute, Component, inject, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';

let fieldCount = 0;

/**
 * A field of the ticket checks. On a phone its label stands above it, in the column
 * beside the slip inside it.
 */
@Component({
  selector: 'tq-code-field',
  templateUrl: './code-field.component.html',
  styleUrl: './code-field.component.css',
  imports: [ReactiveFormsModule],
})
export class CodeFieldComponent {
  protected readonly viewTypeService = inject(ViewTypeService);
  /** The same check can be on the page twice, and each field needs an id of its own. */
  protected readonly fieldId = `ticket-check-${fieldCount++}`;

  readonly control = input.required<FormControl<string>>();
  readonly label = input.required<string>();
  /** Text that the player sees when he has left the field with a wrong value. */
  readonly fault = input.required<string>();
  readonly icon = input('icon-barcode');
  readonly isNumber = input(false, { transform: booleanAttribute });
}
