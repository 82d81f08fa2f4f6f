import type { FreeBetBonus } from '../../../platform/account/balance-records';

/**
 * Part of the required turnover that is played, 1 for all of it. The operator's figures can give less
 * than 0 or more than 1.
 */
export function playedFraction({ requiredTurnover, diff }: FreeBetBonus): number {
  const required = Number(requiredTurnover);
  return required === 0 ? 0 : (required - Number(diff)) / required || 0;
}

export function playedPercent(bonus: FreeBetBonus): number {
  return playedFraction(bonus) * 100;
}

/**
 * How many times the bonus amount has to be staked in the casino, where only a percentage of each stake
 * counts. Undefined when casino stakes do not count at all.
 */
export function casinoMultiplier(bonus: FreeBetBonus): number | undefined {
  const percent = Number(bonus.turnoversCasinoPercent);
  if (!(percent > 0)) return undefined;
  return Number(bonus.requiredTurnover) / (percent / 100) / Number(bonus.bonusAmount);
}
