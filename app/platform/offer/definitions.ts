import type {
  BetLine,
  BetPick,
  BetPickGroup,
  BetPickGroupPosition,
  GroupLayout,
} from './offer-records.ts';

/** The market definitions in one language, as the operator sends them. */
export interface OfferDefinitions {
  betLines: BetLine[];
  /** Each group with its picks. They have the same order as its tip types. */
  groups: (Omit<BetPickGroup, keyof GroupLayout> & { betPicks: BetPick[] })[];
}

/** Page → sport → phase → groups in display order. A page without bets may be missing. */
export type BetPages = Partial<
  Record<BetPage, Record<string, Record<string, BetPickGroupPosition[]>>>
>;

export type BetPage = 'pmTop' | 'pmBonusTip' | 'pmSpecial' | 'liveTop' | 'liveSpecial';
