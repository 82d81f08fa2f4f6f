import {
  ApplicationRef,
  Component,
  ElementRef,
  inject,
  input,
  isSignal,
  Signal,
} from '@angular/core';
import { SpecialValueColumnComponent } from '../../../shared/odds/special-value-column.component';
import type { FollowedMatch } from '../../state/followed-match';
import { OddComponent } from '../odd/odd.component';
import type { OddColumn } from './odd-columns.service';

/** One line of odd buttons, used wherever a match shows its odds. */
@Component({
  selector: 'tq-odd-row',
  template: `
    @let match = followed().details();
    @let locked = followed().hasClosedOdds();
    @for (column of columns()(); track $index) {
      @if (column.tipTypeCode) {
        <tq-odd
          [class]="'odd-col oddColCount' + column.columnCount"
          [match]="match"
          [tipTypeCode]="column.tipTypeCode"
          [betPickGroupId]="column.group.id"
          [specValue]="column.specValue"
          [oddValue]="column.odd"
          [locked]="locked"
          [showCaption]="showCaption()"
          [showSpecVal]="column.showSpecVal ?? true"
          [displaySpecifiers]="column.specifiers"
        />
      } @else {
        <tq-special-value-column
          [class]="'oddColCount' + column.columnCount"
          [specialValue]="column.specValue"
        />
      }
    }
  `,
  host: { class: 'odd-row' },
  imports: [OddComponent, SpecialValueColumnComponent],
})
export class OddRowComponent {
  readonly followed = input.required<FollowedMatch>();
  /** The columns, or a signal of them. With a signal, a changed odd redraws only this line. */
  readonly columns = input.required({
    transform: (columns: Signal<OddColumn[]> | OddColumn[]): (() => OddColumn[]) =>
      isSignal(columns) ? columns : () => columns,
  });
  /** Not set in lists, where the captions stand above the columns. */
  readonly showCaption = input(false);

  constructor() {
    const line = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const application = inject(ApplicationRef);
    // With a listener in the template, Angular would check the whole list and its page after each tap.
    line.addEventListener('click', ({ target }) => {
      const place = [...line.children].findIndex((column) => column.contains(target as Node));
      if (place < 0) return;
      const { tipTypeCode, odd, specValue } = this.columns()()[place];
      if (tipTypeCode) this.followed().tapOdd(tipTypeCode, odd, specValue);
      // Redraws at once instead of with the next frame, so that the player sees his pick earlier.
      application.tick();
    });
  }
}
