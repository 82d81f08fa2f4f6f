/*
 * Checks which markets LiveMatchMarkets lists and which tabs it offers while the data beneath it
 * changes. showMarkets puts small stubs over writable signals in place of the services and the
 * followed match, so a test sets a signal and reads the computed lists again, without a feed or a
 * page. Markets 1 and 2 start with open odds and market 3 has none, so it never appears.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { LiveMatchHeader } from '../../platform/live/live-records';
import { BetPickService } from '../../platform/offer/bet-pick.service';
import { FavoriteService } from '../../platform/offer/favorite.service';
import type { FollowedLiveMatch } from './followed-live-match';
import { LiveMatchMarkets } from './live-match-markets';

const [result, goals, corners] = [1, 2, 3];
/** Each market has a tab of its own, with the same number. */
const groups = [
  { id: result, lineCode: result, tipTypes: [11, 12] },
  { id: goals, lineCode: goals, tipTypes: [21, 22] },
  { id: corners, lineCode: corners, tipTypes: [31, 32] },
];
/**
 * PAUSE swaps the first two markets, so a change of phase shows in the order of the list.
 */
const orders: Record<string, number[]> = {
  FIRST_HALF: [result, goals, corners],
  PAUSE: [goals, result],
};

function showMarkets() {
  const favorites = signal<number[]>([]);
  const language = signal('sr');
  const open = signal(new Set([11, 12, 21, 22]));
  const phase = signal('FIRST_HALF');
  const match = signal({ matchCode: 1, sport: 'S' } as LiveMatchHeader);
  const betPickService = {
    data: { betLines: [result, goals, corners].map((code) => ({ code, name: `${code}` })) },
    // Reading the signal here makes the computed groups depend on the language. Each call returns
    // a new object, because haveSameItems compares by identity and would otherwise see no change.
    getBetPickGroupByKey: (key: number) => {
      const name = language();
      return { ...groups.find(({ id }) => id === key)!, name };
    },
    getLiveSpecialBetPickGroupPositionList: (_sport: string, inPhase: string) =>
      orders[inPhase].map((betPickGroupId, rowPosition) => ({ betPickGroupId, rowPosition })),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: BetPickService, useValue: betPickService },
      {
        provide: FavoriteService,
        useValue: { isLiveGroupFav: (_: string, id: string) => favorites().includes(Number(id)) },
      },
    ],
  });
  const followed = {
    match,
    results: () => ({ phase: phase() }),
    // Counts the open odds among those asked for: with only 12 open, [11, 12] gives 1, but its
    // first odd alone, [11], gives 0.
    countOdds: (tipTypes: number[]) => tipTypes.filter((tipType) => open().has(tipType)).length,
  } as unknown as FollowedLiveMatch;
  // The field initialisers of the class call inject(), which throws outside an injection context.
  const markets = TestBed.runInInjectionContext(() => new LiveMatchMarkets(followed));
  return {
    markets,
    favorites,
    language,
    open,
    phase,
    match,
    listed: () => markets.groups().map(({ id }) => id),
    tabs: () => markets.lines().map(({ code }) => code),
  };
}

it('lists the markets with odds in the order of the phase, the favourites first', () => {
  const { listed, phase, favorites, markets } = showMarkets();
  expect(listed()).toEqual([result, goals]);
  phase.set('PAUSE');
  expect(listed()).toEqual([goals, result]);
  favorites.set([result]);
  expect(listed()).toEqual([result, goals]);
  markets.showFavorites.set(true);
  expect(listed()).toEqual([result]);
});

it('has the names of a new language', () => {
  const { markets, language } = showMarkets();
  expect(markets.groups()[0].name).toBe('sr');
  language.set('en');
  expect(markets.groups()[0].name).toBe('en');
});

// A market is listed if any of its odds is open, but earns a tab only by its first. With 12 and 22
// open, market 2 keeps its tab just because it is chosen. With 11 open, its tab still stays,
// though the list under it is empty.
it('has a tab for each market whose first odd is open, and keeps the chosen one', () => {
  const { listed, tabs, open, match, markets } = showMarkets();
  expect(tabs()).toEqual([0, result, goals]);
  markets.selectedLine.set(goals);
  open.set(new Set([12, 22]));
  expect(tabs(), 'only second odds').toEqual([0, goals]);
  expect(listed()).toEqual([goals]);
  open.set(new Set([11]));
  expect([tabs(), listed()]).toEqual([[0, result, goals], []]);

  // The feed changes the record with each goal, and the page may show another match of the sport.
  match.set({ matchCode: 2, sport: 'S', liveStatus: 'STOPPED' } as LiveMatchHeader);
  // The choice resets when the sport's value changes, not when the match record does, so a new
  // record with sport S leaves it alone.
  expect(markets.selectedLine(), 'the same sport').toBe(goals);
  match.set({ matchCode: 3, sport: 'T' } as LiveMatchHeader);
  expect(markets.selectedLine(), 'another sport').toBe(0);
});
