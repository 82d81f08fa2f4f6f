import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { of } from 'rxjs';
import { toLocalDay } from '../../platform/base/figures/local-time';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { FavoriteService } from '../../platform/offer/favorite.service';
import type { PackedResults } from '../../platform/results/packed-results';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { providePlatform } from '../../platform/platform.fixture';
import { DayResultsService } from './day-results.service';
import { daysAgo, toDayText } from './result-days';
import { ResultSearchesService } from './result-searches.service';
import { ResultsHelperService, ResultsSort } from './results-helper.service';

const today = toDayText(daysAgo(0));
const yesterday = toDayText(daysAgo(1));
const dayBefore = toDayText(daysAgo(2));
/** The address of a day. */
const at = (days: number) => `/results?day=${toLocalDay(daysAgo(days))}`;

/** A day whose matches are named by their home side: `{ S: 'Zvezda Partizan' }`. */
function dayOf(homes: Record<string, string>, isLive = false): PackedResults {
  const sports = Object.keys(homes);
  const texts = { leagueName: '', leagueShort: '', leagueToken: '', leagueGroupToken: '' };
  return {
    leagues: sports.map((sport, index) => ({ sport, leagueId: index, ...texts })),
    matches: sports.flatMap((sport, league) =>
      homes[sport].split(' ').map((home, place) => ({
        id: place,
        matchCode: league * 100 + place,
        kickOffTime: place,
        home,
        away: 'Gosti',
        league,
        live: isLive,
        resultsType: '' as const,
        status: isLive ? 6 : 1,
      })),
    ),
  };
}

@Component({ template: '' })
class PageComponent {}

async function open(address = '/results') {
  const liveFeed = {
    getInitEndMessageProceededObservable: () => of(true),
    getLiveHeader: () => undefined,
    getLiveResults: () => undefined,
  };
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      provideRouter([
        { path: 'results', component: PageComponent, data: { origin: 'RESULTS' } },
        { path: 'offer', component: PageComponent },
      ]),
      { provide: LiveMessageProcessorService, useValue: liveFeed },
    ],
  });
  vi.spyOn(TestBed.inject(TranslationsService), 'getSportByKey').mockImplementation((sport) =>
    ['S', 'T', 'B'].includes(sport)
      ? { sportTypeCode: sport, name: sport, sortValue: 0 }
      : undefined,
  );
  const router = TestBed.inject(Router);
  router.initialNavigation();
  await router.navigateByUrl(address);
  const service = TestBed.inject(ResultsHelperService);
  const operator = TestBed.inject(HttpTestingController);
  const settled = async () => {
    TestBed.tick();
    await new Promise((resolve) => setTimeout(resolve));
    TestBed.tick();
  };
  await settled();
  return {
    service,
    router,
    settled,
    /** Expects one request for the day. Others may wait for their answers. */
    request: (day: string): TestRequest =>
      operator.expectOne(({ url }) => url.endsWith(`/results/${day}`)),
    answer: async (day: string, homes: Record<string, string>, isLive = false) => {
      operator.expectOne(({ url }) => url.endsWith(`/results/${day}`)).flush(dayOf(homes, isLive));
      await settled();
    },
    /** Day, sport and matches on the screen. */
    shown: () => [
      service.getSelectedDateAsValue(),
      service.getSelectedSportAsValue(),
      service
        .getMatches()
        .map(({ home }) => home)
        .join(' '),
    ],
    sports: () => [...(service.getShownResults()?.keys() ?? [])].join(' '),
  };
}

describe('the results', () => {
  it.each([
    { name: 'today', address: '/results', shows: [today, 'S', 'Zvezda'] },
    { name: 'another day', address: at(1), shows: [yesterday, 'S', 'Zvezda'] },
    { name: 'a sport', address: `${at(1)}&sport=T`, shows: [yesterday, 'T', 'Đoković'] },
    { name: 'a sport without results', address: '/results?sport=B', shows: [today, 'B', ''] },
    {
      name: 'an unknown sport',
      address: '/results?sport=X',
      corrected: '/results',
      shows: [today, 'S', 'Zvezda'],
    },
    {
      name: 'a day too long ago',
      address: at(40),
      corrected: at(10),
      shows: [toDayText(daysAgo(10)), 'S', 'Zvezda'],
    },
    {
      name: 'a day to come',
      address: at(-3),
      corrected: '/results',
      shows: [today, 'S', 'Zvezda'],
    },
    {
      name: 'nonsense',
      address: '/results?day=2026-99-x&sport=%3Cb%3E&a=1',
      corrected: '/results?a=1',
      shows: [today, 'S', 'Zvezda'],
    },
    {
      name: 'an empty sport',
      address: `${at(1)}&sport=`,
      corrected: at(1),
      shows: [yesterday, 'S', 'Zvezda'],
    },
  ])('are those of the address: $name', async ({ address, corrected, shows }) => {
    const { answer, shown, router } = await open(address);

    await answer(shows[0], { S: 'Zvezda', T: 'Đoković' });

    expect(shown()).toEqual(shows);
    if (corrected) expect(router.url).toBe(corrected);
  });

  it('follow the address, and keep what was loaded', async () => {
    const { service, answer, settled, shown, router } = await open();
    await answer(today, { S: 'Zvezda', T: 'Đoković' });
    service.updateSelectedSport('T');
    await settled();
    service.updateSelectedDate(yesterday);
    await settled();
    expect(router.url).toBe(`${at(1)}&sport=T`);
    expect(shown(), 'never the matches of another day').toEqual([yesterday, 'T', '']);
    await answer(yesterday, { T: 'Lajović' });
    expect(shown()).toEqual([yesterday, 'T', 'Lajović']);

    await router.navigateByUrl('/results?sport=T');
    await settled();
    expect(shown()).toEqual([today, 'T', 'Đoković']);
    await router.navigateByUrl('/offer');
    expect(shown(), 'under another page').toEqual([today, 'T', 'Đoković']);
  });

  it.each([
    ['open', () => vi.advanceTimersByTimeAsync(90_000)],
    [
      'asleep',
      () => {
        vi.setSystemTime(new Date(2026, 11, 29, 8));
        document.dispatchEvent(new Event('visibilitychange'));
        return vi.advanceTimersByTimeAsync(0);
      },
    ],
  ])('stay after a midnight with the page %s, and the address names their day', async (_, pass) => {
    vi.useFakeTimers({ shouldAdvanceTime: true, now: new Date(2026, 11, 28, 23, 59) });
    onTestFinished(() => void vi.useRealTimers());
    const { answer, shown, router } = await open();
    await answer('28.12.2026.', { S: 'Zvezda' });

    await pass();
    expect(router.url).toBe('/results?day=2026-12-28');
    expect(shown()).toEqual(['28.12.2026.', 'S', 'Zvezda']);
  });

  it('belong to the day that was chosen last, whichever reply comes first', async () => {
    const { service, request, answer, settled, shown } = await open();
    const slow = request(today);
    service.updateSelectedDate(yesterday);
    await settled();
    await answer(yesterday, { S: 'Zvezda' });

    expect(slow.cancelled).toBe(true);
    expect(shown()).toEqual([yesterday, 'S', 'Zvezda']);
  });

  it('say that their day has failed, and load it again', async () => {
    const { service, request, answer, settled, shown, router } = await open();
    await answer(today, { S: 'Zvezda' });
    service.updateSelectedDate(yesterday);
    await settled();
    request(yesterday).error(new ProgressEvent('error'));
    expect(service.hasFailed()).toBe(true);
    expect(router.url).toBe(at(1));
    expect(shown()).toEqual([yesterday, undefined, '']);

    TestBed.inject(DayResultsService).renew();
    await settled();
    await answer(yesterday, { S: 'Partizan' });
    expect(service.hasFailed()).toBe(false);
    expect(shown()).toEqual([yesterday, 'S', 'Partizan']);
  });

  it('contain only what a search finds, also those of a day chosen during the search', async () => {
    const { service, answer, settled, sports, shown } = await open();
    const searches = TestBed.inject(ResultSearchesService);
    await answer(today, { S: 'Zvezda Partizan', T: 'Đoković' });

    searches.search('results', 'zve');
    expect(shown()).toEqual([today, 'S', 'Zvezda']);
    service.updateSelectedDate(yesterday);
    await settled();
    await answer(yesterday, { S: 'Partizan', B: 'Zvezda' });
    expect(sports()).toBe('B');
    expect(shown(), 'the sport stays').toEqual([yesterday, 'S', '']);

    searches.search('results', 'zv');
    expect(sports()).toBe('S B');
  });

  it('are searched when all names are prepared, unless the search has ended before', async () => {
    const { answer, settled, shown } = await open();
    const searches = TestBed.inject(ResultSearchesService);
    await answer(today, { S: 'Zvezda Partizan' });
    let time = 0;
    // So slow that each name takes a task of its own.
    const clock = vi.spyOn(performance, 'now').mockImplementation(() => (time += 1000));
    onTestFinished(() => clock.mockRestore());
    const prepared = async () => {
      for (let tasks = 0; tasks < 3; tasks++) await settled();
    };

    searches.search('results', 'zve');
    searches.search('results', '');
    await prepared();
    expect(shown()).toEqual([today, 'S', 'Zvezda Partizan']);

    searches.search('results', 'zve');
    await prepared();
    expect(shown()).toEqual([today, 'S', 'Zvezda']);
  });

  it('show the live matches of this moment, until another day is chosen', async () => {
    const { service, answer, settled, shown, router } = await open(at(2));
    await answer(dayBefore, { S: 'Partizan' });

    await service.updateResultsSort(ResultsSort.LIVE);
    await settled();
    expect(router.url).toBe('/results');
    expect(service.getShownResults(), 'not called empty before the answer').toBeUndefined();
    await answer(today, { S: 'Zvezda' }, true);
    expect(shown()).toEqual([today, 'S', 'Zvezda']);

    await service.updateResultsSort(ResultsSort.LIVE);
    await settled();
    await answer(today, { S: 'Zvezda' });
    expect(shown(), 'the match has ended').toEqual([today, undefined, '']);

    service.updateSelectedDate(dayBefore);
    await settled();
    expect(service.getResultsSortAsValue()).toBe(ResultsSort.ALL);
    expect(shown()).toEqual([dayBefore, 'S', 'Partizan']);
  });

  it('name the sports of the day also beside favourites that were opened before it had come', async () => {
    const { service, answer, settled, sports } = await open();
    await service.updateResultsSort(ResultsSort.FAV);
    await settled();
    await answer(today, { S: 'Zvezda', T: 'Đoković' });
    expect(sports()).toBe('S T');
  });

  it('have favourites of today and of ten days before, which end with the choice of a sport', async () => {
    const { service, answer, settled } = await open();
    await answer(today, { S: 'Zvezda', T: 'Đoković' });
    const favorites = TestBed.inject(FavoriteService);
    for (const days of [11, 10, 0]) {
      favorites.addOrRemoveMatchFavorite(toLocalDay(daysAgo(days)), String(days));
    }
    expect(service.getFavDays().map(({ unformattedDay }) => unformattedDay)).toEqual([
      today,
      toDayText(daysAgo(10)),
    ]);
    expect(service.getFavSize()).toBe(2);

    for (const sport of ['S', 'T']) {
      await service.updateResultsSort(ResultsSort.FAV);
      service.updateSelectedSport(sport);
      await settled();
      expect(service.isFavorites()).toBe(false);
    }
  });
});
