import type { LiveResults } from '../../../platform/live/live-records';
import { playedMatch } from '../ticket.fixture';
import { liveScore, playerStatistics, ticketScore } from './match-score';

const plain = (score: string) => score.replaceAll('\u00a0', '');
const currentScore = { h: 2, a: 1 };
const halfTime = { h: 1, a: 0 };
const fullTime = { h: 3, a: 1 };

describe('the result of a match on a ticket', () => {
  it.each([
    { name: 'not begun', match: {}, results: { currentScore }, score: '' },
    { name: 'over', match: { status: 2 }, results: { fullTime, halfTime }, score: '3:1 (1:0)' },
    {
      name: 'over, while its state still says live',
      match: { status: 2 },
      results: { status: 'LIVE', phase: 'FIRST_HALF', fullTime, currentScore },
      score: '3:1 2:1',
    },
    {
      name: 'in the first half',
      match: { status: 1 },
      results: { phase: 'PAUSE', currentScore, halfTime },
      score: '2:1',
    },
    {
      name: 'in the second half',
      match: { status: 7 },
      results: { phase: 'SECOND_HALF', currentScore, halfTime },
      score: '2:1 (1:0)',
    },
    {
      name: 'in a phase of which football knows nothing',
      match: { status: 1 },
      results: { phase: 'OVER', currentScore },
      score: '',
    },
    {
      name: 'of another sport',
      match: { status: 1, sport: 'B' },
      results: { currentScore, halfTime },
      score: '2:1',
    },
    {
      name: 'with thousandths',
      match: { status: 2, sport: 'SEL' },
      results: { fullTime: { h: 12, a: 12 }, halfTime, decPartScore: { h: 5, a: 500 } },
      score: '12.005:12.5',
    },
    {
      name: 'with thousandths, of which one side has none',
      match: { status: 2, sport: 'SEL' },
      results: { fullTime: { h: 0, a: 12 } },
      score: ':12',
    },
  ])('is "$score" $name', ({ match, results, score }) => {
    expect(plain(ticketScore(playedMatch(match, results)))).toBe(score);
  });

  it.each([
    { sport: 'T', phase: 'SECOND_PERIOD', score: '1:0 (2:4)' },
    { sport: 'S', phase: 'FIRST_HALF', score: '1:0' },
    { sport: 'S', phase: 'EXTRATIME', score: '1:0 (0:0)' },
    { sport: 'S', phase: 'PENALTIES', score: '' },
    { sport: 'B', phase: 'SECOND_PERIOD', score: '1:0' },
    { sport: 'B', phase: 'FIRST_PERIOD', goals: -1, score: ':0' },
  ])('is "$score" live in $sport during $phase', ({ sport, phase, goals = 1, score }) => {
    const results = {
      phase,
      resultsType: 'LIVE',
      homeStat: { CURRENT_SCORE: goals, CURRENT_PERIOD_SCORE: 2, FIRST_HALF: 0 },
      awayStat: { CURRENT_SCORE: 0, CURRENT_PERIOD_SCORE: 4, FIRST_HALF: 0 },
    } as LiveResults;
    expect(plain(liveScore(sport, results))).toBe(score);
  });

  it('leaves out values of 0 and less', () => {
    const statistics = { playerPoints: 0, playerRebounds: -2, playerAssists: 7 };
    expect(playerStatistics({ status: 'FINISHED', ...statistics })).toBe('AST : 7,');
  });
});
