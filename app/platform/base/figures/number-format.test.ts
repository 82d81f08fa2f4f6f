import { GlobalConfig } from '../configuration/global-config';
import { Figure, formatCurrency, formatFloat, formatNumber, formatOdd } from './number-format';

const inEuros = (amount: Figure) => formatCurrency(amount);
const plain = (amount: Figure) => formatCurrency(amount, false);
const whole = (figure: Figure) => formatNumber(figure, 0);
const given = (figure: Figure) => formatNumber(figure, 2, ' ', '$&');

describe('number formats', () => {
  beforeEach(() => {
    GlobalConfig.ccyForDisplay = 'EUR';
    GlobalConfig.parameterValueMap['B_CURRENCY_DECIMAL_SEPARATOR'] = { value: ',' };
    GlobalConfig.parameterValueMap['B_CURRENCY_GROUP_SEPARATOR'] = { value: '.' };
  });

  afterEach(() => {
    GlobalConfig.ccyForDisplay = null;
    GlobalConfig.parameterValueMap = {};
  });

  it.each<[(figure: Figure) => string, Figure, string]>([
    [inEuros, 12450, '12.450,00\u00a0EUR'],
    [inEuros, '1234567.5', '1.234.567,50\u00a0EUR'],
    [inEuros, 0, '0,00\u00a0EUR'],
    [inEuros, undefined, ''],
    [inEuros, '', ''],
    [plain, 999.999, '1.000,00'],
    [plain, -0.001, '0,00'],
    [plain, 1.005, '1,01'],
    [plain, 0.0000001, '0,00'],
    [plain, 123456789012.35, '123.456.789.012,35'],
    [whole, 386120.75, '386.121'],
    [given, -1234.5, '-1 234$&50'],
    [formatFloat, '33.333333', '33.33'],
    [formatFloat, 50, '50'],
    [formatFloat, 0.1 + 0.2, '0.3'],
    [formatOdd, 1.5, '1.50'],
    [formatOdd, 1000, '1000.00'],
    [formatOdd, 0, '-'],
    [formatOdd, null, ''],
  ])('%o of %s is "%s"', (format, figure, text) => {
    expect(format(figure)).toBe(text);
  });

  it('never joins the decimals to the units, which would be a hundred times the amount', () => {
    GlobalConfig.parameterValueMap['B_CURRENCY_DECIMAL_SEPARATOR'] = { value: '' };
    GlobalConfig.parameterValueMap['B_CURRENCY_GROUP_SEPARATOR'] = { value: '' };
    expect(plain(12450)).toBe('12450.00');
  });
});
