import { pickCodeOf, type SlipState } from './bet-slip.ts';
import type { OddUpdate } from './slip-odds.ts';

/** A pick with the odd that the player agreed to, never one that waits for his consent. */
export interface OrderedPick {
  code: number;
  live: boolean;
  specialValue?: string;
  odd: number;
}

/** A slip as it is sent: what else it shows is the operator's own to know. */
export interface OrderedSlip {
  systemPlay: boolean;
  matches: { code: number; systemId: string; picks: OrderedPick[] }[];
  hits: Record<string, readonly number[]>;
  payin: number;
}

export interface TicketOrder {
  slip: OrderedSlip;
  freeBet: boolean;
  /** Take the odds of the moment of placing, whatever they are. */
  acceptOdds: boolean;
  useGift: boolean;
  betBuilder: boolean;
  /** The denied request that this ticket answers. */
  banAuthId?: string;
}

/** What became of an order; asked again under the same id it stays the same for ever. */
export type PlacementResult =
  | { outcome: 'placed'; ticketUuid: string; message: string }
  /** The operator has changed the ticket, or denies it and offers the changed one instead. */
  | { outcome: 'changed'; ticketUuid: string; denied: boolean }
  | { outcome: 'refused'; reason: RefusalReason; message: string; odds?: OddUpdate[] };

/** "balance" and "odds", changed but open ones, call for more than their message. */
export type RefusalReason = 'balance' | 'odds' | 'other';

export function toOrderedSlip({ systemPlay, matches, hits, payin }: SlipState): OrderedSlip {
  return {
    ...{ systemPlay, hits, payin: payin ?? 0 },
    matches: matches.map(({ code, systemId, tips }) => ({
      ...{ code, systemId },
      picks: tips.map((tip) => ({
        code: pickCodeOf(tip),
        live: tip.isLive,
        specialValue: tip.specialValue,
        odd: tip.odd,
      })),
    })),
  };
}

/** The same for two slips with the same picks, systems and stake; odds move by themselves. */
export function betKey(slip: OrderedSlip): string {
  return JSON.stringify(slip, (name, value: unknown) => (name === 'odd' ? undefined : value));
}
