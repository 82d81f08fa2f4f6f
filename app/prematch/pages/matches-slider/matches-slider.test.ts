import { inputBinding, signal, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { NEVER } from 'rxjs';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { PrematchService } from '../../../platform/offer/prematch.service';
import { providePlatform } from '../../../platform/platform.fixture';
import { OfferRequests } from '../../../shared/offer/offer-state.fixture';
import { HighlightType } from '../../state/highlight-type';
import { prematchMatch } from '../../state/prematch-match.fixture';
import { MatchCardComponent } from './match-card.component';
import { MatchesSliderComponent } from './matches-slider.component';

const match = prematchMatch({ odds: { 1: 1.5, 2: 3.2, 10: 1.9 } });

/** Groups by id: 1 and 2 have odds, 3 has none. */
const tipTypes: Record<number, number[]> = { 1: [1, 2], 2: [10], 3: [30, 31] };

async function show<T>(component: Type<T>, inputs: Record<string, unknown>, firstColumn = [1]) {
  const operator = new OfferRequests();
  const layout = () => [
    ...firstColumn.map((id) => ({ betPickGroupId: id, columnPosition: 1, picksPerRow: 3 })),
    { betPickGroupId: 2, columnPosition: 2, picksPerRow: 3 },
  ];
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      provideRouter([]),
      { provide: PrematchService, useValue: operator.service },
      {
        provide: BetPickService,
        useValue: {
          isBetPickDataReady: NEVER,
          getLiveTopSubject: NEVER,
          getPMTopBetPickGroupPositionList: layout,
          getPMBonusTipBetPickGroupPositionList: layout,
          getBetPickGroupByKey: (id: number) => ({ id, tipTypes: tipTypes[id] }),
          getBetPickByKey: () => undefined,
          getHandicapParam: () => undefined,
          getHomeGroup: () => undefined,
        },
      },
    ],
  });
  const bindings = Object.entries(inputs).map(([name, value]) =>
    inputBinding(name, typeof value === 'function' ? (value as () => unknown) : () => value),
  );
  const fixture = TestBed.createComponent(component, { bindings });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const textsOf = (selector: string) =>
    [...element.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
  return { fixture, operator, textsOf };
}

describe('a match card', () => {
  it.each([
    { name: 'bonus tip', type: HighlightType.BONUS, column: [1, 3], rows: ['1.503.20'] },
    { name: 'bonus tip without odds', type: HighlightType.BONUS, column: [3], rows: ['--'] },
    { name: 'top match', type: HighlightType.TOP, column: [1, 3], rows: ['1.503.20', '--'] },
  ])('shows the groups of the first column: $name', async ({ type, column, rows }) => {
    const { textsOf } = await show(MatchCardComponent, { match, type }, column);
    expect(textsOf('.odd-row')).toEqual(rows);
  });

  it('has no odds when the match has none', async () => {
    const inputs = { match: { ...match, odds: null }, type: HighlightType.TOP };
    expect((await show(MatchCardComponent, inputs)).textsOf('.odd-row')).toEqual([]);
  });
});

describe('the matches slider', () => {
  it('begins with the bonus tips, and has no tab without matches', async () => {
    const sport = signal('highlighted');
    const { fixture, operator, textsOf } = await show(MatchesSliderComponent, { sport });
    const answer = async (top: PrematchMatch[], bonus: PrematchMatch[]) => {
      operator.answerMatches(top, -2);
      operator.answerMatches(bonus, -1);
      await fixture.whenStable();
    };
    const tabs = () => textsOf('.slider-tabs button');
    expect(operator.sent.map(({ args }) => args[1])).toEqual([null, null]);

    await answer([match], [match]);
    expect(tabs()).toEqual(['title.bonus_tip', 'title.top_matches']);
    expect(textsOf('.selected')).toEqual(['title.bonus_tip']);

    sport.set('T');
    await fixture.whenStable();
    await answer([match], []);
    expect([tabs(), textsOf('.selected')]).toEqual([['title.top_matches'], ['title.top_matches']]);

    sport.set('B');
    await fixture.whenStable();
    await answer([], []);
    expect(textsOf('*')).toEqual([]);
  });

  it('keeps its cards when the same matches are loaded again', async () => {
    const { fixture, operator } = await show(MatchesSliderComponent, { sport: 'S' });
    const matches = [7, 8, 9].map((id) => ({ ...match, id }));
    const cards = () => [
      ...(fixture.nativeElement as HTMLElement).querySelectorAll('tq-offer-top-matches'),
    ];
    const answer = () => {
      operator.answerMatches(matches, -2);
      operator.answerMatches([], -1);
    };
    answer();
    await vi.waitFor(() => expect(cards()).toHaveLength(3));
    const before = cards();

    TestBed.inject(TranslateService).use('en');
    answer();
    await fixture.whenStable();
    expect(cards().map((card) => before.indexOf(card))).toEqual([0, 1, 2]);
  });

  it('offers to try again when the cards could not be loaded', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { fixture, operator, textsOf } = await show(MatchesSliderComponent, { sport: 'S' });
    operator.fail();
    await fixture.whenStable();
    (fixture.nativeElement as HTMLElement)
      .querySelector<HTMLElement>('[role=alert] button')!
      .click();
    operator.answerMatches([match], -2);
    operator.answerMatches([], -1);
    await fixture.whenStable();
    expect(textsOf('button.selected, [role=alert]')).toEqual(['title.top_matches']);
  });
});
