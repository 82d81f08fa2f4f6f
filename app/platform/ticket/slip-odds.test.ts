import type { SlipState } from './bet-slip.ts';
import { slipOf } from './slip.fixture.ts';
import { acceptNewOdds, acceptOdd, hasNewOdd, updateOdd } from './slip-odds.ts';

const slip = slipOf(20, [1.8, 3], [2.5]);

/** The first pick after its odd has changed to each of these values. */
function follow(odds: number[], acceptAutomatically = false): SlipState {
  return odds.reduce(
    (before, odd) => updateOdd(before, { matchCode: 1, pickCode: 11, odd }, acceptAutomatically),
    slip,
  );
}

function firstPick({ matches: [match] }: SlipState) {
  const { odd, newOdd } = match.tips[0];
  return { odd, newOdd };
}

describe('an odd that changes on the slip', () => {
  it.each([
    { odds: [1.9], odd: 1.8, newOdd: 1.9 },
    { odds: [1.9, 2], odd: 1.8, newOdd: 2 },
    { odds: [1.9, 1.8], odd: 1.8 },
    { odds: [1.9, 0], odd: 0 },
    { odds: [0, 1.8], odd: 1.8 },
    { odds: [1.9, 0, 1.9], odd: 1.8, newOdd: 1.9 },
    { odds: [1.9], automatic: true, odd: 1.9 },
    { odds: [0, 1.9], automatic: true, odd: 1.9 },
  ])('shows $odd and $newOdd after $odds', ({ odds, automatic, odd, newOdd }) => {
    expect(firstPick(follow(odds, automatic))).toEqual({ odd, newOdd });
  });

  it('is accepted alone', () => {
    const waiting = follow([1.9]);
    const accepted = acceptOdd(waiting, { matchCode: 1, pickCode: 11, odd: 1.9 });

    expect(firstPick(accepted)).toEqual({ odd: 1.9 });
    expect([hasNewOdd(waiting), hasNewOdd(accepted)]).toEqual([true, false]);
  });

  it('is accepted with all others at once', () => {
    expect(firstPick(acceptNewOdds(follow([1.9])))).toEqual({ odd: 1.9 });
  });
});
