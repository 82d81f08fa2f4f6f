/*
 * Checks the amounts calculated for a slip before it is placed and for a ticket once its matches
 * have results. Slips are built as a player would build them, by tapping picks, switching to
 * system play and moving matches, and then go through calculateSlip. The last suite takes the
 * groups from ticketGroups, gives their picks results and passes them to settleTicket. Expected
 * amounts are written out, except in the test with too many combinations to list, which uses a
 * closed formula.
 */
import type { WinningResults } from '../offer/offer-records.ts';
import type { SlipState } from './bet-slip.ts';
import {
  calculateSlip,
  completed,
  couldHaveBonus,
  countMatchesForBonus,
  ticketGroups,
} from './slip-figures.ts';
import { logic, rules, slipOf, tap, tipOf } from './slip.fixture.ts';
import { updateOdd } from './slip-odds.ts';
import { emptySlip, moveMatch, toggleSystem } from './slip-picks.ts';
import { withPayin } from './stake.ts';
import { PickResult, settleTicket } from './ticket-arithmetic.ts';

/** The slip in system play, with all matches in system "1" and these hits. */
function systemOf(slip: SlipState, ...hits: number[]): SlipState {
  const systemPlay = toggleSystem(slip, true, logic);
  // This replaces the hits of all groups. Called without hits, it leaves system "1" with an empty
  // list, which yields no combinations.
  return { ...systemPlay, hits: { 1: hits } };
}

const numbers = (count: number) => Array.from({ length: count }, (_, place) => place + 1);

describe('figures of a slip', () => {
  // With 1.6 fixed and hits 2 and 3 on the other four, there are 6 + 4 = 10 combinations at a
  // stake of 50 each. The lowest odd is 1.6 x 1.5 x 1.8 = 4.32, which pays 216. If all matches
  // win, the odds of the ten combinations add up to 81.92, which pays 4096.
  const banker = slipOf(500, [1.6], [1.5], [1.8], [2], [2.5]);

  // Rounding must wait until the end. A stake of 100 over 3 combinations pays 200 at odds of 2,
  // but shares rounded to 33.33 would pay only 199.98. In the row with the cleared field, the last
  // stake of 50 still counts, not the first one of 20, so the win is 100.
  it.each([
    {
      name: 'combination with bonus',
      slip: slipOf(200, [1.5], [2.1], [1.85]),
      figures: { noOfCombinations: 1, minOdd: 5.83, maxOdd: 5.83, bonusPercent: 5 },
      wins: { bonusValue: 58.28, minWin: 1223.78, maxWin: 1223.78 },
    },
    {
      name: 'system 2/3',
      slip: systemOf(slipOf(300, [1.85], [2.1], [3.4]), 2),
      figures: { noOfCombinations: 3, minOdd: 3.89, maxOdd: 7.14, bonusPercent: 0 },
      wins: { minWin: 388.5, maxWin: 1731.5 },
    },
    {
      name: 'fixed match beside a system with two hits',
      slip: moveMatch(systemOf(banker, 2, 3), 'fix', 1, logic),
      figures: { noOfCombinations: 10, minOdd: 4.32, maxOdd: 14.4 },
      wins: { minWin: 216, maxWin: 4096 },
    },
    {
      name: 'two markets of one match',
      slip: slipOf(100, [1.8, 1.95], [2.2]),
      figures: { noOfCombinations: 2, minOdd: 3.96, maxOdd: 4.29 },
      wins: { minWin: 198, maxWin: 412.5 },
    },
    {
      name: 'taxed win',
      slip: slipOf(100, ...numbers(8).map(() => [2.5])),
      figures: { noOfCombinations: 1, maxOdd: 1525.88, bonusPercent: 15, bonusValue: 22888.18 },
      wins: { gross: 175476.07, tax: 15095.21, minWin: 160380.86, maxWin: 160380.86 },
    },
    {
      name: 'single match, a half rounded up',
      slip: slipOf(0.5, [1.01]),
      figures: { noOfCombinations: 1, minOdd: 1.01, maxOdd: 1.01 },
      wins: { minWin: 0.51, maxWin: 0.51 },
    },
    {
      name: 'stake that does not divide',
      slip: systemOf(slipOf(100, [2], [2], [2]), 1),
      figures: { noOfCombinations: 3, minOdd: 2, maxOdd: 2 },
      wins: { minWin: 66.67, maxWin: 200 },
    },
    {
      name: 'cleared stake field',
      slip: withPayin(withPayin(slipOf(20, [2]), 50), null),
      figures: { noOfCombinations: 1 },
      wins: { maxWin: 100 },
    },
  ])('$name', ({ slip, figures, wins }) => {
    expect(calculateSlip(slip, rules)).toMatchObject({ ...figures, ...wins });
  });

  // The stake is split over the picks, and the maximum adds up only picks that the same result can
  // win. For "1" and "X2" that is the better of 50 x 1.8 = 90 and 50 x 2.13 = 106.5, not their
  // sum. With three picks, a draw wins both 3.5 and 1.2, so 4.7 x 33.33 gives 156.67. Where the
  // picks might exclude each other but this is not known, the sum stays and mayPayLess is set.
  it.each([
    {
      name: 'picks that exclude each other',
      picks: [
        [1.8, { wins: '1' }],
        [2.13, { wins: 'X2' }],
      ],
      wins: { minWin: 90, maxWin: 106.5, mayPayLess: false },
    },
    {
      name: 'a pick that others exclude, but not each other',
      picks: [
        [3.5, { wins: 'X' }],
        [1.2, { wins: '1X' }],
        [2.6, { mayWin: '2' }],
      ],
      wins: { minWin: 40, maxWin: 156.67, mayPayLess: false },
    },
    {
      name: 'a pick that depends on more than the result',
      picks: [
        [1.8, { wins: '1' }],
        [1.9, { mayWin: '1X2' }],
      ],
      wins: { maxWin: 185, mayPayLess: false },
    },
    {
      name: 'two such picks, which may exclude each other',
      picks: [
        [1.8, { mayWin: '1' }],
        [1.9, { mayWin: '1X2' }],
      ],
      wins: { maxWin: 185, mayPayLess: true },
    },
    {
      name: 'a pick of which nothing is known',
      picks: [
        [1.8, { wins: '1' }],
        [1.9, {}],
      ],
      wins: { maxWin: 185, mayPayLess: true },
    },
  ] satisfies { name: string; picks: [number, WinningResults][]; wins: object }[])(
    'promise no more than one result can pay: $name',
    ({ picks, wins }) => {
      // Each pick gets a pick code from another ten (10, 20, 30), so the picks stand for different
      // markets of match 1.
      const slip = picks.reduce(
        (before, [odd, results], market) =>
          tap(before, 1, { ...tipOf(10 * (market + 1), odd), ...results }),
        emptySlip(100),
      );
      expect(calculateSlip(slip, rules)).toMatchObject(wins);
    },
  );

  it.each([
    { name: 'no pick', slip: emptySlip(20) },
    {
      name: 'a closed odd',
      slip: updateOdd(slipOf(20, [2], [3]), { matchCode: 1, pickCode: 11, odd: 0 }, true),
    },
    { name: 'a system without hits', slip: systemOf(slipOf(20, [2], [3])) },
    {
      name: 'a match in no system yet',
      slip: moveMatch(systemOf(slipOf(20, [2], [3], [4]), 1), 'tmpPool', 1, logic),
    },
  ])('cannot be calculated with $name', ({ slip }) => {
    // The odds are NaN rather than 0 when there is no combination. The matcher treats NaN as equal
    // to itself, so this comparison works.
    const nothing = { noOfCombinations: 0, minOdd: NaN, maxOdd: NaN, minWin: 0, maxWin: 0 };
    expect(calculateSlip(slip, rules)).toMatchObject(nothing);
    const { noOfCombinations } = calculateSlip(completed(slip), rules);
    // The completed slip reopens closed odds and gives a system without hits, or the pool, one
    // hit. So it has combinations whenever it has a match, and only the empty slip still has none.
    expect(noOfCombinations > 0, 'the lines keep their room').toBe(slip.matches.length > 0);
  });

  // Two matches at odds of 2 show the formula on a small scale: the three combinations pay 2 + 2 +
  // 4 = 8, which is 3 x 3 - 1. Here the same product runs over 30 matches with odds of 1000, and
  // the stake is divided by the number of combinations.
  it('stays exact and quick when there are too many combinations to list them', () => {
    const slip = systemOf(slipOf(100, ...numbers(30).map(() => [1000])), ...numbers(30));
    const { noOfCombinations, minOdd, maxOdd, maxWin } = calculateSlip(slip, {
      ...rules,
      taxPercent: 0,
    });

    // With all hits allowed, each match is either left out or won. One of these combinations leaves out
    // all matches and does not count.
    const win = (100n * (1001n ** 30n - 1n)) / (2n ** 30n - 1n);
    expect(noOfCombinations).toBe(2 ** 30 - 1);
    expect(minOdd).toBe(1000);
    // The odd is 1000 to the power of 30, or 1e90. Only a ratio can be compared to 12 decimals at
    // that size, because a plain difference would exceed any such tolerance.
    expect(maxOdd / 1e90).toBeCloseTo(1, 12);
    expect(maxWin / Number(win)).toBeCloseTo(1, 12);
  });

  it('counts a match and the bet on its player as one match for the bonus', () => {
    const slip = slipOf(200, [1.5], [2.1], [1.85]);
    // Codes 1, 2 and 3 become main matches 1, 2 and 2, so the third match counts as a bet within
    // the second. Two matches are left, and the 5 percent that three separate matches earn is
    // lost.
    const matches = slip.matches.map((match) => ({
      ...match,
      mainMatchCode: Math.min(match.code, 2),
    }));

    expect(calculateSlip({ ...slip, matches }, rules).bonusPercent).toBe(0);
    expect(countMatchesForBonus({ ...slip, matches })).toBe(2);
  });

  it('offers the next bonus only while it can raise the win', () => {
    const figures = calculateSlip(slipOf(200, [1.5], [2.1], [1.85]), rules);

    // In turn: 10 percent is in the table and within reach, 12 percent is not in the table, 15
    // percent needs more than the 7 matches allowed, and a gross win already at the limit cannot
    // grow.
    expect(couldHaveBonus(10, figures, rules)).toBe(true);
    expect(couldHaveBonus(12, figures, rules)).toBe(false);
    expect(couldHaveBonus(15, figures, { ...rules, maxMatches: 7 })).toBe(false);
    expect(couldHaveBonus(10, figures, { ...rules, maxWin: figures.gross })).toBe(false);
  });
});

describe('settled ticket', () => {
  const { won, lost, cancelled, open } = PickResult;

  // The cancelled match leaves 200 x 1.5 x 2.1 = 630, and the two matches that remain earn no
  // bonus. In the system, only the combination without the lost match survives: 100 x 1.85 x 3.4 =
  // 629, with the open match counted as won.
  it.each([
    {
      name: 'a cancelled match counts as 1 and not for the bonus',
      slip: slipOf(200, [1.5], [2.1], [1.85]),
      results: [won, won, cancelled],
      win: { bonusPercent: 0, maxWin: 630 },
    },
    {
      name: 'a system lives on after a lost match',
      slip: systemOf(slipOf(300, [1.85], [2.1], [3.4]), 2),
      results: [won, lost, open],
      win: { maxWin: 629 },
    },
    {
      name: 'a combination does not',
      slip: slipOf(200, [1.5], [2.1], [1.85]),
      results: [open, lost, open],
      win: { bonusValue: 0, maxWin: 0 },
    },
    {
      name: 'a cancelled ticket pays the whole stake back',
      slip: slipOf(300_000, [1.5], [2.1]),
      results: [cancelled, cancelled],
      win: { tax: 0, maxWin: 300_000 },
    },
  ])('$name', ({ slip, results, win }) => {
    // Results are assigned by place within a group. This matches the order on the slip only
    // because each slip here has a single group.
    const groups = ticketGroups(slip).map((group) => ({
      ...group,
      matches: group.matches.map(({ picks }, place) => ({
        picks: picks.map((pick) => ({ ...pick, result: results[place] })),
      })),
    }));
    expect(settleTicket(groups, slip.lastPayin, rules)).toMatchObject(win);
  });
});
