import type { SettingSource } from '../base/configuration/settings';
import { BankAccountValidator, checksAccountNumbers } from './bank-account-validator';

it.each([
  { name: 'a whole number', typed: '160000000012345654', valid: '160000000012345654' },
  { name: 'a number without its zeros', typed: '16012345654', valid: '160000000012345654' },
  { name: 'another bank', typed: '170000000012345689', valid: null },
  { name: 'two digits exchanged', typed: '160000000012354654', valid: null },
  { name: 'a digit too many', typed: '1600000000012345654', valid: null },
  { name: 'signs between the digits', typed: '160-123456-54', valid: null },
  { name: 'nothing', typed: '', valid: null },
])('$name: $valid', ({ typed, valid }) => {
  expect(BankAccountValidator.validateBankAccountNumber(typed, '160#265#205')).toBe(valid);
});

it.each([
  { format: 'ENABLE', checks: true },
  { format: 'RS18', checks: true },
  { format: 'DISABLE', checks: false },
  { format: undefined, checks: false },
])('with the format "$format" numbers are checked: $checks', ({ format, checks }) => {
  const parameterValueMap = { CHECKING_ACCOUNT_FORMAT: { value: format } };
  const source = { icParams: {}, properties: {}, parameterValueMap } as SettingSource;
  expect(checksAccountNumbers(source)).toBe(checks);
});
