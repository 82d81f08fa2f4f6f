/*
 * Checks PrematchFavoritesService against a stand-alone FavoriteService and requests that the
 * tests answer by hand. The stars live in signals, while two subjects announce that they changed,
 * so a test can alter one without the other. The service loads both lists in its constructor, so
 * showFavorites leaves a request for leagues and one for matches waiting, and answer() must run
 * before there is anything to count or open. The last cases also drive the router and compare the
 * address with the favourites mode.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { TimeFilter } from '../../platform/offer/offer-records';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';
import { category, match, playOffer } from '../../shared/offer/offer-state.fixture';
import { FavoritesHelperService } from './favorites-helper.service';
import { PrematchFavoritesService } from './prematch-favorites.service';

/** A player with the favourite leagues 12 and 34 and the favourite matches 1 and 2. */
function showFavorites(viewType?: 'MOBILE') {
  const leagues = signal(new Set(['12', '34']));
  const matches = signal(new Set(['1', '2']));
  const leaguesChanged = new Subject<void>();
  const matchesChanged = new Subject<void>();
  const offer = playOffer(viewType, [
    {
      provide: FavoriteService,
      useValue: {
        // A getter, so that the computed getLeagues follows the signal. A plain property would
        // keep the first set.
        get leagueFavoriteSet() {
          return leagues();
        },
        getMatchFavoriteSet: matches,
        getLeagueFavObservable: () => leaguesChanged,
        getMatchFavSizeChange: () => matchesChanged,
      },
    },
  ]);
  const service = TestBed.inject(PrematchFavoritesService);
  const mode = TestBed.inject(FavoritesHelperService);
  const answer = () => {
    // League 34 is a favourite as well, but this reply does not contain it, so it adds nothing to
    // the count.
    offer.categories.answer({ categories: [category('LEAGUE', '12', { count: 5 })] });
    offer.matches.answerMatches([match(1, 12), match(2, 34)]);
  };
  const dropMatch = (...left: string[]) => {
    // The set must change before the subject emits, because the service checks during that
    // emission whether a match is left.
    matches.set(new Set(left));
    matchesChanged.next();
  };
  return { ...offer, service, mode, answer, dropMatch, leagues, leaguesChanged };
}

describe('PrematchFavoritesService', () => {
  it('counts the favourites that are in the offer, and loads them again after a new time filter', () => {
    const { service, matches, categories, answer } = showFavorites();
    // The stars are strings, but the requests take numbers.
    expect(matches.sent[0].args.at(-1)).toEqual([1, 2]);
    expect(categories.sent[0].args.at(-1)).toEqual([12, 34]);
    answer();
    // League 12 brings 5 and the two matches bring 2.
    expect(service.getCount()).toBe(7);

    TestBed.inject(FilterParamsImplService).changeFilter(TimeFilter.ONE_HOUR);
    expect(matches.sent.at(-1)?.args).toContain(TimeFilter.ONE_HOUR);
    expect(service.matchList.isLoading()).toBe(true);
    matches.answerMatches([]);
    // A reply of undefined is read as an empty list of leagues, so the count falls to 0 + 0.
    categories.answer(undefined);
    expect(service.getCount()).toBe(0);
    expect(service.matchList.isLoading()).toBe(false);
  });

  it('removes a match without a star at once, whatever the request returns', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { service, matches, answer, dropMatch, leagues, leaguesChanged } = showFavorites();
    answer();
    dropMatch('1');
    leagues.set(new Set());
    leaguesChanged.next();
    // The new request is still unanswered here. Match 2 is gone because the loaded list is
    // filtered by the current stars.
    expect(service.getMatches().map(({ id }) => id)).toEqual([1]);
    expect(service.getLeagues()).toEqual([]);

    // A failed reload leaves the earlier answer in place, so match 1 stays beside the error.
    matches.fail();
    expect([service.matchList.hasFailed(), service.matchList.isLoading()]).toEqual([true, false]);
    expect(service.getMatches()).toHaveLength(1);

    service.matchList.load();
    matches.answerMatches([match(1, 12, { tmstmp: 2 })]);
    expect(service.matchList.hasFailed()).toBe(false);
    expect(service.getMatches()[0].tmstmp).toBe(2);
  });

  it.each([
    { viewType: undefined, staysOn: false },
    { viewType: 'MOBILE' as const, staysOn: true },
  ])('keeps showing favourites without a match on $viewType: $staysOn', (row) => {
    const { mode, dropMatch } = showFavorites(row.viewType);
    mode.updatePrematchFavoritesToggled(true);
    // Without arguments this empties the set of favourite matches, which closes the mode on the
    // desktop alone.
    dropMatch();
    expect(mode.getPrematchFavoritesToggled()).toBe(row.staysOn);
  });

  it('opens the favourite matches over the start page, only if there are any', async () => {
    const { service, mode, answer, open, address } = showFavorites();
    await open('s/s');
    // No match has come and nothing has failed, so this returns before it navigates.
    await service.toggleMatches();
    expect([address(), mode.getPrematchFavoritesToggled()]).toEqual(['s/s', false]);
    answer();
    await service.toggleMatches();
    expect([address(), mode.getPrematchFavoritesToggled()]).toEqual(['/locale/offer', true]);
    await service.toggleMatches();
    expect(mode.getPrematchFavoritesToggled()).toBe(false);
  });

  it('does not lay the favourites over a league that was tapped right after them', async () => {
    const { service, mode, answer, open, address } = showFavorites();
    answer();
    await open('s/s');
    // The way to the league begins while the one to the start page is under way and replaces it.
    // The first navigation then gives false, and toggleMatches returns without switching the mode
    // on.
    await Promise.all([service.toggleMatches(), open('s/s/-/1/-/12')]);
    expect([address(), mode.areShown()]).toEqual(['s/s/-/1/-/12', false]);
  });
});
