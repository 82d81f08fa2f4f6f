import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { toLocalDay } from '../../platform/base/local-time';
import { FavoriteService } from '../../platform/offer/favorite.service';
import type { PackedResults } from '../../platform/results/packed-results';
import { providePlatform } from '../../platform/testing';
import { daysAgo, toDayText } from './result-days';
import { ResultSearchesService } from './result-searches.service';
import { ResultsHelperService, ResultsSort } from './results-helper.service';

const today = toDayText(daysAgo(0));
const yesterday = toDayText(daysAgo(1));
const dayBefore = toDayText(daysAgo(2));

/** A day whose matches are named by their home side: `{ S: 'Zvezda Partizan' }`. */
function dayOf(homes: Record<string, string>, isLive = false): PackedResults {
  const sports = Object.keys(homes);
  const texts = { leagueName: '', leagueShort: '', leagueToken: '', leagueGroupToken: '' };
  return {
    leagues: sports.map((sport, index) => ({ sport, leagueId: index, ...texts })),
    matches: sports.flatMap((sport, league) =>
      homes[sport].split(' ').map((home, place) => ({
        ...{ id: place, matchCode: league * 100 + place, kickOffTime: place, home, away: 'Gosti' },
        ...{ league, live: isLive, resultsType: '' as const, status: isLive ? 6 : 1 },
      })),
    ),
  };
}

function open() {
  const ready = new BehaviorSubject(true);
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      {
        provide: LiveMessageProcessorService,
        useValue: {
          getInitEndMessageProceededObservable: () => ready,
          getLiveResults: () => undefined,
        },
      },
    ],
  });
  const service = TestBed.inject(ResultsHelperService);
  const operator = TestBed.inject(HttpTestingController);
  let shown: Record<string, string> | undefined;
  service.getResultsMapObs().subscribe((map) => {
    shown =
      map &&
      Object.fromEntries(
        [...map].map(([sport, matches]) => [sport, matches.map(({ home }) => home).join(' ')]),
      );
  });
  const request = (day: string): TestRequest =>
    operator.expectOne(({ url }) => url.endsWith(`/results/${day}`));
  return { service, request, shown: () => shown };
}

describe('the results', () => {
  it('belong to the day that was chosen last, whichever reply comes first', () => {
    const { service, request, shown } = open();
    service.init();
    const slow = request(today);
    service.updateSelectedDate(yesterday);

    request(yesterday).flush(dayOf({ S: 'Zvezda' }));

    expect(slow.cancelled).toBe(true);
    expect(shown()).toEqual({ S: 'Zvezda' });
    expect(service.getSelectedSportAsValue()).toBe('S');
  });

  it('stay with their date when another day fails, which can be tried again', () => {
    const { service, request, shown } = open();
    service.init();
    request(today).flush(dayOf({ S: 'Zvezda' }));
    service.updateSelectedDate(yesterday);
    request(yesterday).error(new ProgressEvent('error'));

    expect(shown()).toEqual({ S: 'Zvezda' });
    expect(service.getSelectedDateAsValue()).toBe(today);
    expect(service.getFailedDate()).toBe(yesterday);

    service.tryAgain();
    request(yesterday).flush(dayOf({ S: 'Partizan' }));
    expect(shown()).toEqual({ S: 'Partizan' });
    expect(service.getSelectedDateAsValue()).toBe(yesterday);
    expect(service.getFailedDate()).toBeUndefined();
  });

  it('contain only what a search finds, also those of a day chosen during the search', () => {
    const { service, request, shown } = open();
    const searches = TestBed.inject(ResultSearchesService);
    service.init();
    request(today).flush(dayOf({ S: 'Zvezda Partizan', T: 'Đoković' }));

    searches.search('results', 'zve');
    expect(shown()).toEqual({ S: 'Zvezda' });
    service.updateSelectedDate(yesterday);
    request(yesterday).flush(dayOf({ S: 'Partizan', B: 'Zvezda' }));
    expect(shown()).toEqual({ B: 'Zvezda' });

    searches.search('results', 'zv');
    expect(shown()).toEqual({ S: 'Partizan', B: 'Zvezda' });
    searches.search('results', 'zve');
    expect(shown(), 'the same text once more').toEqual({ B: 'Zvezda' });
  });

  it('show the live matches of this moment, and a sport of the day after them', () => {
    const { service, request, shown } = open();
    service.init();
    request(today).flush(dayOf({ S: 'Zvezda' }, true));
    service.updateSelectedDate(dayBefore);
    request(dayBefore).flush(dayOf({ S: 'Partizan' }));

    service.updateResultsSort(ResultsSort.LIVE);
    expect(shown()).toEqual({ S: 'Zvezda' });
    request(today).flush(dayOf({ S: 'Zvezda' }));
    expect(shown(), 'the match has ended').toEqual({});
    expect(service.getSelectedSportAsValue()).toBeUndefined();

    service.updateResultsSort(ResultsSort.ALL);
    expect(shown()).toEqual({ S: 'Partizan' });
    expect(service.getSelectedSportAsValue()).toBe('S');
  });

  it('are not called empty before the first answer', () => {
    const { service, request, shown } = open();
    service.updateResultsSort(ResultsSort.LIVE);
    service.init();
    expect(shown()).toBeUndefined();
    request(today).flush(dayOf({ S: 'Zvezda' }));
    expect(shown()).toEqual({});
  });

  it('have favourites of today and of ten days before', () => {
    const { service } = open();
    const favorites = TestBed.inject(FavoriteService);
    for (const days of [11, 10, 0]) {
      favorites.addOrRemoveMatchFavorite(toLocalDay(daysAgo(days)), String(days));
    }

    expect(service.getFavDays().map(({ index, visible }) => ({ index, visible }))).toEqual([
      { index: 0, visible: true },
      { index: 10, visible: false },
    ]);
    expect(service.getFavSize()).toBe(2);
  });
});
