/*
 * Pins down how stored phone numbers become home numbers and how gift and player values are
 * written into a partner's address.
 */
import type { Gift } from '../../../platform/account/gift-records';
import type { UserInfo } from '../../../platform/account/player-records';
import { formatPhoneNumber, getPartnerAddress } from './partner-address';

it.each([
  [undefined, ''],
  ['0641234567', '0641234567'],
  ['+381641234567', '0641234567'],
  ['+0641234567', '0641234567'],
  ['+4915112345678', '4915112345678'],
  ['+381', '381'],
  ['+', '+'],
])('writes the phone number %s as %s', (stored, local) => {
  expect(formatPhoneNumber(stored)).toBe(local);
});

it('puts the player into the address, and none of his data can change it', () => {
  const gift = {
    targetUrl: 'https://partner.example/{extGiftRef}?n={firstName}&again={extGiftRef}&c={city}',
    extGiftRef: 'A/1',
  } as Gift;
  const player = { firstname: "Ana&admin=1 $' {city}" } as UserInfo;

  // Only the first {extGiftRef} is filled, because a string pattern replaces one match. The braces
  // typed into the name are already encoded when {city} is filled, so they stay.
  expect(getPartnerAddress(gift, player)).toBe(
    "https://partner.example/A%2F1?n=Ana%26admin%3D1%20%24'%20%7Bcity%7D&again={extGiftRef}&c=",
  );
});
