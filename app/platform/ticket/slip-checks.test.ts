/*
 * Checks which fault findFault reports and whether a gift still fits while odds are closed. The
 * first suite derives its faulty slips from one slip of two matches that passes with the shared
 * rules and gift, so a reported fault comes from the change that its row makes. The second suite
 * puts one odd through open, closed and offline forms and expects the same answer for all of them.
 */
import type { OfferedMatch } from './bet-slip.ts';
import { findFault, fitsGift } from './slip-checks.ts';
import { rules, slipOf } from './slip.fixture.ts';
import { updateOdd, withoutFeeds } from './slip-odds.ts';

describe('findFault', () => {
  const slip = slipOf(100, [2, 3], [2.5]);
  // The slip meets this gift exactly, with two matches and a lowest odd of 2. Raising either
  // limit, to 3 matches or to 2.01, must therefore make it fail.
  const gift = { amount: 100, minNumOfMatches: 2, minOddsPerTip: 2 };
  const withOdd = (odd: number) => updateOdd(slip, { matchCode: 2, pickCode: 11, odd }, false);
  const demanding = (conditions: number | string) => ({
    ...slip,
    matches: slip.matches.map((match) => ({ ...match, conditions })),
  });
  /** The second match has the teams of the first one, and its own code. */
  const sameMatch = (change: Partial<OfferedMatch>) => {
    const [first, second] = slip.matches;
    const { home, away } = first;
    return { ...slip, matches: [first, { ...second, home, away, ...change }] };
  };
  /** Each of the two matches is a player, a bonus tip or a match itself, for which some back ends send null. */
  const playedIn = (...codes: (number | null | undefined)[]) => ({
    ...slip,
    matches: slip.matches.map((match, place) => ({
      ...match,
      mainMatchCode: codes[place] as number | undefined,
    })),
  });

  // Two picks on the first match and one on the second make 2 x 1 = 2 combinations, so a limit of
  // 1 is already exceeded.
  it.each([
    { fault: undefined, slip },
    { fault: 'stake-too-low', slip: { ...slip, payin: null } },
    { fault: 'stake-too-high', slip, its: { maxPayin: 99.99 } },
    { fault: 'too-many-matches', slip, its: { maxMatches: 1 } },
    { fault: 'too-many-combinations', slip, its: { maxCombinations: 1 } },
    { fault: 'match-needs-more-matches', slip: demanding('3') },
    { fault: undefined, slip: demanding(2) },
    { fault: undefined, slip: demanding('') },
    { fault: 'closed-odd', slip: withOdd(0) },
    { fault: 'match-twice', slip: sameMatch({}) },
    { fault: undefined, slip: sameMatch({ kickOffTime: 1 }) },
    { fault: 'match-twice', slip: playedIn(undefined, 1) },
    { fault: 'match-twice', slip: playedIn(9, 9) },
    { fault: undefined, slip: playedIn(8, 9) },
    { fault: undefined, slip: playedIn(null, null) },
    { fault: 'changed-odd', slip: withOdd(2.4) },
    { fault: 'no-combination', slip: slipOf(100) },
    { fault: 'gift-does-not-fit', slip, its: {}, gift: { ...gift, minNumOfMatches: 3 } },
    { fault: 'gift-does-not-fit', slip, its: {}, gift: { ...gift, minOddsPerTip: 2.01 } },
  ])('finds $fault', ({ fault, slip: placed, its, gift: used = gift }) => {
    expect(findFault(placed, { ...rules, ...its }, used)?.fault).toBe(fault);
  });
});

describe('a gift for odds from 2.00', () => {
  const gift = { amount: 100, minNumOfMatches: 1, minOddsPerTip: 2 };

  it.each([
    { odd: 1.99, fits: false },
    { odd: 2, fits: true },
  ])('fits an odd of $odd as before ($fits) while that is closed', ({ odd, fits }) => {
    const open = slipOf(100, [odd]);
    const closed = updateOdd(open, { matchCode: 1, pickCode: 11, odd: 0 }, false);
    const offline = withoutFeeds(open, () => true);
    // Closing an odd twice must keep the odd remembered the first time. If 0 replaced it, the odd
    // of 2 would no longer fit; if it were dropped, fitsGift would fall back to Infinity and
    // accept 1.99.
    const closedOffline = withoutFeeds(closed, () => true);

    const slips = [open, closed, offline, closedOffline];
    expect(slips.map((slip) => fitsGift(slip, gift))).toEqual(slips.map(() => fits));
  });
});
