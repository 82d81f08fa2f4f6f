/*
 * Shows a form field as a button, for values that are picked rather than typed. It keeps no value
 * of its own: the parent passes in the control, the text to show and whether its dialog is open. A
 * click only emits an event, upon which the parent has to open the dialog and write the choice to
 * the control.
 */
import { Component, input, output } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { FormFieldComponent } from '../../shared/fields/form-field.component';

/** A field of a form whose value the player chooses in a dialog. */
@Component({
  selector: 'tq-pick-field',
  template: `
    <tq-form-field
      [fieldId]="fieldId()"
      [label]="label()"
      [control]="control()"
      [message]="message()"
      [faultTexts]="faultTexts()"
    >
      <button
        type="button"
        aria-haspopup="dialog"
        [id]="fieldId()"
        [attr.aria-labelledby]="fieldId() + '-label ' + fieldId()"
        [attr.aria-describedby]="fieldId() + '-fault'"
        [attr.aria-expanded]="isOpen()"
        (click)="choose.emit()"
      >
        <span class="ellipsis">{{ text() }}</span>
        <i [class]="icon()" aria-hidden="true"></i>
      </button>
    </tq-form-field>
  `,
  styles: `
    :host {
      min-width: 0;
    }
    button {
      display: flex;
      flex: 1;
      align-items: center;
      gap: 8px;
      min-width: 0;
      height: 100%;
      padding: 0 0 0 2px;
      outline: 0;
      font-size: var(--fs-16);
      text-align: left;
    }
    span {
      flex: 1;
    }
  `,
  imports: [FormFieldComponent],
})
export class PickFieldComponent {
  /**
   * Must be unique on the page, since other ids are built from it: 'city' gives the button 'city',
   * the label 'city-label' and the fault 'city-fault'. The button is labelled by the label and by
   * itself, so screen readers read the label and then the chosen text.
   */
  readonly fieldId = input.required<string>();
  readonly label = input.required<string>();
  readonly control = input.required<AbstractControl>();
  readonly message = input('');
  readonly faultTexts = input<Partial<Record<string, string>>>({});
  /** The chosen value in words. */
  readonly text = input.required<string>();
  readonly icon = input('icon-default-sm icon-arrow-down');
  readonly isOpen = input(false);
  readonly choose = output();
}
