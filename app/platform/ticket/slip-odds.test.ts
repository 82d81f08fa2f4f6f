/*
 * Checks which odd a pick shows while the offer moves, and when the player's consent is still
 * needed. The cases send a list of odds through updateOdd one after the other, starting from one
 * shared slip that is copied and not changed, and then read its first pick. Odds from a refusal go
 * in through correctOdd first, so that the offer's later odds meet a pick that remembers the
 * refused one.
 */
import type { SlipState } from './bet-slip.ts';
import { slipOf } from './slip.fixture.ts';
import { CHANGED_ODD, isOutdated, withMessages } from './slip-messages.ts';
import { acceptAllOdds, acceptOdd, correctOdd, updateOdd } from './slip-odds.ts';

const slip = slipOf(20, [1.8, 3], [2.5]);
const ofFirstPick = (odd: number) => ({ matchCode: 1, pickCode: 11, odd });

/** The slip after the odd of its first pick has changed to each of these values. */
function follow(odds: number[], acceptAutomatically = false, before = slip): SlipState {
  // The history matters, so each odd is applied to the result of the one before. After 1.9 and 0
  // the pick still has 1.8 as oddBeforeClosing, and a second 1.9 has to wait for consent again.
  return odds.reduce(
    (changed, odd) => updateOdd(changed, ofFirstPick(odd), acceptAutomatically),
    before,
  );
}

function firstPick({ matches: [match] }: SlipState) {
  const { odd, newOdd } = match.tips[0];
  // A newOdd of undefined is equal to a missing one for toEqual, so cases without a pending odd
  // can leave it out.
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
    expect(firstPick(acceptOdd(follow([1.9]), ofFirstPick(1.9)))).toEqual({ odd: 1.9 });
  });

  it.each([2, 0])('is not accepted when it is %d meanwhile', (odd) => {
    const changed = follow([1.9, odd]);
    // toBe demands the same object: a consent to 1.9 that comes too late must not even make a copy
    // of the slip.
    expect(acceptOdd(changed, ofFirstPick(1.9))).toBe(changed);
  });

  it('is accepted with all others at once', () => {
    expect(firstPick(acceptAllOdds(follow([1.9])))).toEqual({ odd: 1.9 });
  });
});

describe('an odd that came with a refusal', () => {
  // The refusal changes 1.8 to 1.6 and keeps 1.8 as refusedOdd. An offer of 1.8 is then ignored as
  // old. Once the offer has had 1.6 or 1.7, refusedOdd is cleared, and a later 1.8 counts again.
  // Accepting does not clear it, as the last two cases show.
  it.each([
    { offer: [1.8], odd: 1.8, newOdd: 1.6 },
    { offer: [1.8, 1.7], odd: 1.8, newOdd: 1.7 },
    { offer: [1.8, 1.6, 1.8], odd: 1.8 },
    { offer: [1.8], accepted: true, odd: 1.6 },
    { offer: [1.8, 1.6, 1.8], accepted: true, odd: 1.6, newOdd: 1.8 },
  ])('is $odd and $newOdd after the offer had $offer', ({ offer, accepted, odd, newOdd }) => {
    const refused = correctOdd(slip, ofFirstPick(1.6), false);
    const shown = accepted ? acceptAllOdds(refused) : refused;

    expect(firstPick(follow(offer, false, shown))).toEqual({ odd, newOdd });
  });

  it('gives way when the next refusal brings the old one back', () => {
    const accepted = acceptAllOdds(correctOdd(slip, ofFirstPick(1.6), false));

    // updateOdd would ignore 1.8 here as the refused odd. correctOdd compares only with the
    // current 1.6, so the newer refusal gets through.
    expect(firstPick(correctOdd(accepted, ofFirstPick(1.8), false)).newOdd).toBe(1.8);
  });

  it.each([
    { accept: acceptAllOdds },
    { accept: (now: SlipState) => acceptOdd(now, ofFirstPick(2)) },
  ])('is told in the words of the operator until it is accepted', ({ accept }) => {
    const messageParams = [1.8, 1, 'Pick 11', 2, 11];
    const told = {
      matchCode: 1,
      message: 'Is 2, was 1.8',
      messageCode: CHANGED_ODD,
      messageParams,
    };
    const textsOf = ({ matches: [match] }: SlipState) =>
      match.messages?.filter((one) => !isOutdated(one, match)).map(({ message }) => message);
    const refused = correctOdd(withMessages(slip, [told]), ofFirstPick(2), false);
    expect(textsOf(refused)).toEqual(['Is 2, was 1.8']);
    expect(textsOf(follow([2.2], false, refused)), 'it is 2.2').toEqual([]);

    // The odd returns to 2, but now from an accepted 2.2. A message that says "was 1.8" must not
    // come back with it.
    const risen = acceptAllOdds(follow([2.2], false, accept(refused)));
    expect(textsOf(follow([2], false, risen)), 'it was 2.2').toEqual([]);
  });
});
