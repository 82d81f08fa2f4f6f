import { readTypedAmount } from '../../app/platform/money/typed-amount.ts';
import { toHundredths } from '../account/balances.ts';
import { Refusal } from '../server/api.ts';

const largestAmount = 100_000_000;

/** An amount that somebody has typed on a plain page, in hundredths. */
export function readAmount(typed: string): number {
  const amount = readTypedAmount(typed);
  if (!amount || amount > largestAmount) throw new Refusal(400, `"${typed}" is no amount to pay`);
  return toHundredths(amount);
}
