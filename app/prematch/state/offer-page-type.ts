/** The kinds of prematch pages. A betting-shop terminal has its own version of each. */
export const OfferPageType = {
  /** The page of a sport or league group. */
  OFFER: 0,
  OFFER_LEAGUE: 1,
  OFFER_HIGHLIGHTED: 2,
  BONUS_OFFER: 3,
  LAST_MIN: 4,
  TOP_OFFER: 5,
  KIOSK_OFFER: 6,
  KIOSK_OFFER_LEAGUE: 7,
  KIOSK_OFFER_HIGHLIGHTED: 8,
  KIOSK_BONUS_OFFER: 9,
  KIOSK_LAST_MIN: 10,
  KIOSK_TOP_OFFER: 11,
} as const;
export type OfferPageType = (typeof OfferPageType)[keyof typeof OfferPageType];

const kioskTwins: Partial<Record<OfferPageType, OfferPageType>> = {
  [OfferPageType.OFFER]: OfferPageType.KIOSK_OFFER,
  [OfferPageType.OFFER_LEAGUE]: OfferPageType.KIOSK_OFFER_LEAGUE,
  [OfferPageType.OFFER_HIGHLIGHTED]: OfferPageType.KIOSK_OFFER_HIGHLIGHTED,
  [OfferPageType.BONUS_OFFER]: OfferPageType.KIOSK_BONUS_OFFER,
  [OfferPageType.LAST_MIN]: OfferPageType.KIOSK_LAST_MIN,
  [OfferPageType.TOP_OFFER]: OfferPageType.KIOSK_TOP_OFFER,
};

export function toKioskTwin(type: OfferPageType): OfferPageType {
  return kioskTwins[type] ?? type;
}
