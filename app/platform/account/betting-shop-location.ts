/** A betting shop as the operator lists it. Any field may be missing. */
export interface BettingShopLocation {
  betLocationCode?: string | null;
  /** City, street and number, and the shop's own number, joined by ", ". */
  address?: string | null;
  cityName?: string | null;
  place?: string | null;
  businessHours?: string | null;
}

/** Street and number. Without them, what is known of the address. */
export function streetOf({ address, cityName }: BettingShopLocation): string {
  return address?.split(', ')[1] || address || cityName || '';
}
