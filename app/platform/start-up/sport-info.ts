export interface SportInfo {
  /** The sport key, the same text as every sport id. */
  sportTypeCode: string;
  name: string;
  /** For places with little room and for addresses. */
  shortName?: string;
  /** Place in sport lists; 0 or missing = unplaced. */
  sortValue?: number;
  /** Place of the sport on the page that describes all bets. */
  orderNumber?: number;
}
