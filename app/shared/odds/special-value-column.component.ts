import { Component, computed, input } from '@angular/core';

/** The line of a handicap or total beside its odds. */
@Component({
  selector: 'tq-special-value-column',
  template: `
    <div class="special-odd-field">
      <div class="odd-btn odd-btn--odd">{{ text() }}</div>
    </div>
  `,
  host: { class: 'odd-col' },
})
export class SpecialValueColumnComponent {
  readonly specialValue = input<string>();

  protected readonly text = computed(() => formatSpecialValue(this.specialValue() ?? ''));
}

/** Shows one decimal, since the column is narrow, and two for quarter lines such as 2.25. */
function formatSpecialValue(value: string): string {
  const text = value.replace(/[+-]?\d+\.\d+/g, (line) => Number(line).toFixed(2).replace(/0$/, ''));
  return text === '0' ? '' : text;
}
