/*
 * Checks the list by leagues and the list of favourites, with the test itself answering the
 * requests. The first test hands matches to its component as an input; the others go through
 * showFavorites, which sets the stars, creates the component and returns helpers that answer a day
 * and read what is drawn. Both helpers wait for a stable fixture first, because a day is requested
 * only once it is open.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { toLocalDay } from '../../../platform/base/figures/local-time';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import type { ResultMatch } from '../../../platform/results/result-match';
import { providePlatform } from '../../../platform/platform.fixture';
import { daysAgo, toDayText } from '../../state/result-days';
import { ResultsHelperService, ResultsSort } from '../../state/results-helper.service';
import { ResultsByLeaguesComponent } from './results-by-leagues.component';
import { ResultsFavouriteContainerComponent } from './results-favourite-container.component';

beforeEach(() => {
  // Reports nothing, so a list does not grow by its end coming into sight. The stub is a function
  // and not an arrow because it is called with new, and the object it returns stands in for the
  // instance.
  const nothingInSight = { observe: vi.fn(), disconnect: vi.fn() };
  vi.stubGlobal('IntersectionObserver', function () {
    return nothingInSight;
  });
  TestBed.configureTestingModule({ providers: [providePlatform(), provideRouter([])] });
});

/**
 * The league's name follows from its id, as the component starts a heading where the name changes
 * but counts and closes by id.
 */
const toMatch = (id: number, leagueId = 1): ResultMatch => ({
  id,
  matchCode: id,
  sport: 'S',
  home: `Team ${id}`,
  away: 'Guests',
  kickOffTime: 0,
  leagueId,
  leagueName: `League ${leagueId}`,
  leagueShort: '',
  leagueToken: '',
  leagueGroupToken: '',
  live: false,
  resultsType: '',
  status: 1,
});

it('closing a league hides its rows and draws fifty more', async () => {
  const fixture = TestBed.createComponent(ResultsByLeaguesComponent);
  const list = fixture.nativeElement as HTMLElement;
  const rows = () => list.querySelectorAll('.result-row').length;
  const leagues = () => [...list.querySelectorAll<HTMLElement>('.sticky-header-2--res')];
  // Ids 0 to 59 are in league 1 and 60 to 169 in league 2, so the first 50 rows show one heading,
  // yet with the full count of 60.
  const matches = Array.from({ length: 170 }, (_, id) => toMatch(id, id < 60 ? 1 : 2));
  fixture.componentRef.setInput('matches', matches);
  await expect.poll(rows).toBe(50);
  expect(leagues().map((league) => league.querySelector('.count')!.textContent)).toEqual(['60']);

  leagues()[0].click();
  await fixture.whenStable();
  expect(leagues().map((league) => league.getAttribute('aria-expanded'))).toEqual([
    'false',
    'true',
  ]);
  // Closing raised the limit from 50 to 100 matches: the 60 of league 1 are hidden, which leaves
  // 40 of league 2.
  expect(rows()).toBe(40);

  // The same matches in a new array are enough to open the leagues again, while the limit of 100
  // stays.
  fixture.componentRef.setInput('matches', [...matches]);
  await fixture.whenStable();
  expect(rows(), 'another list opens every league').toBe(100);
});

describe('the favourites', () => {
  function showFavorites(stars: { daysBack: number; id: number }[]) {
    const favorites = TestBed.inject(FavoriteService);
    const toggle = ({ daysBack, id }: { daysBack: number; id: number }) =>
      favorites.addOrRemoveMatchFavorite(toLocalDay(daysAgo(daysBack)), String(id));
    // The stars must be set before the component is created, since it reads its days just once.
    stars.forEach(toggle);
    vi.spyOn(
      TestBed.inject(LiveMessageProcessorService),
      'getInitEndMessageProceededObservable',
    ).mockReturnValue(of(true));
    void TestBed.inject(ResultsHelperService).updateResultsSort(ResultsSort.FAV);
    const operator = TestBed.inject(HttpTestingController);
    const request = (daysBack: number) =>
      operator.expectOne(({ url }) => url.endsWith(`/results/${toDayText(daysAgo(daysBack))}`));
    const fixture = TestBed.createComponent(ResultsFavouriteContainerComponent);
    const list = fixture.nativeElement as HTMLElement;
    const shown = async () => {
      await fixture.whenStable();
      // The parts come in document order, so the expected texts read from top to bottom.
      const parts = list.querySelectorAll('small, .teams > :first-child, tq-not-loaded, .empty');
      return [...parts].map((part) =>
        part.localName === 'tq-not-loaded' ? 'not loaded' : part.textContent.trim(),
      );
    };
    const answer = async (daysBack: number, ids: number[]) => {
      await fixture.whenStable();
      const { sport, leagueId, leagueName, leagueShort, leagueToken, leagueGroupToken, ...match } =
        toMatch(0);
      const league = { sport, leagueId, leagueName, leagueShort, leagueToken, leagueGroupToken };
      request(daysBack).flush({
        leagues: [league],
        matches: ids.map((id) => ({ ...match, id, matchCode: id, home: `Team ${id}`, league: 0 })),
      });
    };
    return { list, request, shown, answer, toggle };
  }
  const [today, yesterday] = [toDayText(daysAgo(0)), toDayText(daysAgo(1))];

  it('show the latest day, and the next one when its last star is gone', async () => {
    const { answer, shown, toggle } = showFavorites([
      { daysBack: 0, id: 1 },
      { daysBack: 1, id: 2 },
    ]);
    await answer(0, [1, 2, 3]);
    expect(await shown()).toEqual([today, 'Team 1', yesterday]);

    // Today loses its only star and drops out of the days. No open day is left, so yesterday opens
    // and sends its request.
    toggle({ daysBack: 0, id: 1 });
    await answer(1, [2, 3]);
    expect(await shown()).toEqual([yesterday, 'Team 2']);
  });

  it('find a match that is on the day before that of its star', async () => {
    const { answer, shown } = showFavorites([
      { daysBack: 1, id: 1 },
      { daysBack: 1, id: 2 },
    ]);
    await answer(1, [1, 3]);
    // Match 2 is missing from yesterday's answer, so the days around it are asked as well, and it
    // appears under the day where it was found.
    await answer(2, [2, 4]);
    await answer(0, [5]);
    expect(await shown()).toEqual([yesterday, 'Team 1', toDayText(daysAgo(2)), 'Team 2']);
  });

  it('offer to load a day again', async () => {
    const { list, request, answer, shown } = showFavorites([{ daysBack: 0, id: 1 }]);
    await shown();
    request(0).error(new ProgressEvent('error'));
    expect(await shown()).toEqual([today, 'not loaded']);

    list.querySelector<HTMLElement>('tq-not-loaded button')!.click();
    // The failed request was already taken by expectOne, so this one can only be the request that
    // the button has sent.
    await answer(0, [1]);
    expect(await shown()).toEqual([today, 'Team 1']);
  });

  it('say that there are none', async () => {
    expect(await showFavorites([]).shown()).toEqual(['global_filter-no-results']);
  });
});
