/*
 * Lays out labels and values as a definition list, the label on the left and the value on the
 * right of each line.
 */
import { Component, input } from '@angular/core';

export interface TransactionFact {
  /** Already translated. */
  label: string;
  /**
   * Without a value the row still shows its label.
   */
  value?: string | number;
}

/** Labels with their values, one to a line. */
@Component({
  selector: 'tq-transaction-facts',
  template: `
    <dl>
      @for (fact of facts(); track fact.label) {
        <div>
          <dt>{{ fact.label }}</dt>
          <dd>{{ fact.value }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      padding: 8px 16px 12px;
    }
    div {
      display: flex;
      justify-content: space-between;
      gap: 12px;
      padding: 4px 0;
      line-height: 1.25rem;
    }
    dt {
      color: var(--ink-muted);
    }
    dd {
      font-weight: var(--fw-label);
      overflow-wrap: anywhere;
      text-align: right;
      white-space: pre-line;
    }
  `,
})
export class TransactionFactsComponent {
  /**
   * Labels must differ within one list, since the loop tracks the rows by them.
   */
  readonly facts = input.required<TransactionFact[]>();
}
