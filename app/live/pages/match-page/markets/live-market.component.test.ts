import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { BetPickService } from '../../../../platform/offer/bet-pick.service';
import type { BetPickGroup } from '../../../../platform/offer/offer-records';
import { MarketComponent } from '../../../../shared/odds/market.component';
import { LiveMarketComponent } from './live-market.component';

it.each<{ name: string; group: Partial<BetPickGroup>; headings: string[] }>([
  { name: 'one for all', group: { name: 'Total %s', grouping: true }, headings: ['Total'] },
  { name: 'one for each', group: { name: 'Total %s' }, headings: ['Total 2.5', 'Total 3.5'] },
  {
    name: 'one for each with the special value beside the name',
    group: { name: 'Total', displaySpecifiers: '%s goals' },
    headings: ['Total 2.5 goals', 'Total 3.5 goals'],
  },
])('the odds of a market have headings: $name', async ({ group, headings }) => {
  const market = showMarket({ '3.5': {}, '2.5': {}, '4.5': {} }, group);
  await market.fixture.whenStable();

  const texts = market
    .findAll('.market-name')
    .map(({ children }) => [...children].map(({ textContent }) => textContent.trim()).join(' '));
  expect(texts.map((text) => text.trim())).toEqual(headings);
});

it('a market with hundreds of special values draws some of them at once, and soon all', async () => {
  const lines = Array.from({ length: 110 }, (_, line) => [`${line}.0`, {}] as const);
  const { fixture, findAll } = showMarket(Object.fromEntries(lines), { grouping: true });
  fixture.detectChanges();
  expect(findAll('tq-market-row').length).toBeLessThan(60);
  await expect.poll(() => findAll('tq-market-row').length).toBe(110);
});

function showMarket(lines: Record<string, object>, group: Partial<BetPickGroup>) {
  const followed = {
    match: () => ({ home: 'One', away: 'Two', leagueName: 'League' }),
    betMap: () => ({ 21: lines }),
    isStopped: () => false,
    openOdd: (_tipType: number, line: string) => (line === '4.5' ? undefined : 1.8),
  };
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: BetPickService, useValue: {} }],
  });
  TestBed.overrideComponent(LiveMarketComponent, {
    set: { imports: [MarketComponent], schemas: [CUSTOM_ELEMENTS_SCHEMA] },
  });
  const fixture = TestBed.createComponent(LiveMarketComponent);
  fixture.componentRef.setInput('followed', followed);
  fixture.componentRef.setInput('group', { id: 1, grouping: false, tipTypes: [21], ...group });
  const findAll = (selector: string) => [
    ...(fixture.nativeElement as HTMLElement).querySelectorAll(selector),
  ];
  return { fixture, findAll };
}
