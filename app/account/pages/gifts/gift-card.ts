import type { Gift, GiftBonus } from '../../../platform/account/gift-records';
import { toClockTime, toFullDay, toFullTime } from '../../../platform/base/figures/local-time';

/** What the list shows of a gift, beside its button. */
export interface GiftCard {
  gift: Gift;
  /** Gifts for bets lead to a match, to leagues or to the whole offer. */
  isForBets: boolean;
  /** The gift itself leads to its place. Of several leagues the player first chooses one. */
  hasPlace: boolean;
  /** Nothing has to be activated any more. */
  isUsable: boolean;
  /** Until when the gift can be used, or else activated. */
  end?: string;
  /** Address of a page about the gift. */
  more?: string | null;
  deposit?: { amount: number; time: string };
  /** The bonuses from which the player still has to choose one. */
  offered: GiftBonus[];
}

export function describeGift(gift: Gift): GiftCard {
  const { giftType, status, bonuses = [], lastDeposit } = gift;
  const isForBets = giftType === 'LD' || giftType === 'BT';
  const isUsable = status !== 'GRANTED' || giftType === 'EG';
  const end = isUsable ? gift.useBefore : gift.activateBefore;
  return {
    gift,
    isForBets,
    hasPlace: isForBets && !hasLeagues(gift),
    isUsable,
    end: end && toFullTime(new Date(end)),
    more: isForBets ? gift.targetUrl : gift.promoUrl,
    deposit:
      lastDeposit && lastDeposit.amount > 0
        ? {
            amount: lastDeposit.amount,
            time: toDepositTime(new Date(lastDeposit.depositDate)),
          }
        : undefined,
    offered: isForBets && status === 'GRANTED' && bonuses.length > 1 ? bonuses : [],
  };
}

export const hasLeagues = ({ leagueIdsToken, leagueSports }: Gift): boolean =>
  Boolean(leagueIdsToken && leagueSports);

const toDepositTime = (moment: Date): string => `${toFullDay(moment)} ${toClockTime(moment)}`;
