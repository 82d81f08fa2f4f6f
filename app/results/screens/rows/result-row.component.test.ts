import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import type { LiveMatchRecord } from '../../../platform/live/live-message';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import type { LiveStatistics } from '../../../platform/live/live-records';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import { ResultMatch, resultStatus } from '../../../platform/results/result-match';
import { OperatorMessages, providePlatform } from '../../../platform/platform.fixture';
import { ResultRowComponent } from './result-row.component';

const kickOffTime = new Date(2026, 9, 17, 20, 5).getTime();
const football: ResultMatch = {
  id: 1,
  matchCode: 11,
  sport: 'S',
  home: 'Zvezda',
  away: 'Partizan',
  kickOffTime,
  leagueId: 5,
  leagueName: 'Superliga',
  leagueShort: '  ',
  leagueToken: '',
  leagueGroupToken: '1#Srbija#0#',
  live: true,
  resultsType: '',
  status: 1,
};

function showRow(changes: Partial<ResultMatch>, viewType = 'DESKTOP') {
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      provideRouter([]),
      {
        provide: ViewTypeService,
        useValue: {
          isViewTypeMobile: () => viewType === 'MOBILE',
          isViewTypeDesktop: () => viewType === 'DESKTOP',
        },
      },
    ],
  });
  const fixture = TestBed.createComponent(ResultRowComponent);
  const row = fixture.nativeElement as HTMLElement;
  fixture.componentRef.setInput('match', { ...football, ...changes });
  const texts = async (selector: string) => {
    await fixture.whenStable();
    return [...row.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
  };
  return {
    row,
    /** Time, scores from left to right, status. */
    shown: async () =>
      [
        await texts('time, .when > span:not(.league), .phase'),
        await texts('tq-result-score:not(.display-none) .animated'),
        await texts('.result-status'),
      ].flat(),
  };
}

const result = {
  homeStat: { FIRST_HALF: 1, FULLTIME: 2 },
  awayStat: { FIRST_HALF: 0, FULLTIME: 3 },
};

it.each<{ match: Partial<ResultMatch>; viewType?: string; shown: string[] }>([
  {
    match: { status: resultStatus.finished, matchResult: result },
    shown: ['20:05', '1', '0', '2', '3', 'match.status.END'],
  },
  {
    match: { status: resultStatus.finished, matchResult: result },
    viewType: 'MOBILE',
    shown: ['match_live_status.END', '1', '0', '2', '3'],
  },
  { match: { status: resultStatus.notStarted }, shown: ['20:05 • 17.10'] },
  {
    match: { status: resultStatus.notStarted, resultsType: 'OFFICIAL', matchResult: result },
    shown: ['20:05 • 17.10'],
  },
  {
    match: { status: resultStatus.postponed, matchResult: result },
    shown: ['20:05 • 17.10', 'results.status.POSTPONED'],
  },
  {
    match: { status: resultStatus.interrupted },
    viewType: 'MOBILE',
    shown: ['20:05 • 17.10', 'results.status.INTERRUPTED'],
  },
])('$viewType shows $shown', async ({ match, viewType, shown }) => {
  expect(await showRow(match, viewType).shown()).toEqual(shown);
});

describe('a running match', () => {
  function playMatch(changes: Partial<ResultMatch> = {}) {
    const row = showRow({ status: resultStatus.notStarted, ...changes });
    const feed = TestBed.inject(LiveMessageProcessorService);
    const send = (change: Partial<LiveMatchRecord>) =>
      feed.apply({ version: 1, matches: [{ matchCode: 11, ...change }] });
    const score = (phase: string, home: LiveStatistics, away: LiveStatistics) =>
      send({
        results: { phase, currentMinute: 67, resultsType: 'LIVE', homeStat: home, awayStat: away },
      });
    const begin = () =>
      send({ header: { id: 1, matchCode: 11, texts: {} } as LiveMatchRecord['header'] });
    const update = (homeStat: LiveStatistics, awayStat: LiveStatistics) =>
      TestBed.inject(OperatorMessages).send('result', { matchId: 1, homeStat, awayStat });
    return { ...row, begin, score, update, end: () => send({ gone: true }) };
  }

  it('begins, runs and ends in its row, which keeps the last score', async () => {
    const { begin, score, end, shown, row } = playMatch();
    expect(await shown()).toEqual(['20:05 • 17.10']);

    begin();
    score('SECOND_HALF', { CURRENT_SCORE: 2, FIRST_HALF: 1 }, { CURRENT_SCORE: 0, FIRST_HALF: 0 });
    expect(await shown()).toEqual(["67'", '1', '0', '2', '0', 'live.status.MATCH_IN_PROGRESS']);
    expect(row.querySelector('a')?.getAttribute('href')).toContain('11');

    score('SECOND_HALF', { CURRENT_SCORE: 2, FIRST_HALF: 1 }, { CURRENT_SCORE: 1, FIRST_HALF: 0 });
    end();
    expect(await shown()).toEqual(['20:05 • 17.10', '1', '0', '2', '1']);
    expect(row.querySelector('a')?.hasAttribute('href')).toBe(false);
  });

  it('takes from an update only what it does not know yet', async () => {
    const { begin, score, end, update, shown } = playMatch();
    begin();
    score('SECOND_HALF', { CURRENT_SCORE: 2, FIRST_HALF: -2 }, { CURRENT_SCORE: 0 });
    await shown();
    update({ CURRENT_SCORE: 5, FIRST_HALF: 1 }, { CURRENT_SCORE: -2, FIRST_HALF: 0 });
    expect((await shown()).slice(1, 5)).toEqual(['1', '0', '2', '0']);

    update({ FULLTIME: 3, FIRST_HALF: -2 }, { FULLTIME: 0, FIRST_HALF: -1 });
    end();
    expect((await shown()).slice(1)).toEqual(['1', '0', '3', '0']);
  });
});

it('one tap on the star of a favourite removes it from results and live section', async () => {
  const { row, shown } = showRow({});
  const favorites = TestBed.inject(FavoriteService);
  favorites.addOrRemoveLiveMatchFavorite('2026-10-17', '1');
  await shown();
  const star = row.querySelector<HTMLElement>('.star')!;
  expect(star.getAttribute('aria-pressed')).toBe('true');

  star.click();
  await shown();
  expect(star.getAttribute('aria-pressed')).toBe('false');
  star.click();
  await shown();
  expect(favorites.matchFavoriteMap.get('2026-10-17')).toEqual(new Set(['1']));
});
