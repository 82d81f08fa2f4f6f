/** A betting shop as the operator lists it. Any field may be missing. */
export interface BettingShopLocation {
  /** Names the shop in the request for a withdrawal. */
  betLocationCode?: string | null;
  /** City, street and number, joined by ", ". Some operators add the shop's own number. */
  address?: string | null;
  cityName?: string | null;
  /** Name of the shop. */
  place?: string | null;
  /** Shown as it is, such as "08:00 - 23:00". */
  businessHours?: string | null;
}

/** What names the shop in a list. */
export function addressOf({ address, cityName }: BettingShopLocation): string {
  return address || cityName || '';
}

/** Street and number. Without them, what is known of the address. */
export function streetOf(shop: BettingShopLocation): string {
  return shop.address?.split(', ')[1] || addressOf(shop);
}
