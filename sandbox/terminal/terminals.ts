import { bearer } from '../account/players.ts';
import type { Call } from '../server/api.ts';

/**
 * The cards in the readers of the betting-shop terminals. A terminal prints the tickets that were sold at
 * it, so the operator must know which session belongs to which terminal.
 */
export class Terminals {
  /** Session → terminal. */
  private readonly cards = new Map<string, string>();
  private readonly guests = new Map<string, Set<string>>();
  private readonly printed = new Set<string>();

  insert(session: string, player: string, terminal: string): void {
    this.cards.set(session, terminal);
    this.guests.set(terminal, this.guestsOf(terminal).add(player));
  }

  eject(session: string): void {
    this.cards.delete(session);
  }

  /** The players whose cards were in this terminal. A ticket is printed even when its card is already out. */
  guestsOf(terminal: string): Set<string> {
    return this.guests.get(terminal) ?? new Set();
  }

  /** Kept here and not in the terminal, which may be started anew while a slip waits for paper. */
  markPrinted(ticket: string): void {
    this.printed.add(ticket);
  }

  isPrinted(ticket: string): boolean {
    return this.printed.has(ticket);
  }

  /** The terminal from which this request comes. Undefined for all other clients. */
  of(call: Pick<Call, 'headers'>): string | undefined {
    return this.cards.get(bearer(call));
  }
}
