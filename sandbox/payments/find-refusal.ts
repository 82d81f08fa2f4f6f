import { numberOf, type QuantityName } from '../../app/platform/base/configuration/settings.ts';
import { toHundredths } from '../account/balances.ts';
import type { Operator } from '../operator.ts';
import type { Localised } from '../server/localised.ts';

const unclear: Localised = { sr: 'Iznos nije ispravan.', en: 'This amount is not valid.' };

/**
 * The text for a player who may not pay in this amount (in hundredths) in a way with these limits. The client checks
 * the limits too, but a request need not come from the client.
 */
export function findRefusal(
  { configuration, deposits }: Pick<Operator, 'configuration' | 'deposits'>,
  player: string,
  amount: number,
  lowest: QuantityName,
  highest: QuantityName,
): Localised | undefined {
  const limit = (name: QuantityName) => toHundredths(numberOf(name, configuration) ?? 0);
  const isAllowed = amount > 0 && amount >= limit(lowest) && amount <= limit(highest);
  return isAllowed ? deposits.findReason(player, amount) : unclear;
}
