import { Component, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { FirstFieldDirective } from '../../../shared/dialogs/first-field.directive';

/**
 * The e-mail field of the small account dialogs. It turns what the player types into
 * lower case without spaces.
 */
@Component({
  selector: 'tq-email-field',
  templateUrl: './email-field.component.html',
  imports: [FirstFieldDirective, ReactiveFormsModule, TranslatePipe],
})
export class EmailFieldComponent {
  readonly control = input.required<FormControl<string>>();
  readonly label = input.required<string>();
  /** The operator refused the address. */
  readonly refused = input(false);

  protected tidy(field: HTMLInputElement): void {
    const typed = field.value;
    const caret = field.selectionStart ?? typed.length;
    const tidied = tidy(typed);
    if (tidied === typed) return;
    this.control().setValue(tidied);
    const place = tidy(typed.slice(0, caret)).length;
    field.setSelectionRange(place, place);
  }
}

const tidy = (text: string): string => text.replace(/\s/g, '').toLowerCase();
