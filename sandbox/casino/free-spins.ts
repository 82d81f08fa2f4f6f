import type { GiftBonus } from '../../app/platform/account/gift-records.ts';

/** Spins without a stake that wait in a game. */
export interface FreeSpins {
  /** Number of the game. */
  gid: number;
  left: number;
  /** What each is worth. In hundredths. */
  stake: number;
}

/** By the name that the bonuses of gifts have for them. */
const campaigns = new Map<string | undefined, FreeSpins>([
  ['spins-10', { gid: 103, left: 10, stake: 10_00 }],
  ['spins-20', { gid: 101, left: 20, stake: 10_00 }],
  ['spins-50', { gid: 104, left: 50, stake: 10_00 }],
]);

/** The spins that a gift brings; undefined when it has none. */
export const spinsOf = (bonuses: GiftBonus[] = []): FreeSpins | undefined =>
  campaigns.get(bonuses.at(0)?.fsCampaignId);
