/*
 * Checks the orders that OfferSortService gives to sports, matches and league groups. Each test
 * builds the service through sorter, which sets the places and favourites it reads, hands it a
 * small shuffled list and compares the ids that come back. The ids are chosen so that one rule at
 * a time decides the result. Where two items tie on one rule, the expected ids show which rule
 * comes next.
 */
import { TestBed } from '@angular/core/testing';
import type { ViewType } from '../../platform/base/configuration/global-config';
import type { LiveMatchHeader } from '../../platform/live/live-records';
import { FavoriteService } from '../../platform/offer/favorite.service';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { OfferSortService } from './offer-sort.service';
import { match, playOffer } from './offer-state.fixture';

/** Football has the first place and tennis the second. Basketball and chess have none. */
const places: Record<string, number> = { S: 1, T: 2, B: 0 };

/**
 * One set serves as the favourites of sports, league groups and live matches alike. A test picks
 * the kind by the id it passes: "T" can only hit a sport, "2" a match or a group.
 */
function sorter(options: { favorites?: string[]; viewType?: ViewType } = {}) {
  const { favorites, viewType } = options;
  const set = new Set(favorites);
  playOffer(viewType, [
    {
      provide: TranslationsService,
      useValue: { getSportByKey: (id: string) => ({ sortValue: places[id], name: id }) },
    },
    {
      provide: FavoriteService,
      useValue: {
        sportFavoriteSet: set,
        leagueGroupFavoriteSet: set,
        // The favourites that playOffer provides by itself lack this method, and sortLiveMatches
        // calls it on every run.
        getLMFavoriteSet: () => set,
      },
    },
  ]);
  return TestBed.inject(OfferSortService);
}

const nodes = (...ids: string[]) => ids.map((id) => ({ id }));
const idsOf = <T>(list: { id: T }[]) => list.map(({ id }) => id);

describe('OfferSortService', () => {
  it.each([
    { favorites: [], expected: ['highlighted', 'S', 'T', 'C', 'B'] },
    { favorites: ['B', 'T'], expected: ['highlighted', 'T', 'B', 'S', 'C'] },
  ])('orders sports with the favourites $favorites', ({ favorites, expected }) => {
    // C has no place and B has 0, which count the same, so without favourites they stay in the
    // order given here. With B and T as favourites, T leads because it has a place and B has none.
    const sports = nodes('C', 'T', 'highlighted', 'B', 'S');
    expect(idsOf(sorter({ favorites }).sortSportCategories(sports, true))).toEqual(expected);
  });

  it('orders live sports without a place by their names', () => {
    // B and C tie on their places, so their names decide, although C comes first in the list.
    const sports = nodes('C', 'T', 'B', 'highlighted');
    expect(idsOf(sorter().sortLiveSports(sports))).toEqual(['highlighted', 'T', 'B', 'C']);
  });

  const league = (id: number, leagueToken: string, kickOffTime: number) =>
    match(id, id, { leagueToken, kickOffTime });
  // A function, because the service sorts in place and each test needs the unsorted list. Matches
  // 1 and 4 share league and kick-off, so only their codes separate them.
  const matches = () => [
    league(1, 'Liga 10', 1),
    league(2, 'Liga 2', 3),
    league(3, 'Liga 2', 2),
    league(4, 'Liga 10', 1),
  ];

  // By value, "Liga 2" comes before "Liga 10". By characters it comes after, because "2" is
  // greater than "1". That is why the two sorts by league expect opposite orders.
  it.each([
    { sort: 'sortByLeagues', expected: [3, 2, 1, 4] },
    { sort: 'sortByKickoffTime', expected: [1, 4, 3, 2] },
    { sort: 'sortResultsByLeagues', expected: [1, 4, 3, 2] },
    { sort: 'sortResultsByTime', expected: [1, 4, 3, 2] },
  ] as const)('$sort compares the names of leagues as its lists need it', ({ sort, expected }) => {
    const service: Record<typeof sort, (list: PrematchMatch[]) => PrematchMatch[]> = sorter();
    expect(idsOf(service[sort](matches()))).toEqual(expected);
  });

  it('puts running matches first in results', () => {
    const results = matches().map((one) => ({
      ...one,
      resultsType: one.id === 3 ? 'LIVE' : 'FT',
    }));
    // Match 3 kicks off after 1 and 4, so only its running state can bring it to the front.
    expect(idsOf(sorter().sortResultsByTime(results))[0]).toBe(3);
  });

  it('groups matches by sport, with sports without a place last', () => {
    const list = [match(3, 12), match(2, 12, { sport: 'C' }), match(5, 12, { sport: 'B' })];
    // B and C both lack a place and are ordered by key, although C comes first in the list. Match
    // 1 kicks off before match 3, because the fixture uses the id as the kick-off time.
    const blocks = sorter().groupBySport([...list, match(1, 12), match(4, 12, { sport: 'T' })]);
    expect(blocks.map(({ sport, matches: own }) => [sport, ...idsOf(own)])).toEqual([
      ['S', 1, 3],
      ['T', 4],
      ['B', 5],
      ['C', 2],
    ]);
  });

  it('moves league groups back to their places when they are no longer favourites', () => {
    const groups = nodes('1', '2', '3');
    const service = sorter({ favorites: ['3'] });
    expect(idsOf(service.sortCategoriesByFav(groups, ['1', '2', '3']))).toEqual(['3', '1', '2']);
    // The first call has already reordered the groups array itself. The second can restore 1, 2, 3
    // only from the ids passed with it.
    TestBed.inject(FavoriteService).leagueGroupFavoriteSet.clear();
    expect(idsOf(service.sortCategoriesByFav(groups, ['1', '2', '3']))).toEqual(['1', '2', '3']);
  });

  const live = (id: number, fields: Partial<LiveMatchHeader>) =>
    ({
      id,
      matchCode: id,
      sport: 'S',
      sportSortValue: 1,
      leagueSortValue: 1,
      leagueName: 'Liga',
      kickOffTime: 1,
      ...fields,
    }) as LiveMatchHeader;

  // The favourite match 2 moves up on mobile only, and only within its sport. The favourite sport
  // T moves up on desktop, ahead of S, which has the better place.
  it.each([
    { viewType: 'DESKTOP', favorites: ['2'], expected: [1, 2, 3, 4, 5] },
    { viewType: 'MOBILE', favorites: ['2'], expected: [2, 1, 3, 4, 5] },
    { viewType: 'DESKTOP', favorites: ['T'], expected: [4, 1, 2, 3, 5] },
  ] as const)('orders live matches on $viewType with $favorites', (row) => {
    const list = [
      live(5, { sport: 'B', sportSortValue: 0 }),
      live(3, { leagueSortValue: 2 }),
      live(4, { sport: 'T', sportSortValue: 2 }),
      live(2, { kickOffTime: 2 }),
      live(1, {}),
    ];
    const service = sorter({ viewType: row.viewType, favorites: [...row.favorites] });
    expect(idsOf(service.sortLiveMatches(list))).toEqual(row.expected);
  });

  it('orders live leagues without a place by the Serbian alphabet, and keeps each in one piece', () => {
    const names = ['Série A', 'Zambija', 'Čile', 'Serie A', 'Cejlon', 'Série A', 'Serie A'];
    // The kick-off times rise with the list. If they alone separated the two spellings, the ids
    // would come out as 0, 3, 5, 6 instead of 3, 6, 0, 5.
    const list = names.map((leagueName, place) =>
      live(place, { leagueName, leagueSortValue: undefined, kickOffTime: place }),
    );
    expect(idsOf(sorter().sortLiveMatches(list))).toEqual([4, 2, 3, 6, 0, 5, 1]);
  });

  it.each([0, 3, undefined])('keeps sports with the same place %s apart', (sportSortValue) => {
    // The matches differ only in sport and code. Without a comparison of the sport keys they would
    // come out as 1, 2, 3, 4, with the sports mixed.
    const list = ['S', 'B', 'S', 'B'].map((sport, place) =>
      live(place + 1, { sport, sportSortValue }),
    );
    expect(idsOf(sorter().sortLiveMatches(list))).toEqual([2, 4, 1, 3]);
  });
});
