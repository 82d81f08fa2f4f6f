import { Component, input, Signal } from '@angular/core';
import { SpecialValueColumnComponent } from '../../../shared/odds/special-value-column.component';
import type { FollowedMatch } from '../../state/followed-match';
import { OddComponent } from '../odd/odd.component';
import type { OddColumn } from './odd-columns.service';

/** One line of odd buttons without captions, as rows show it. */
@Component({
  selector: 'tq-odd-row',
  template: `
    @let match = followed().details();
    @let locked = followed().hasClosedOdds();
    @for (column of columns()(); track $index) {
      <div class="odd-col oddColCount{{ column.columnCount }}">
        @if (column.tipTypeCode) {
          <tq-odd
            [match]="match"
            [tipTypeCode]="column.tipTypeCode"
            [betPickGroupId]="column.group.id"
            [specValue]="column.specValue"
            [oddValue]="column.odd"
            [locked]="locked"
            [showCaption]="false"
            [displaySpecifiers]="column.specifiers"
            (click)="tap(column)"
          />
        } @else {
          <tq-special-value-column [specialValue]="column.specValue" />
        }
      </div>
    }
  `,
  host: { class: 'odd-row' },
  imports: [OddComponent, SpecialValueColumnComponent],
})
export class OddRowComponent {
  readonly followed = input.required<FollowedMatch>();
  /** A signal, so that the row around it does not redraw with every odd. */
  readonly columns = input.required<Signal<OddColumn[]>>();

  protected tap({ tipTypeCode, odd, specValue, group }: OddColumn): void {
    if (tipTypeCode) this.followed().tapOdd(tipTypeCode, odd, specValue, group);
  }
}
