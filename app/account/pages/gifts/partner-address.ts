import type { Gift } from '../../../platform/account/gift-records';
import type { UserInfo } from '../../../platform/account/player-records';

/** Beginnings of international numbers, and what stands in their place at home. */
const localBeginnings = [
  ['+381', '0'],
  ['+06', '06'],
  ['+', ''],
] as const;

/** The phone number as it is dialled at home. */
export function formatPhoneNumber(phoneNumber = ''): string {
  const rule = localBeginnings.find(
    ([beginning]) => phoneNumber.startsWith(beginning) && phoneNumber.length > beginning.length,
  );
  return rule ? rule[1] + phoneNumber.slice(rule[0].length) : phoneNumber;
}

/** The partner's address with the gift and the player in the places that it has for them. */
export function getPartnerAddress({ targetUrl, extGiftRef }: Gift, player: UserInfo): string {
  const values = {
    extGiftRef,
    phoneNumber: formatPhoneNumber(player.phoneNumber ?? ''),
    firstName: player.firstname,
    lastName: player.lastname,
    city: player.city,
  };
  return Object.entries(values).reduce(
    // As a replacement text, "$" would have a meaning.
    (address, [name, value]) => address.replace(`{${name}}`, () => encodeURIComponent(value ?? '')),
    targetUrl ?? '',
  );
}
