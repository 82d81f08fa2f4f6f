import {
  numberOf,
  type QuantityName,
  type SettingSource,
} from '../../app/platform/base/configuration/settings.ts';
import { toHundredths } from '../account/balances.ts';

/**
 * Whether a way to pay in takes this amount (in hundredths). The client checks it too, but a request need not
 * come from the client.
 */
export function fitsLimits(
  amount: number,
  lowest: QuantityName,
  highest: QuantityName,
  configuration: SettingSource,
): boolean {
  const limit = (name: QuantityName) => toHundredths(numberOf(name, configuration) ?? 0);
  return amount > 0 && amount >= limit(lowest) && amount <= limit(highest);
}
