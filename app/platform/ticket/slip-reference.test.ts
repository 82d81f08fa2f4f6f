/*
 * Plays random actions on one slip that goes on from round to round, and checks calculateSlip and
 * settleTicket against figures from an explicit list of bets. randomTap changes the slip,
 * shownGroups turns it into groups, listBets expands them, and listedFigures derives the odds and
 * wins. The same groups then get random results for the second comparison. All draws come from one
 * sequence, so an added or moved call of the dice changes every slip after it.
 */
import { readSystems } from './bet-slip.ts';
import type { SlipState } from './bet-slip.ts';
import { calculateSlip } from './slip-figures.ts';
import { logic, rules, tap, tipOf } from './slip.fixture.ts';
import { emptySlip, isHitSelected, moveMatch, toggleHit, toggleSystem } from './slip-picks.ts';
import { PickResult, settleTicket } from './ticket-arithmetic.ts';
import type { TicketGroup, TicketMatch, TicketPick } from './ticket-arithmetic.ts';
import type { TicketRules } from './ticket-rules.ts';

/** Compares ten thousand random slips with a simple calculation that lists every single bet. */

type Dice = (sides: number) => number;

/** Gives the same numbers in every run, so that a failure can be repeated. */
function diceOf(seed: number): Dice {
  let state = seed;
  return (sides) => {
    // Math.imul keeps the low 32 bits of the product, and the shift by 0 makes the sum an unsigned
    // number below 2 ** 32.
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    // The quotient is below 1, so dice(20) gives 0 to 19. Dividing uses the high bits; the low
    // bits of such a generator repeat after a few steps.
    return Math.floor((state / 2 ** 32) * sides);
  };
}

function randomOdd(dice: Dice): number {
  const kind = dice(20);
  if (kind === 0) return 99_999.99;
  // Apart from the very high odd and the frequent 2, odds go from 1.01 to 11.
  return kind < 5 ? 2 : (101 + dice(1000)) / 100;
}

function randomTap(slip: SlipState, dice: Dice): SlipState {
  const matchCode = 1 + dice(6);
  // Numbers from 9 up, 11 of 20, tap an odd, so the slip fills faster than it is emptied. Moves
  // and hits may name a match or system that is not on the slip, and tidySlip has to cope with
  // that.
  const action = dice(20);
  if (action === 0 && dice(4) === 0) return emptySlip((1 + dice(100_000)) / 100);
  if (action < 3) return toggleSystem(slip, dice(2) === 1, logic);
  if (action < 6) return moveMatch(slip, ['fix', 1, 2, 3][dice(4)], matchCode, logic);
  if (action < 9) return toggleHit(slip, String(1 + dice(3)), 1 + dice(4));
  // Pick 11 comes up three times in five, so that taps often meet a pick that is already there and
  // remove it.
  const pickCode = [11, 11, 11, 12, 21][dice(5)];
  const results = [{ wins: '1' }, { wins: 'X2' }, { mayWin: 'X' }, {}][dice(4)];
  const tip = { ...tipOf(pickCode, randomOdd(dice), dice(20) === 0), ...results };
  return tap(slip, matchCode, tip);
}

/** The groups as the screens show them. */
function shownGroups(slip: SlipState): TicketGroup[] {
  return [...readSystems(slip).values()].map(({ id, getMatchesAsArray }) => {
    const matches = getMatchesAsArray().map((match) => ({ picks: match.getTipTypesAsArray() }));
    const sizes = matches.map((_, place) => place + 1);
    // Fixed matches must all win, so their only size is the full one.
    const hits = sizes.filter((size) =>
      id === 'fix' ? size === matches.length : isHitSelected(slip, id, size),
    );
    return { hits, matches };
  });
}

function withResults(groups: TicketGroup[], dice: Dice): TicketGroup[] {
  const results = [0, 1, 1, 1, 2, -1] as const;
  const settle = ({ picks }: TicketMatch) => ({
    picks: picks.map((pick) => ({ ...pick, result: results[dice(results.length)] })),
  });
  return groups.map(({ hits, matches }) => ({ hits, matches: matches.map(settle) }));
}

/** All choices in a group: each match is either left out, or won with one of its picks. */
function choices([first, ...rest]: readonly TicketMatch[]): TicketPick[][] {
  const others = rest.length > 0 ? choices(rest) : [[]];
  // Two matches with one pick each give four choices: none, the second, the first, and both. Picks
  // of the same match never share a bet.
  return [...others, ...others.flatMap((bet) => first.picks.map((pick) => [pick, ...bet]))];
}

function listBets(groups: readonly TicketGroup[]): TicketPick[][] {
  return groups.reduce<TicketPick[][]>(
    (bets, { hits, matches }) => {
      // A group without a selected hit leaves no bets here, and then the whole slip has none.
      const ofGroup = choices(matches).filter((bet) => hits.includes(bet.length));
      return bets.flatMap((bet) => ofGroup.map((other) => [...bet, ...other]));
    },
    [[]],
  );
}

/**
 * The bets that can win when each match ends in the best way. How one match ends changes nothing for the
 * others, so they can be decided one after the other.
 */
function bestBets(groups: readonly TicketGroup[], bets: TicketPick[][]): TicketPick[][] {
  const matches = groups.flatMap((group) => group.matches);
  // Each match narrows the list that the next one gets. Picks are recognized by identity, so the
  // bets must hold the same objects as the groups.
  return matches.reduce((left, { picks }) => {
    // A pick that is already won rules out the endings in which it could not win.
    const endings = ['1', 'X', '2'].filter((ending) =>
      picks.every((pick) => pick.result !== PickResult.won || canWin(pick, ending)),
    );
    const winning = endings.map((ending) =>
      left.filter((bet) =>
        bet.every((pick) => pick.result || !picks.includes(pick) || canWin(pick, ending)),
      ),
    );
    const sums = winning.map(sumOf);
    const best = sums.indexOf(sums.reduce((one, other) => (one > other ? one : other), 0n));
    // Random results can contradict each other, so that no ending is possible. Then best is -1 and
    // the list stays as it was.
    return winning[best] ?? left;
  }, bets);
}

function canWin({ wins, mayWin }: TicketPick, ending: string): boolean {
  // A pick without either text can win with any ending, because it is compared with the ending
  // itself.
  return (wins ?? mayWin ?? ending).includes(ending);
}

function round(amount: bigint, divisor: bigint): bigint {
  const rest = amount % divisor;
  // Halves are rounded up: 250 by 100 gives 3. This holds only for amounts that are not negative.
  return amount / divisor + (rest * 2n >= divisor ? 1n : 0n);
}

/**
 * Rounding removes floating-point noise, as in 1.1 * 100, which is slightly more than 110.
 */
const inHundredths = (amount: number) => BigInt(Math.round(amount * 100));
/**
 * The scale has room for ten divisions by 100 without a remainder. A bet here has at most six
 * picks, one for each match code, so its product is exact.
 */
const SCALE = 100n ** 10n;

function oddOf(bet: TicketPick[]): bigint {
  const odds = bet.map(({ odd, result }) => {
    if (result === PickResult.lost) return 0n;
    return result === PickResult.cancelled ? 100n : inHundredths(odd);
  });
  return odds.reduce((product, odd) => (product * odd) / 100n, SCALE);
}

const sumOf = (bets: TicketPick[][]) => bets.reduce((total, bet) => total + oddOf(bet), 0n);

function bonusOf(bets: TicketPick[][], { bonusTable, minOddForBonus, liveHasBonus }: TicketRules) {
  if (bets.length !== 1 || (bets[0].some((pick) => pick.isLive) && !liveHasBonus)) return 0;
  const counted = bets[0].filter(
    ({ odd, result }) => odd >= (minOddForBonus ?? 0) && result !== PickResult.cancelled,
  );
  let percent = 0;
  // The last row that fits wins, so the rows must have rising counts. With rows for 3 and 5 picks,
  // 4 counted picks get the percentage of 3.
  for (const [count, itsPercent] of bonusTable) if (count <= counted.length) percent = itsPercent;
  return percent;
}

/** The amount that is paid for a win, after bonus, limit and tax. */
function paidOut(base: bigint, bonusPercent: number, { maxWin, taxFrom, taxPercent }: TicketRules) {
  const limit = inHundredths(maxWin ?? 1e60);
  const limited = (amount: bigint) => (amount > limit ? limit : amount);
  const gross = limited(base + round(base * BigInt(bonusPercent), 100n));
  const taxed = gross - inHundredths(taxFrom);
  const tax = taxed > 0n ? round(taxed * BigInt(taxPercent), 100n) : 0n;
  // The bonus counts only as far as the limit leaves room. With a limit of 5000, a base of 4900
  // and a bonus of 490, its value is 100.
  return { win: Number(gross - tax) / 100, bonusValue: Number(gross - limited(base)) / 100 };
}

function listedFigures(groups: TicketGroup[], payin: number, itsRules: TicketRules) {
  // Without groups, listBets would return one empty bet, which would count as a combination.
  const bets = groups.length > 0 ? listBets(groups) : [];
  if (bets.length === 0) {
    return { noOfCombinations: 0, minOdd: NaN, maxOdd: NaN, bonusValue: 0, minWin: 0, maxWin: 0 };
  }
  const odds = bets.map(oddOf).sort((left, right) => (left < right ? -1 : 1));
  const sum = sumOf(bestBets(groups, bets));
  const stakes = BigInt(bets.length) * SCALE;
  // The stake is shared equally by all bets. A payin of 100 on three bets with a summed odd of 2
  // gives 66.67.
  const payout = (odd: bigint) =>
    paidOut(round(inHundredths(payin) * odd, stakes), bonusOf(bets, itsRules), itsRules);
  return {
    noOfCombinations: bets.length,
    minOdd: Number(round(odds[0] * 100n, SCALE)) / 100,
    maxOdd: Number(round(odds[odds.length - 1] * 100n, SCALE)) / 100,
    bonusValue: payout(sum).bonusValue,
    minWin: payout(odds[0]).win,
    maxWin: payout(sum).win,
  };
}

/** A ticket whose picks are all cancelled returns its stake. */
function listedResult(groups: TicketGroup[], payin: number, itsRules: TicketRules): number {
  const picks = listBets(groups).flat();
  const isReturned = picks.every(({ result }) => result === PickResult.cancelled);
  return isReturned ? payin : listedFigures(groups, payin, itsRules).maxWin;
}

it('gives the same amounts as a list of all single bets, for more than 10,000 slips', () => {
  const dice = diceOf(7);
  let slip = emptySlip(100);
  let computable = 0;
  for (let count = 0; count < 12_000; count++) {
    slip = randomTap(slip, dice);
    const itsRules: TicketRules = {
      ...rules,
      liveHasBonus: dice(2) === 1,
      maxWin: dice(3) === 0 ? 5000 : undefined,
      taxFrom: dice(2000),
    };
    const groups = shownGroups(slip);
    const expected = listedFigures(groups, slip.lastPayin, itsRules);
    expect(calculateSlip(slip, itsRules), `slip ${count}`).toMatchObject(expected);
    // A slip without bets has nothing to settle. Its picks would also pass as all cancelled, since
    // every is true for an empty list.
    if (expected.noOfCombinations === 0) continue;

    computable++;
    const settled = withResults(groups, dice);
    const paid = listedResult(settled, slip.lastPayin, itsRules);
    expect(settleTicket(settled, slip.lastPayin, itsRules).maxWin, `result ${count}`).toBe(paid);
  }
  // Guards the test itself: if the random actions mostly left slips without bets, the comparisons
  // above would prove little.
  expect(computable).toBeGreaterThan(10_000);
}, 60_000); // Thousands of slips take long on a busy machine.
