import type { FreeBetBonus } from '../../../platform/account/balance-records';

/** 1 is the whole turnover. Outside 0 to 1 when the operator counts back or on. */
export function playedFraction({ requiredTurnover, diff }: FreeBetBonus): number {
  const required = Number(requiredTurnover);
  return required === 0 ? 0 : (required - Number(diff)) / required || 0;
}

export function playedPercent(bonus: FreeBetBonus): number {
  return playedFraction(bonus) * 100;
}

/**
 * How many times the bonus has to be played in the casino, where a stake counts only in part.
 * Undefined when the casino does not count at all.
 */
export function casinoMultiplier(bonus: FreeBetBonus): number | undefined {
  const percent = Number(bonus.turnoversCasinoPercent);
  if (!(percent > 0)) return undefined;
  return Number(bonus.requiredTurnover) / (percent / 100) / Number(bonus.bonusAmount);
}
