/** Summary of the player's gifts for the buttons that lead to them. */
export interface GiftState {
  /** Gifts that can still be activated or used. */
  count: number;
  /** True when there is a gift that the player has not looked at. */
  active: boolean;
}

export interface GiftBonus {
  id: string | number;
  title: string;
  minDeposit?: number;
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
  status: 'GRANTED' | 'ACTIVATED' | 'USED';
  /** Date-time. */
  activateBefore?: string;
  /** Date-time. */
  useBefore?: string;
  /**
   * null when the gift is activated on the spot and leads to no page. For "EG" the address of the partner,
   * with places for the player's data, such as {firstName}.
   */
  targetUrl: string | null;
  /** More about the gift; for a promotional one its picture. */
  promoUrl?: string;
  extGiftRef?: string;
  /** League ids, joined by "#". */
  leagueIdsToken?: string;
  /** League id → sport id. */
  leagueSports?: Record<string, string>;
  matchCode?: string;
  lastDeposit?: { amount: number; depositDate: string };
  bonuses?: GiftBonus[];
}

export interface GiftsReply {
  state: GiftState;
  promotions: Gift[];
}
