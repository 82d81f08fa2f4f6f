import { formatNumber } from '../base/figures/number-format';
import { readTypedAmount } from './typed-amount';

const spaces = [' ', '\u00a0', '\u2009', '\u202f'];

it.each([
  { decimal: '.', groups: [',', "'", '’', '', ...spaces] },
  { decimal: ',', groups: ['.', "'", '’', '', ...spaces] },
])('reads what the client writes with "$decimal" before the decimals', ({ decimal, groups }) => {
  for (const amount of [999.5, 12_450, 1_234_567.89]) {
    const texts = groups.map((group) => formatNumber(amount, 2, group, decimal));
    expect(texts.map(readTypedAmount)).toEqual(texts.map(() => amount));
  }
});
