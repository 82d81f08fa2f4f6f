/*
 * Checks how taps, moves and switches change the picks and groups of a slip. The results are
 * compared as short texts: codes lists the picks of each match, and layout lists the groups with
 * their hits. Most cases start from a small shared slip, which the functions copy, so the cases do
 * not influence each other. Groups are read back through readSystems, so its order and its reuse
 * of objects are tested too.
 */
import { pickCodeOf, readSystems } from './bet-slip.ts';
import type { SlipState } from './bet-slip.ts';
import { logic, matchOf, rules, slipOf, tap, tipOf } from './slip.fixture.ts';
import {
  emptySlip,
  hasTip,
  moveMatch,
  removeTip,
  toggleHit,
  toggleSystem,
  toggleTip,
} from './slip-picks.ts';

/**
 * Writes the slip as text. "fix: 1 2; 1 (2/3): 3 4 5" means two fixed matches, and a
 * system with the hit 2.
 */
function layout(slip: SlipState): string {
  return [...readSystems(slip).values()]
    .map(({ id, getMatchesAsArray }) => {
      const matches = getMatchesAsArray();
      // Fixed matches show no hits, because tidySlip keeps hits only for numbered systems. The
      // number after the slash is the size of the group.
      const hits = slip.hits[id] ? ` (${slip.hits[id].join()}/${matches.length})` : '';
      return `${id}${hits}: ${matches.map(({ code }) => code).join(' ')}`;
    })
    .join('; ');
}

const codes = (slip: SlipState) =>
  slip.matches.map(({ code, tips }) => `${code}: ${tips.map(pickCodeOf).join(' ')}`).join('; ');

describe('a tap on an odd', () => {
  const slip = tap(tap(emptySlip(20), 1, tipOf(11, 2)), 1, tipOf(21, 3));

  // The first two cases remove pick 11, the second although its odd is 0, because toggleTip looks
  // for the pick before it checks the odd. Pick 12 excludes 11 and takes its place in front of 21.
  // A live pick excludes all picks that are not live, so 11 and 21 both go.
  it.each([
    { name: 'the same pick', tip: tipOf(11, 2), left: '1: 21' },
    { name: 'the same pick, now closed', tip: tipOf(11, 0), left: '1: 21' },
    { name: 'its market', tip: tipOf(12, 3), left: '1: 12 21' },
    { name: 'another market', tip: tipOf(31, 3), left: '1: 11 21 31' },
    { name: 'the live match', tip: tipOf(11, 3, true), left: '1: 11' },
    {
      name: 'another match',
      match: 2,
      tip: tipOf(11, 3),
      left: '1: 11 21; 2: 11',
    },
    { name: 'a closed odd', tip: tipOf(31, 0), refusal: 'closed', left: '1: 11 21' },
  ])('on $name leaves $left', ({ match = 1, tip, refusal, left }) => {
    const result = toggleTip(slip, matchOf(match), tip, logic, rules.maxMatches);

    expect(result.refusal).toBe(refusal);
    expect(codes(result.slip)).toBe(left);
  });

  it('treats another line of the same pick as a new pick', () => {
    const over = { ...tipOf(41, 1.9), specialValue: '2.5' };
    const withLine = tap(slip, 1, over);
    const [match] = withLine.matches;

    expect(hasTip(match, false, 41, '2.5')).toBe(true);
    expect(hasTip(match, false, 41, '3.5')).toBe(false);
    expect(hasTip(match, false, 11, 'NULL')).toBe(true);
    expect(codes(tap(withLine, 1, { ...over, specialValue: '3.5' }))).toBe('1: 11 21 41');
  });

  it('adds matches up to the limit, and after that only replaces picks', () => {
    const on = (match: number) => toggleTip(slip, matchOf(match), tipOf(31, 2), logic, 1).refusal;

    // With a limit of 1 and match 1 on the slip, match 2 is refused. Match 1 is already known, so
    // its new pick is not checked against the limit.
    expect([on(2), on(1)]).toEqual(['full', undefined]);
  });

  it('ends the choice to pay with the free bet only with the last pick', () => {
    const chosen = { ...slipOf(20, [1.5], [2]), paysWithFreeBet: true };
    const one = removeTip(chosen, 1, 11);
    expect(one.paysWithFreeBet).toBe(true);
    // The new pick comes after the slip was empty. The choice must have been cleared by then, or
    // the next slip would start with it.
    expect(tap(removeTip(one, 2, 11), 3, tipOf(11, 2)).paysWithFreeBet).toBe(false);
  });

  it('can limit slips without systems to one pick per match', () => {
    const single = { ...logic, disableMultibetForRegularTicket: true };
    const regular = toggleTip(slip, matchOf(1), tipOf(31, 2), single, 40).slip;
    const system = toggleSystem(tap(slip, 2, tipOf(11, 2)), true, single);

    // A new pick replaces both old ones here, also those of other markets. When system play ends,
    // the last pick of each match stays, which is 21 for match 1.
    expect(codes(regular)).toBe('1: 31');
    expect(codes(toggleSystem(system, false, single))).toBe('1: 21; 2: 11');
  });
});

describe('system play', () => {
  const system = toggleSystem(slipOf(20, [2], [3], [4]), true, logic);
  const move = (slip: SlipState, to: string | number, match: number) =>
    moveMatch(slip, to, match, logic);

  // Each text shows what tidySlip leaves. With hits 1, 2 and 3 on three matches, removing one
  // match makes the size 2, so hit 3 goes. A system that loses its last match loses its hits as
  // well, and a new match opens it with the default hit 1. Moving a match away and back keeps the
  // order, because only its systemId changes and not its place in the slip.
  it.each([
    { name: 'starts in one system', slip: system, shown: '1 (1/3): 1 2 3' },
    {
      name: 'welcomes new matches',
      slip: tap(toggleHit(system, '1', 2), 4, tipOf(11, 2)),
      shown: '1 (1,2/4): 1 2 3 4',
    },
    { name: 'fixes a match', slip: move(system, 'fix', 2), shown: 'fix: 2; 1 (1/2): 1 3' },
    { name: 'opens a system', slip: move(system, 2, 1), shown: '1 (1/2): 2 3; 2 (1/1): 1' },
    {
      name: 'opens system 1 again for a new match',
      slip: tap(
        [1, 2, 3].reduce((slip, match) => move(slip, 'fix', match), system),
        4,
        tipOf(11, 2),
      ),
      shown: 'fix: 1 2 3; 1 (1/1): 4',
    },
    {
      name: 'keeps the joining order',
      slip: move(move(system, 'fix', 1), '1', 1),
      shown: '1 (1/3): 1 2 3',
    },
    {
      name: 'drops hits above the size',
      slip: removeTip(toggleHit(toggleHit(system, '1', 3), '1', 2), 1, 11),
      shown: '1 (1,2/2): 2 3',
    },
    { name: 'ends by hand', slip: toggleSystem(system, false, logic), shown: 'fix: 1 2 3' },
    {
      name: 'ends below two matches',
      slip: removeTip(removeTip(system, 1, 11), 2, 11),
      shown: 'fix: 3',
    },
    {
      name: 'needs two matches to begin',
      slip: toggleSystem(slipOf(20, [2]), true, logic),
      shown: 'fix: 1',
    },
    {
      name: 'keeps its groups when it is chosen again',
      slip: toggleSystem(move(system, 2, 1), true, logic),
      shown: '1 (1/2): 2 3; 2 (1/1): 1',
    },
  ])('$name', ({ slip, shown }) => {
    expect(layout(slip)).toBe(shown);
  });

  it('returns the same object for an unchanged match', () => {
    const before = readSystems(system).get('1')?.getMatchesAsArray();
    const after = readSystems(tap(system, 1, tipOf(12, 5)))
      .get('1')
      ?.getMatchesAsArray();

    // Only match 1 has a new pick. The other two must stay identical objects, not just equal ones,
    // so that a comparison by reference finds them unchanged.
    expect(after?.map((match, place) => match === before?.[place])).toEqual([false, true, true]);
  });
});
