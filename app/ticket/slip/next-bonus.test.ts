import { GlobalConfig } from '../../platform/base/configuration/global-config';
import type { TicketService } from '../../platform/ticket/ticket.service';
import { findNextBonus } from './next-bonus';

function nextBonus({ combinations = 1, live = false, reachable = true, counting = 3 }) {
  const service = {
    getTicket: () => ({ outlook: { noOfCombinations: combinations, bonusPercent: 5 } }),
    hasLiveTip: () => live,
    getNumberOfMatchesForBonus: () => counting,
    couldHaveNextBonus: (percent: number) => reachable && percent < 15,
  };
  return findNextBonus(service as unknown as TicketService, 1.3);
}

describe('the next bonus', () => {
  beforeEach(() => {
    GlobalConfig.parameterValueMap = { BET_BONUS_TABLE: { value: '8:15#3:5#5:10' } };
  });

  it.each([
    { of: 'a combination', slip: {}, bonus: { percent: 10, matchesToAdd: 2 } },
    { of: 'a slip that cannot reach it', slip: { reachable: false }, bonus: null },
    { of: 'a slip above the table', slip: { counting: 8 }, bonus: null },
    { of: 'a system', slip: { combinations: 3 }, bonus: null },
    { of: 'a slip with a live pick', slip: { live: true }, bonus: null },
  ])('of $of is $bonus', ({ slip, bonus }) => {
    expect(nextBonus(slip)).toEqual(bonus);
  });

  it('counts live picks where the operator says so', () => {
    GlobalConfig.parameterValueMap['BET_LIVE_HAS_BONUS'] = { value: true };
    expect(nextBonus({ live: true })).toEqual({ percent: 10, matchesToAdd: 2 });
  });
});
