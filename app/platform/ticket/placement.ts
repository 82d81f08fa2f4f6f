import { pickCodeOf, type SlipState } from './bet-slip.ts';
import type { MatchMessage } from './slip-messages.ts';
import type { OddUpdate } from './slip-odds.ts';

/**
 * A pick with the odd that the player has accepted. A changed odd that he has not
 * accepted yet is never sent.
 */
export interface OrderedPick {
  /** The tip type under which the offer has the odd. */
  code: number;
  /** The odd is from the live offer, not from that before the kick-off. */
  live: boolean;
  /** As in the offer, such as "2.5". Missing for an odd that has none. */
  specialValue?: string;
  odd: number;
}

export interface OrderedMatch {
  /** The `matchCode` of the offer, not the `id`. */
  code: number;
  /**
   * The group of the match. "fix": it must win in every combination. "1", "2" and so on: the numbered system to
   * which it belongs. "tmpPool": the player has not put it into a system yet, so nothing can be sold.
   */
  systemId: string;
  /**
   * Several picks of one match do not have to win together: each of them makes combinations of its own.
   */
  picks: OrderedPick[];
}

/** The slip as it is sent. It contains only what the operator cannot know himself. */
export interface OrderedSlip {
  /** Without system play, all matches are "fix" and `hits` is empty: everything must win. */
  systemPlay: boolean;
  matches: OrderedMatch[];
  /**
   * How many matches of each numbered system must win. `{ "1": [2, 3] }` with four matches in system "1" are all
   * choices of two and all choices of three of them: 6 + 4 combinations. Each one also contains all fixed matches,
   * and is joined with each one of the other systems.
   */
  hits: Record<string, readonly number[]>;
  /** The stake of the whole ticket, which is divided evenly between the combinations. */
  payin: number;
}

export interface TicketOrder {
  slip: OrderedSlip;
  /** The account for free bets pays the stake and gets the win. */
  freeBet: boolean;
  /** Accept the odds at the moment of placing, whatever they are. */
  acceptOdds: boolean;
  /** The gift from `GET /ovix/ticket/gift` pays the stake. */
  useGift: boolean;
  /** Only for a changed ticket that was one of the bet builder before. Orders from the slip are not. */
  betBuilder: boolean;
  /** Id of the refused order whose changed ticket is ordered here. */
  banAuthId?: string;
}

/** The player's answer to an offer of the operator: a changed ticket, or an amount for an open one. */
export interface OfferAnswer {
  accept: boolean;
}

/** The result of an order. The same order id always gets the same result. */
export type PlacementResult =
  | {
      outcome: 'placed';
      /** The player can open the ticket under it from now on: `GET /ovix/ticket/played/:uuid`. */
      ticketUuid: string;
      /** Text for the player. */
      message: string;
    }
  | {
      /** The operator sells only a changed ticket, about which the player decides now. */
      outcome: 'changed';
      /** Of the ordered ticket. With it the client asks for both: `GET /ovix/ticket/reviews/:ticket`. */
      ticketUuid: string;
      /**
       * false: the player's answer sells the changed ticket, or not. true: the order is refused, and when the player
       * wants the changed ticket, the client orders it anew, with the `banAuthId` of the refused one.
       */
      denied: boolean;
    }
  | {
      outcome: 'refused';
      reason: RefusalReason;
      /** Tells the player why. */
      message: string;
      /** With the reason "odds": the odds that have changed. */
      odds?: OddUpdate[];
      /** Stand on the slip under the picks of their matches. The new odd of a 1003 is also in `odds`. */
      messages?: MatchMessage[];
    };

/**
 * "balance" and "odds" need more than a message. "odds" means that odds have changed but are still open.
 */
export type RefusalReason = 'balance' | 'odds' | 'other';

export function toOrderedSlip({ systemPlay, matches, hits, payin }: SlipState): OrderedSlip {
  return {
    systemPlay,
    hits,
    payin: payin ?? 0,
    matches: matches.map(({ code, systemId, tips }) => ({
      code,
      systemId,
      picks: tips.map((tip) => ({
        code: pickCodeOf(tip),
        live: tip.isLive,
        specialValue: tip.specialValue,
        odd: tip.odd,
      })),
    })),
  };
}

/**
 * Equal for two slips with the same picks, systems and stake. Odds are left out, because
 * they change by themselves.
 */
export function betKey(slip: OrderedSlip): string {
  return JSON.stringify(slip, (name, value: unknown) => (name === 'odd' ? undefined : value));
}

/** Makes the `betKey` equal for another stake, too. */
export const withoutStake = (bet: string): string => bet.replace(/"payin":[^,}]*/, '');
