import { randomUUID } from 'node:crypto';
import type { DatabaseSync } from 'node:sqlite';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { text } from '../server/fields.ts';
import { readCard, type Card } from '../payments/test-cards.ts';

/** The systems that save cards. */
export const cardSystems = ['allsecure', 'payten'] as const;
export type CardSystem = (typeof cardSystems)[number];

export interface SavedCard extends Card {
  id: string;
}

/** The cards that players have left with the card systems for later payments. */
export class SavedCards {
  private readonly database: DatabaseSync;

  constructor(database: DatabaseSync) {
    this.database = database;
    database.exec(`CREATE TABLE IF NOT EXISTS saved_cards (
      id TEXT PRIMARY KEY, player TEXT NOT NULL, system TEXT NOT NULL, masked TEXT NOT NULL,
      brand TEXT NOT NULL, effect TEXT NOT NULL, UNIQUE (player, system, masked)) STRICT`);
  }

  of(player: string, system: CardSystem): SavedCard[] {
    return this.database
      .prepare(
        `SELECT id, masked, brand, effect FROM saved_cards WHERE player = ? AND system = ?
          ORDER BY rowid`,
      )
      .all(player, system) as unknown as SavedCard[];
  }

  /** A card that is saved already stays as it is. */
  add(player: string, system: CardSystem, { masked, brand, effect }: Card): void {
    this.database
      .prepare('INSERT OR IGNORE INTO saved_cards VALUES (?, ?, ?, ?, ?, ?)')
      .run(randomUUID(), player, system, masked, brand, effect);
  }

  /** Whether the player had this card. */
  remove(player: string, system: CardSystem, id: string): boolean {
    const { changes } = this.database
      .prepare('DELETE FROM saved_cards WHERE player = ? AND system = ? AND id = ?')
      .run(player, system, id);
    return changes > 0;
  }
}

/** Controls that give a player a card in all card systems, or take it away. */
export function savedCardsDomain({ api, accounts }: Operator): void {
  const { players, savedCards } = accounts;
  const read = (body: unknown) => {
    const card = readCard(text(body, 'number'));
    if (!card) throw new Refusal(400, 'No card has this number');
    return { player: players.named(text(body, 'player')).uuid, card };
  };

  api.control('card', 'add', (body) => {
    const { player, card } = read(body);
    for (const system of cardSystems) savedCards.add(player, system, card);
  });
  api.control('card', 'remove', (body) => {
    const { player, card } = read(body);
    for (const system of cardSystems) {
      const saved = savedCards.of(player, system).find(({ masked }) => masked === card.masked);
      if (saved) savedCards.remove(player, system, saved.id);
    }
  });
}
