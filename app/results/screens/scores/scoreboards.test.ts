import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { LiveStatistics } from '../../../platform/live/live-records';
import type { ResultKind } from '../../../platform/live/sports';
import { ResultsMatchTopDecimalComponent } from './results-match-top-decimal.component';
import { ResultsMatchTopDefaultComponent } from './results-match-top-default.component';
import { ResultsMatchTopHalvesComponent } from './results-match-top-halves.component';
import { ResultsMatchTopPeriodsComponent } from './results-match-top-periods.component';
import { ResultsMatchTopSetsComponent } from './results-match-top-sets.component';
import { getScoreboard, getScoreCaptions } from './scoreboard-of-sport';
import type { ShownResult } from './shown-result';

const components: Record<ResultKind, Type<unknown>> = {
  sets: ResultsMatchTopSetsComponent,
  halves: ResultsMatchTopHalvesComponent,
  periods: ResultsMatchTopPeriodsComponent,
  decimal: ResultsMatchTopDecimalComponent,
  default: ResultsMatchTopDefaultComponent,
};

async function showScores(sport: string, isLive: boolean, results: ShownResult) {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const scoreboard = getScoreboard(sport);
  const fixture = TestBed.createComponent(components[scoreboard]);
  fixture.componentRef.setInput('results', results);
  if (scoreboard !== 'decimal') {
    fixture.componentRef.setInput('sport', sport);
    fixture.componentRef.setInput('isLive', isLive);
  }
  if (scoreboard === 'sets') fixture.componentRef.setInput('match', { home: 'Ana', away: 'Mia' });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const columns = [...element.querySelectorAll('tq-result-score:not(.display-none)')];
  const scores = columns.map((column) =>
    [...column.querySelectorAll('.animated')].map(({ textContent }) => textContent).join(':'),
  );
  return { element, scores };
}

const soccer: [LiveStatistics, LiveStatistics] = [
  { FIRST_HALF: 1, FULLTIME: 3, CURRENT_SCORE: 2 },
  { FIRST_HALF: 0, FULLTIME: 1, CURRENT_SCORE: 0 },
];
const tennis: [LiveStatistics, LiveStatistics] = [
  { CURRENT_SCORE: 1, GAME_SCORE: 50, CURRENT_PERIOD_SCORE: 4, TWELFTH_PERIOD: 60, FULLTIME: 2 },
  { CURRENT_SCORE: 0, GAME_SCORE: 40, CURRENT_PERIOD_SCORE: 5, TWELFTH_PERIOD: 7, FULLTIME: 1 },
];

it.each<{
  sport: string;
  phase?: string;
  isLive?: boolean;
  of: [LiveStatistics, LiveStatistics];
  scores: string[];
}>([
  { sport: 'S', of: soccer, scores: ['1:0', '3:1'] },
  { sport: 'S', isLive: true, of: soccer, scores: ['1:0', '2:0'] },
  { sport: 'S', isLive: true, phase: 'FIRST_HALF', of: soccer, scores: ['2:0'] },
  { sport: 'S', isLive: true, phase: 'PAUSE', of: soccer, scores: ['1:0', '2:0'] },
  { sport: 'S', of: [{ FIRST_HALF: -1, FULLTIME: 0 }, { FULLTIME: 0 }], scores: ['-:', '0:0'] },
  { sport: 'ES', of: soccer, scores: ['3:1'] },
  { sport: 'B', of: soccer, scores: ['1:0', '3:1'] },
  { sport: 'B', isLive: true, of: soccer, scores: ['2:0'] },
  { sport: 'H', of: soccer, scores: ['3:1'] },
  { sport: 'H', of: [{ FULLTIME: -2 }, { FULLTIME: -2 }], scores: [] },
  { sport: 'HB', isLive: true, of: soccer, scores: ['1:0', '2:0'] },
  { sport: 'T', of: tennis, scores: ['2:1'] },
  { sport: 'T', isLive: true, of: tennis, scores: ['1:0', 'Ad:40', '4:5'] },
  { sport: 'SN', isLive: true, phase: 'FRAME12', of: tennis, scores: ['1:0', 'Ad:40', '60:7'] },
  { sport: 'SN', isLive: true, phase: 'FRAME36', of: tennis, scores: ['1:0', 'Ad:40'] },
  { sport: 'SN', isLive: true, phase: 'PAUSE', of: tennis, scores: ['1:0', 'Ad:40'] },
  {
    sport: 'SEL',
    of: [
      { FULLTIME: 12, DEC_FT: 7 },
      { FULLTIME: 12, DEC_FT: 700 },
    ],
    scores: ['12.007:12.7'],
  },
  {
    sport: 'SEL',
    of: [
      { FULLTIME: 12, DEC_FT: 0 },
      { FULLTIME: 0, DEC_FT: 5 },
    ],
    scores: ['12:'],
  },
  { sport: 'SEL', of: [{ FULLTIME: 12, DEC_FT: 71234 }, { FULLTIME: -1 }], scores: ['12.234:-'] },
])('$sport live=$isLive $phase shows $scores', async ({ sport, phase, isLive, of, scores }) => {
  const [homeStat, awayStat] = of;
  const shown = await showScores(sport, !!isLive, { homeStat, awayStat, phase });
  expect(shown.scores).toEqual(scores);
});

it('tells who serves and what the scores are, to screen readers too', async () => {
  const [homeStat, awayStat] = tennis;
  const { element } = await showScores('T', true, { homeStat, awayStat, servingPlayer: 'AWAY' });
  const marks = [...element.querySelectorAll('.serve i')];
  expect(marks.map(({ classList }) => classList.contains('live-serve'))).toEqual([false, true]);
  expect(element.querySelector('.serve')!.ariaLabel).toBe('live.serves Mia');
  const names = [...element.querySelectorAll('.visually-hidden')].map((one) => one.textContent);
  expect(names).toEqual(['results.score', 'live.points', 'live.current_set']);
});

it.each([
  { sports: ['S', 'B', 'ES', 'HB'], captions: ['HT', 'FT'] },
  { sports: ['SEL'], captions: ['FT'] },
  { sports: ['T', 'SN', 'H', 'FB'], captions: [] },
])('the columns of $sports are named $captions', ({ sports, captions }) => {
  for (const sport of sports) expect(getScoreCaptions(sport)).toEqual(captions);
});
