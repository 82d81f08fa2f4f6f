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
  fsCampaignId?: string;
}

export interface Gift {
  uuid: string;
  name: string;
  description?: string;
  giftType: string;
  status: 'GRANTED' | 'ACTIVATED' | 'USED';
  /** Date-time. */
  activateBefore?: string;
  /** Date-time. */
  useBefore?: string;
  /** null when the gift is activated on the spot and leads to no page. */
  targetUrl: string | null;
  /** Picture of a promotional gift. */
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
