import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { textOf } from '../../app/platform/base/configuration/settings.ts';
import { readCard, type Card } from '../payments/test-cards.ts';
import { Content, Refusal } from '../server/api.ts';
import { optional, record, text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';

interface CardError {
  /** Names the wrong field: "number", "cvv", "month", "card_holder" … */
  attribute: string;
}

/**
 * Plays the provider to whom the card fields belong. He gives the client a token for a card, and the
 * operator pays with the token. He remembers no card number.
 */
export class AllSecure {
  private readonly cards = new Map<string, Card>();
  /** Saved cards whose CVV the player has just entered again. */
  private readonly renewed = new Set<string>();

  constructor({ outside, configuration }: Operator) {
    const field = readFileSync(join(import.meta.dirname, 'allsecure-field.html'), 'utf8');
    outside.open('frames', '/allsecure/field');
    outside.get('/allsecure/field', () => new Content('text/html; charset=utf-8', field));
    outside.post('/allsecure/cards', ({ body }): CardError[] => {
      if (text(body, 'key') !== textOf('allSecure.publicIntegrationKey', configuration)) {
        throw new Refusal(403, 'Unknown integration key');
      }
      const attribute = this.take(body);
      return attribute ? [{ attribute }] : [];
    });
  }

  /** Each token pays once. */
  takeCard(token: string): Card | undefined {
    const card = this.cards.get(token);
    this.cards.delete(token);
    return card;
  }

  takeRenewed(savedCard: string): boolean {
    return this.renewed.delete(savedCard);
  }

  /** The name of the field that is wrong. */
  private take(body: unknown): string | undefined {
    const cvv = optional(text, body, 'cvv');
    if (cvv !== undefined) {
      if (!/^\d{3,4}$/.test(cvv)) return 'cvv';
      const savedCard = optional(text, body, 'savedCard');
      if (savedCard) this.renewed.add(savedCard);
      return undefined;
    }
    const card = readCard(text(body, 'number'));
    if (!card) return 'number';
    const details = record(record(body)['card']);
    if (!/^[\w .'-]+$/.test(text(details, 'card_holder'))) return 'card_holder';
    if (!/^(0?[1-9]|1[0-2])$/.test(text(details, 'month'))) return 'month';
    if (!/^\d{2}$/.test(text(details, 'year'))) return 'year';
    this.cards.set(text(body, 'session'), card);
    return undefined;
  }
}
