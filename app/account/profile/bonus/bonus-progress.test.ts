import type { FreeBetBonus } from '../../../platform/account/balance-records';
import { casinoMultiplier, playedFraction, playedPercent } from './bonus-progress';

const bonus = (fields: Partial<FreeBetBonus>) => fields as FreeBetBonus;

describe('bonus progress', () => {
  it.each([
    { requiredTurnover: 1000, diff: 250, fraction: 0.75, percent: 75 },
    { requiredTurnover: '1000.00', diff: '250.00', fraction: 0.75, percent: 75 },
    { requiredTurnover: 0, diff: 0, fraction: 0, percent: 0 },
    { requiredTurnover: 0, diff: 100, fraction: 0, percent: 0 },
    { requiredTurnover: 1000, diff: 1500, fraction: -0.5, percent: -50 },
    { requiredTurnover: 1000, diff: -500, fraction: 1.5, percent: 150 },
  ])('$diff of $requiredTurnover left: $percent %', ({ fraction, percent, ...amounts }) => {
    expect(playedFraction(bonus(amounts))).toBe(fraction);
    expect(playedPercent(bonus(amounts))).toBe(percent);
  });

  it.each([
    { requiredTurnover: 30_000, turnoversCasinoPercent: 50, multiplier: 60 },
    { requiredTurnover: 1000, turnoversCasinoPercent: 30, multiplier: 3.3333333333333335 },
    { requiredTurnover: 1000, turnoversCasinoPercent: 0, multiplier: undefined },
    { requiredTurnover: 1000, turnoversCasinoPercent: null, multiplier: undefined },
  ])(
    '$requiredTurnover with $turnoversCasinoPercent % of the casino: $multiplier times',
    ({ multiplier, ...fields }) => {
      expect(casinoMultiplier(bonus({ ...fields, bonusAmount: 1000 }))).toBe(multiplier);
    },
  );
});
