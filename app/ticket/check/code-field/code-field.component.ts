import { booleanAttribute, Component, inject, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ViewTypeService } from '../../../platform/base/view-type.service';

let fieldCount = 0;

/** A field of the ticket checks: with its name above it on a phone, inside it beside the slip. */
@Component({
  selector: 'tq-code-field',
  templateUrl: './code-field.component.html',
  styleUrl: './code-field.component.css',
  imports: [ReactiveFormsModule],
})
export class CodeFieldComponent {
  protected readonly viewTypeService = inject(ViewTypeService);
  /** The same check may stand on the page and beside it. */
  protected readonly fieldId = `ticket-check-${fieldCount++}`;

  readonly control = input.required<FormControl<string>>();
  readonly label = input.required<string>();
  /** Said once the player has left the field with something else in it. */
  readonly fault = input.required<string>();
  /** Emptied after a success: leaving it so is no fault of the player's. */
  readonly wasEmptied = input(false);
  readonly icon = input('icon-barcode');
  readonly isNumber = input(false, { transform: booleanAttribute });
}
