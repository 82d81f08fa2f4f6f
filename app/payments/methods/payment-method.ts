import {
  isOn,
  numberOf,
  type QuantityName,
  isSwitchedOn,
  type SwitchName,
} from '../../platform/base/configuration/settings';
import type { AmountRules } from '../amount/payment-amount';
import type { MethodScreen } from './method-screen';

/**
 * One way to pay in or out: its tile, its panel, and what it asks of the amount. `Page` is what the page gives
 * to the screens.
 */
export interface PaymentMethod<Page> {
  value: `payment-${string}`;
  /** The setting that switches the method on. Betting shops serve for more than payments, and have a flag. */
  parameter: SwitchName | 'showBettingShops';
  desktopOnly?: boolean;
  /** Icon class without "icon-". */
  icon: string;
  /** Keys of the texts on the tile and in the head of the panel. */
  tile: string;
  title: string;
  /** Key of a text that follows the title. */
  titleAddition?: string;
  /** Key of the text that says what the payment is for. */
  purpose?: string;
  /** Parameters with the lowest and the highest amount. */
  limits?: [min: QuantityName, max: QuantityName];
  /** Whether a missing limit means "no limit". Otherwise it counts as 0, and no amount is possible. */
  isOpenWithoutLimits?: boolean;
  /** Where the player cannot choose, its panel needs no head. */
  explainsItself?: boolean;
  /** What the head of the panel says about the limits. */
  limitsLine: 'both' | 'min' | 'none';
  /** Whether the page checks the amount, only shows its field, or hides it. */
  amount: 'checked' | 'shown' | 'hidden';
  /** What stands in the panel: a screen, or the key of a text that says how one pays without one. */
  screen: MethodScreen<Page> | string;
}

export function isOffered(
  { parameter, desktopOnly }: Pick<PaymentMethod<unknown>, 'parameter' | 'desktopOnly'>,
  isDesktop: boolean,
): boolean {
  const isInUse = parameter === 'showBettingShops' ? isOn(parameter) : isSwitchedOn(parameter);
  return isInUse && (isDesktop || !desktopOnly);
}

export function readAmountRules<Page>(method: PaymentMethod<Page> | undefined): AmountRules {
  if (!method) return { isChecked: true };
  const missing = method.isOpenWithoutLimits ? undefined : 0;
  const [min, max] = (method.limits ?? []).map((parameter) => numberOf(parameter) ?? missing);
  return { isChecked: method.amount === 'checked', min, max };
}
