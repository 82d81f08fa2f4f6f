/** Summary of the player's gifts for the buttons that lead to them. */
export interface GiftState {
  /** Gifts that can still be activated or used. */
  count: number;
  /** True when there is a gift that the player has not looked at. */
  active: boolean;
}

export interface GiftBonus {
  /** The `bonusId` when the player activates the gift with this bonus. */
  id: string | number;
  title: string;
  /** The bonus is only for a last deposit of at least this amount. */
  minDeposit?: number;
  /** The bonus is this amount, and `bonusPercent` of the last deposit, together at most `maxBonus`. */
  bonusAmount?: number;
  bonusPercent?: number;
  maxBonus?: number;
  /** "FB" is the free-bet account. */
  accountType?: string;
  /** Names the free spins of a casino gift. With it, the player can start them from the list of his gifts. */
  fsCampaignId?: string;
}

export interface Gift {
  uuid: string;
  name: string;
  description?: string;
  /**
   * "LD" a bonus on the last deposit, "BT" for bets, "EG" from a partner, "R" and "PB" for the casino. Others
   * are possible.
   */
  giftType: string;
  /** The player can activate a "GRANTED" gift. */
  status: 'GRANTED' | 'ACTIVATED' | 'USED';
  /** Until then the player can activate it. Date-time, such as "2026-12-31T23:59:00Z". */
  activateBefore?: string;
  /** Until then he can use it, once it is activated. Date-time. */
  useBefore?: string;
  /**
   * null when the gift is activated on the spot and leads to no page. For "EG" the address of the partner,
   * with places for the player's data, such as {firstName}.
   */
  targetUrl: string | null;
  /** More about the gift; for a promotional one its picture. */
  promoUrl?: string;
  /** Names the gift at the partner. Without it a gift of the type "EG" cannot be opened. */
  extGiftRef?: string;
  /** The leagues for which the gift is: their ids, joined by "#". */
  leagueIdsToken?: string;
  /** League id → sport id. */
  leagueSports?: Record<string, string>;
  /** The match for which it is. */
  matchCode?: string;
  /** The pay-in for which a gift of the type "LD" gives its bonus. `depositDate` is a date-time. */
  lastDeposit?: { amount: number; depositDate: string };
  bonuses?: GiftBonus[];
}

export interface GiftsReply {
  state: GiftState;
  /** Gifts of which the client tells the player after his login, with the picture in `promoUrl`. */
  promotions: Gift[];
}
