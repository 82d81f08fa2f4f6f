import { ApplicationRef, Component, computed, ElementRef, inject, input } from '@angular/core';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import { getGroupName } from '../../../platform/offer/display-text';
import type { BetPickGroup } from '../../../platform/offer/offer-records';
import {
  countColumns,
  describeSpecialValue,
  showsSpecialValueAt,
} from '../../../shared/odds/placed-groups';
import { SpecialValueColumnComponent } from '../../../shared/odds/special-value-column.component';
import type { FollowedLiveMatch } from '../../state/followed-live-match';
import { LiveMarketGroupsService } from '../../state/live-market-groups.service';
import { LiveOddComponent } from '../odd/live-odd.component';

/** The odds of one market group in a live row, at the special value that the lists show. */
@Component({
  selector: 'tq-live-odd-row',
  template: `
    @for (place of places(); track $index) {
      @if (place) {
        <tq-live-odd
          [class]="'odd-col oddColCount' + columnCount()"
          [followed]="followed()"
          [tipTypeCode]="place"
          [specValue]="specValue()"
          [group]="group()"
          [displaySpecialValue]="showsSpecialValueAt('I', group())"
        />
      } @else {
        <tq-special-value-column
          [class]="'oddColCount' + columnCount()"
          [specialValue]="shownValue()"
        />
      }
    }
  `,
  host: { class: 'odd-row', role: 'group', '[attr.aria-label]': 'getGroupName(group())' },
  imports: [LiveOddComponent, SpecialValueColumnComponent],
})
export class LiveOddRowComponent {
  private readonly betPickService = inject(BetPickService);
  private readonly liveMarketGroupsService = inject(LiveMarketGroupsService);

  readonly followed = input.required<FollowedLiveMatch>();
  readonly group = input.required<BetPickGroup>();

  protected readonly getGroupName = getGroupName;
  protected readonly showsSpecialValueAt = showsSpecialValueAt;
  protected readonly columnCount = computed(() => countColumns(this.group()));
  /** One entry for each column: its tip type, or null for the column that shows the special value. */
  protected readonly places = computed(() => {
    const { tipTypes } = this.group();
    const shows = (position: string) => showsSpecialValueAt(position, this.group());
    const [first, ...others] = tipTypes;
    return [
      ...(shows('L') ? [null] : []),
      first,
      ...(shows('C') ? [null] : []),
      ...others,
      ...(shows('R') ? [null] : []),
    ];
  });
  protected readonly specValue = computed(() => {
    const match = this.followed().match();
    return match ? this.liveMarketGroupsService.getLiveTopSpecValue(match, this.group()) : '';
  });
  protected readonly shownValue = computed(() => {
    const match = this.followed().match();
    return (
      match &&
      describeSpecialValue(this.betPickService, match, this.specValue(), this.group(), false)
    );
  });

  constructor() {
    const line = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const application = inject(ApplicationRef);
    // With a listener in the template, Angular would check the whole list and its page after each tap.
    line.addEventListener('click', ({ target }) => {
      const place = [...line.children].findIndex((column) => column.contains(target as Node));
      const tipType = this.places()[place];
      if (tipType) this.followed().tapOdd(tipType, this.specValue());
      application.tick();
    });
  }
}
