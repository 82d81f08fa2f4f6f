/** The order of a match list: by kick-off or by league. */
export const OfferSortType = { TIME: 0, LEAGUE: 1 } as const;
export type OfferSortType = (typeof OfferSortType)[keyof typeof OfferSortType];
