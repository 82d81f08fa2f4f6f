import { Figure, formatCurrency } from '../../platform/base/figures/number-format';

/** "Card: 500,00 RSD". Nothing follows the name when only the operator knows the sum. */
export function withSum(name: string, amount: Figure): string {
  const sum = formatCurrency(amount);
  return sum ? `${name}: ${sum}` : name;
}
