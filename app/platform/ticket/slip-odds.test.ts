import type { SlipState } from './bet-slip.ts';
import { slipOf, tap, tipOf } from './slip-fixture.ts';
import { acceptNewOdds, acceptOdd, hasNewOdd, removeMessage, updateOdd } from './slip-odds.ts';

const slip = slipOf(20, [1.8, 3], [2.5]);

/** The first pick after its odd has changed to each of these values. */
function follow(odds: number[], acceptAutomatically = false): SlipState {
  return odds.reduce(
    (before, odd) =>
      updateOdd(
        before,
        { matchCode: 1, pickCode: 11, odd },
        acceptAutomatically,
        (tip, newOdd) => `${tip.name}: ${newOdd}`,
      ),
    slip,
  );
}

function firstPick({ matches: [match] }: SlipState) {
  const { odd, newOdd } = match.tips[0];
  return { odd, newOdd, messages: match.messages.map(({ message }) => message) };
}

describe('an odd that changes on the slip', () => {
  it.each([
    { odds: [1.9], odd: 1.8, newOdd: 1.9, messages: ['Pick 11: 1.9'] },
    { odds: [1.9, 2], odd: 1.8, newOdd: 2, messages: ['Pick 11: 2'] },
    { odds: [1.9, 1.8], odd: 1.8, messages: [] },
    { odds: [1.9, 0], odd: 0, messages: [] },
    { odds: [0, 1.8], odd: 1.8, messages: [] },
    { odds: [1.9, 0, 1.9], odd: 1.8, newOdd: 1.9, messages: ['Pick 11: 1.9'] },
    { odds: [1.9], automatic: true, odd: 1.9, messages: [] },
    { odds: [0, 1.9], automatic: true, odd: 1.9, messages: [] },
  ])('shows $odd and $newOdd after $odds', ({ odds, automatic, odd, newOdd, messages }) => {
    expect(firstPick(follow(odds, automatic))).toEqual({ odd, newOdd, messages });
  });

  it('is accepted by its message, which the caller then removes', () => {
    const waiting = follow([1.9]);
    const [{ messageCode, messageParams }] = waiting.matches[0].messages;
    const accepted = acceptOdd(waiting, { matchCode: 1, pickCode: 11, odd: 1.9 });

    expect(messageCode).toBe(1003);
    expect(messageParams).toEqual([1.8, 1, 'Pick 11', 1.9, 11]);
    expect(firstPick(accepted)).toEqual({ odd: 1.9, messages: ['Pick 11: 1.9'] });
    expect(firstPick(removeMessage(accepted, 1, 0)).messages).toEqual([]);
    expect([hasNewOdd(waiting), hasNewOdd(accepted)]).toEqual([true, false]);
  });

  it('is accepted with all others at once', () => {
    expect(firstPick(acceptNewOdds(follow([1.9])))).toEqual({ odd: 1.9, messages: [] });
  });

  it('has no message left when its pick is replaced', () => {
    expect(firstPick(tap(follow([1.9]), 1, tipOf(12, 4)))).toEqual({ odd: 4, messages: [] });
  });
});
