import { isOn, listOf, numberOf, textOf, type SettingName, type SettingSource } from './settings';

/** What a back end sends may have another type than the table promises. */
const sent = (values: Partial<Record<SettingName, unknown>>) =>
  ({ icParams: values, properties: {}, parameterValueMap: {} }) as SettingSource;

it.each([
  { name: 'showFreeBet', on: ['true', true], off: ['TRUE', '1', 1, 'yes', 'false', '', null] },
  { name: 'OVIX_ENABLE_MONRI', on: [true, 'true', 1, '1', 'Y'], off: [false, 'false', 0, '0', ''] },
  { name: 'OVIX_PAYTEN_ENABLE_CARD_SAVING', on: [true, 'true'], off: [1, '1', undefined] },
  { name: 'PRINT_UIS_QR_GENERATION', on: [1, '1', true], off: ['true', 0, undefined] },
  { name: 'enableMatchStream', on: ['true', 'false'], off: ['', undefined] },
  { name: 'showLanguageInURL', on: ['true', '0', '', undefined], off: ['false', false] },
  { name: 'showFaceModeInUserDetails', on: ['true', 'false', undefined], off: [''] },
] as const)('$name is on with $on and off with $off', ({ name, on, off }) => {
  const isParameter = name === name.toUpperCase();
  const isOnWith = (value: unknown) =>
    isOn(name, {
      icParams: isParameter ? {} : { [name]: value },
      properties: {},
      parameterValueMap: isParameter ? { [name]: { value } } : {},
    });
  expect(on.filter((value) => !isOnWith(value))).toEqual([]);
  expect(off.filter(isOnWith)).toEqual([]);
});

it('a switch that is on when it is missing can be switched off', () => {
  expect(isOn('showBettingShops', sent({}))).toBe(true);
  expect(isOn('showBettingShops', sent({ showBettingShops: 'false' }))).toBe(false);
});

it.each([
  { value: 250, number: 250 },
  { value: '12.5', number: 12.5 },
  { value: '0', number: 0 },
  { value: '', number: 20 },
  { value: null, number: 20 },
  { value: 'much', number: 20 },
])('the lowest stake "$value" is $number', ({ value, number }) => {
  const source = sent({ BET_MIN_PAYIN: value });
  expect(numberOf('BET_MIN_PAYIN', source)).toBe(number);
});

it('an empty text counts as missing', () => {
  const source = sent({ telephonePrefix: '', 'externalLinks.telephone': '' });
  expect([textOf('telephonePrefix', source), textOf('externalLinks.telephone', source)]).toEqual([
    '+381',
    '',
  ]);
});

it.each([
  { value: 'DERBI#NBA', list: ['DERBI', 'NBA'] },
  { value: ['DERBI', 'NBA'], list: ['DERBI', 'NBA'] },
  { value: '', list: [] },
  { value: undefined, list: [] },
  { value: false, list: [] },
  { value: 12, list: ['12'] },
  { value: [12, 40], list: ['12', '40'] },
])('reads the list $value', ({ value, list }) => {
  const source = sent({ OVIX_PREMATCH_PROMO_TAGS: value });
  expect(listOf('OVIX_PREMATCH_PROMO_TAGS', source)).toEqual(list);
});
