import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { BetPickGroup } from '../../platform/offer/offer-records';
import { marketHalves } from './market-halves';

const market = (id: number, tips = 3) =>
  ({ id, tipTypes: Array(tips).fill(id), picksPerRow: 3 }) as unknown as BetPickGroup;

function showMarkets(isWide: boolean) {
  const viewType = { isViewTypeMobile: () => true, isWide: () => isWide };
  TestBed.configureTestingModule({
    providers: [{ provide: ViewTypeService, useValue: viewType }],
  });
  const groups = signal([market(1, 12), market(2), market(3), market(4)]);
  const tab = signal(0);
  const halves = TestBed.runInInjectionContext(() => marketHalves(groups, tab));
  return { groups, tab, ids: () => halves().map((half) => half.map(({ id }) => id)) };
}

describe('the markets of a match page', () => {
  it('stand in one column on a phone', () => {
    expect(showMarkets(false).ids()).toEqual([[1, 2, 3, 4]]);
  });

  it('stay on their side of a tablet when others close, until the player opens another tab', () => {
    const { groups, tab, ids } = showMarkets(true);
    expect(ids()).toEqual([[1], [2, 3, 4]]);

    groups.update(([, ...others]) => [...others, market(5)]);
    expect(ids()).toEqual([[5], [2, 3, 4]]);

    tab.set(1);
    expect(ids()).toEqual([
      [2, 4],
      [3, 5],
    ]);
  });
});
