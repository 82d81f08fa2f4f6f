import { pickCodeOf, type SlipState } from './bet-slip.ts';
import type { OddUpdate } from './slip-odds.ts';

/**
 * A pick with the odd that the player has accepted. A changed odd that he has not
 * accepted yet is never sent.
 */
export interface OrderedPick {
  code: number;
  live: boolean;
  specialValue?: string;
  odd: number;
}

/** The slip as it is sent. It contains only what the operator cannot know himself. */
export interface OrderedSlip {
  systemPlay: boolean;
  matches: { code: number; systemId: string; picks: OrderedPick[] }[];
  hits: Record<string, readonly number[]>;
  payin: number;
}

export interface TicketOrder {
  slip: OrderedSlip;
  freeBet: boolean;
  /** Accept the odds at the moment of placing, whatever they are. */
  acceptOdds: boolean;
  useGift: boolean;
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
  | { outcome: 'placed'; ticketUuid: string; message: string }
  /**
   * The operator has changed the ticket. With `denied` he has refused the order, and offers the
   * changed ticket instead.
   */
  | { outcome: 'changed'; ticketUuid: string; denied: boolean }
  | { outcome: 'refused'; reason: RefusalReason; message: string; odds?: OddUpdate[] };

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
