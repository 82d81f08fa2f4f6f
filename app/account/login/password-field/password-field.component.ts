import { Component, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { FieldInputDirective } from '../../../shared/fields/field-input.directive';
import { FormFieldComponent } from '../../../shared/fields/form-field.component';
import { ShowPasswordComponent } from '../show-password/show-password.component';

/** A password with a button that shows it. */
@Component({
  selector: 'tq-password-field',
  templateUrl: './password-field.component.html',
  styles: ':host { display: block; }',
  imports: [FieldInputDirective, FormFieldComponent, ReactiveFormsModule, ShowPasswordComponent],
})
export class PasswordFieldComponent {
  readonly fieldId = input.required<string>();
  readonly label = input.required<string>();
  readonly control = input.required<FormControl<string>>();
  /** Whether password managers fill in the old password or offer a new one. */
  readonly autocomplete = input<'current-password' | 'new-password'>('new-password');
  /** What is wrong with the password. */
  readonly message = input('');
  readonly errorId = input<string>();
  /** Name of the field in the operator's own tests. */
  readonly testHook = input<string>();
}
