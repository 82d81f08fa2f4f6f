import type { Gift, GiftBonus } from './gift-records.ts';

/** Gifts of these types wait until the player has proved who he is, if the operator wants that. */
const heldTypes = ['BT', 'R'];

export const isActivationHeld = ({ giftType }: Gift): boolean => heldTypes.includes(giftType);

/** Some bonuses are only for larger deposits. */
export const isDepositEnough = ({ minDeposit = 0 }: GiftBonus, deposit: number): boolean =>
  deposit >= minDeposit;

/** What the player gets for his last deposit. */
export function calculateBonus(bonus: GiftBonus, deposit: number): number {
  const { bonusAmount = 0, bonusPercent = 0, maxBonus = Infinity } = bonus;
  if (!isDepositEnough(bonus, deposit)) return 0;
  const hundredths = Math.min(bonusAmount * 100 + bonusPercent * deposit, maxBonus * 100);
  // The computer holds 100.5 hundredths as a little less.
  return Math.round(Number(hundredths.toFixed(6))) / 100;
}

/** Whether a gift for bets can be activated now, with the chosen one of its bonuses. */
export function mayActivate(gift: Gift, chosenId: string | undefined, isHeld: boolean): boolean {
  const { status, giftType, bonuses = [], lastDeposit } = gift;
  if (status === 'ACTIVATED' || (isHeld && isActivationHeld(gift))) return false;
  if (bonuses.length > 1 && chosenId === undefined) return false;
  if (giftType !== 'LD') return true;
  const chosen = bonuses.find(({ id }) => Number(id) === Number(chosenId));
  const deposit = lastDeposit?.amount ?? 0;
  return deposit > 0 && (!chosen || isDepositEnough(chosen, deposit));
}
