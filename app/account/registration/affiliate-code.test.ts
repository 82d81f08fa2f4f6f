/*
 * Checks how long a stored partner code counts and what becomes of the record once it is read.
 */
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { readAffiliateCode } from './affiliate-code';

const hoursAgo = (hours: number) =>
  JSON.stringify({ id: 'partner-7', date: Date.now() - hours * 3_600_000 });

it.each([
  { name: 'a code of 47 hours ago counts', stored: hoursAgo(47), code: 'partner-7' },
  { name: 'one of 49 hours ago does not', stored: hoursAgo(49), code: undefined },
  { name: 'the operator sets the time', stored: hoursAgo(49), ttl: '50', code: 'partner-7' },
  { name: 'a time that is no number', stored: hoursAgo(1), ttl: 'two days', code: 'partner-7' },
  { name: 'an unreadable record', stored: '{', code: undefined },
])('$name', ({ stored, ttl, code }) => {
  // The settings object is shared by all rows, so a row without its own time must remove what an
  // earlier row has set.
  if (ttl) GlobalConfig.icParams['affiliateTtlHours'] = ttl;
  else delete GlobalConfig.icParams['affiliateTtlHours'];
  localStorage.setItem('affiliateData', stored);

  expect(readAffiliateCode()).toBe(code);
  // A code that counts leaves its record untouched, while a rejected record is removed from the
  // storage.
  expect(localStorage.getItem('affiliateData')).toBe(code ? stored : null);
});
