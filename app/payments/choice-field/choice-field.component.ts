import { Component, input, output } from '@angular/core';

/** A field with a chosen value. A tap on it opens the list from which the player chooses another one. */
@Component({
  selector: 'tq-choice-field',
  template: `
    <span class="field-label" [id]="fieldId() + '-label'">*&nbsp;{{ label() }}</span>
    <button
      type="button"
      class="field"
      aria-haspopup="dialog"
      [id]="fieldId()"
      [disabled]="disabled()"
      [attr.aria-labelledby]="fieldId() + '-label ' + fieldId()"
      [attr.aria-expanded]="isOpen()"
      (click)="choose.emit()"
    >
      <span class="text">{{ text() }}</span>
      <i [class]="icon()" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    /* An address may need more than one line, and its house number stands at the end. */
    button {
      width: 100%;
      height: auto;
      min-height: var(--field-h);
      padding-block: 6px;
      font-size: var(--fs-16);
      line-height: 1.25rem;
      text-align: left;
    }
    .text {
      flex: 1;
      overflow-wrap: anywhere;
    }
    i {
      flex: none;
      color: var(--ink-muted);
    }
  `,
})
export class ChoiceFieldComponent {
  readonly fieldId = input.required<string>();
  readonly label = input.required<string>();
  /** The chosen value in words. */
  readonly text = input.required<string>();
  readonly icon = input('icon-plus');
  readonly isOpen = input(false);
  readonly disabled = input(false);
  readonly choose = output();
}
