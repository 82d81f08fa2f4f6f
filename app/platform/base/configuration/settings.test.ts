import {
  hasAnyText,
  isNotFalse,
  isOn,
  isOne,
  isSwitchedOn,
  listOf,
  numberOf,
  textOf,
  type SettingName,
  type SettingSource,
} from './settings';

const nothingSet = { icParams: {}, properties: {}, parameterValueMap: {} };
/** What a back end sends may have another type than the table promises. */
const sent = (values: Partial<Record<SettingName, unknown>>) =>
  ({ ...nothingSet, icParams: values }) as SettingSource;

it.each([
  {
    name: 'showFreeBet',
    read: isOn,
    on: ['true', true],
    off: ['TRUE', '1', 1, 'yes', 'false', '', null],
  },
  {
    name: 'OVIX_ENABLE_MONRI',
    read: isSwitchedOn,
    on: [true, 'true', 1, '1', 'Y'],
    off: [false, 'false', 0, '0', ''],
  },
  { name: 'PRINT_UIS_QR_GENERATION', read: isOne, on: [1, '1', true], off: ['true', 0, undefined] },
  { name: 'enableMatchStream', read: hasAnyText, on: ['true', 'false'], off: ['', undefined] },
  {
    name: 'showLanguageInURL',
    read: isNotFalse,
    on: ['true', '0', '', undefined],
    off: ['false', false],
  },
  {
    name: 'showFaceModeInUserDetails',
    read: hasAnyText,
    on: ['true', 'false', undefined],
    off: [''],
  },
])('$name is on with $on and off with $off, wherever it stands', ({ name, read, on, off }) => {
  const isOnWith = (value: unknown) => {
    const places = [
      { ...nothingSet, icParams: { [name]: value } },
      { ...nothingSet, properties: { [name]: value } },
      { ...nothingSet, parameterValueMap: { [name]: { value } } },
    ];
    return places.map((source) => read(name as never, source));
  };
  expect(on.flatMap(isOnWith)).not.toContain(false);
  expect(off.flatMap(isOnWith)).not.toContain(true);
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
