import type { Gift, GiftBonus } from './gift-records';
import { calculateBonus, mayActivate } from './gift-rules';

const half = { bonusAmount: 10, bonusPercent: 50, maxBonus: 100 };

it.each<[bonus: Partial<GiftBonus>, deposit: number, amount: number]>([
  [half, 40, 30],
  [half, 400, 100],
  [{ ...half, minDeposit: 50 }, 40, 0],
  [{ ...half, minDeposit: 50 }, 50, 35],
  [{ bonusPercent: 30 }, 33.35, 10.01],
  [{ bonusPercent: 1 }, 100.5, 1.01],
  [{ bonusAmount: 300, maxBonus: 300 }, 0, 300],
])('%o on a deposit of %d is %d', (bonus, deposit, amount) => {
  expect(calculateBonus(bonus as GiftBonus, deposit)).toBe(amount);
});

const small = { id: 1, title: 'Small' };
const large = { id: '2', title: 'Large', minDeposit: 100 };
const lastDeposit = { amount: 50, depositDate: '' };

it.each<[name: string, gift: Partial<Gift>, chosen: string | undefined, answer: boolean]>([
  ['no deposit', { bonuses: [small] }, undefined, false],
  ['an empty deposit', { lastDeposit: { ...lastDeposit, amount: 0 } }, undefined, false],
  ['one bonus, whatever its minimum', { lastDeposit, bonuses: [large] }, undefined, true],
  ['no choice yet', { lastDeposit, bonuses: [small, large] }, undefined, false],
  ['a choice that fits', { lastDeposit, bonuses: [small, large] }, '1', true],
  ['a choice above the deposit', { lastDeposit, bonuses: [small, large] }, '2', false],
  ['a gift for bets', { giftType: 'BT' }, undefined, true],
  ['an activated gift', { giftType: 'BT', status: 'ACTIVATED' }, undefined, false],
])('can be activated with %s: %#', (_, gift, chosen, answer) => {
  const given = { giftType: 'LD', status: 'GRANTED', ...gift } as Gift;
  expect(mayActivate(given, chosen, false)).toBe(answer);
});
