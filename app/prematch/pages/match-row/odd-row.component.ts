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

/** One line of odd buttons, wherever a match shows its odds. */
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
  /** Given as a signal, a changed odd redraws this line and nothing around it. */
  readonly columns = input.required({
    transform: (columns: Signal<OddColumn[]> | OddColumn[]): (() => OddColumn[]) =>
      isSignal(columns) ? columns : () => columns,
  });
  /** Lists have the captions above their columns instead. */
  readonly showCaption = input(false);

  constructor() {
    const line = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const application = inject(ApplicationRef);
    // A listener of the template would have the whole list and its page checked after each tap.
    line.addEventListener('click', ({ target }) => {
      const place = [...line.children].findIndex((column) => column.contains(target as Node));
      if (place < 0) return;
      const { tipTypeCode, odd, specValue, group } = this.columns()()[place];
      if (tipTypeCode) this.followed().tapOdd(tipTypeCode, odd, specValue, group);
      // Now, and not with the next frame: the wait for that frame is time won.
      application.tick();
    });
  }
}
