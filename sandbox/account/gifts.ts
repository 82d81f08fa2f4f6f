import { randomUUID } from 'node:crypto';
import type { DatabaseSync } from 'node:sqlite';
import type { Gift, GiftsReply } from '../../app/platform/account/gift-records.ts';
import type { Operator } from '../operator.ts';
import { flag, optional, text } from '../server/fields.ts';

export class Gifts {
  private readonly database: DatabaseSync;

  constructor(database: DatabaseSync) {
    this.database = database;
    database.exec(`CREATE TABLE IF NOT EXISTS gifts (
      uuid TEXT PRIMARY KEY, player TEXT NOT NULL, promotion INTEGER NOT NULL,
      seen INTEGER NOT NULL DEFAULT 0, record TEXT NOT NULL) STRICT`);
  }

  grant(player: string, gift: Omit<Gift, 'uuid' | 'status'>, promotion = false): void {
    const granted: Gift = { ...gift, uuid: randomUUID(), status: 'GRANTED' };
    this.database
      .prepare('INSERT INTO gifts (uuid, player, promotion, record) VALUES (?, ?, ?, ?)')
      .run(granted.uuid, player, Number(promotion), JSON.stringify(granted));
  }

  /** The number for the gift buttons, and the promotions that the client shows to the player. */
  summary(player: string): GiftsReply {
    const open = this.database
      .prepare('SELECT record, promotion, seen FROM gifts WHERE player = ?')
      .all(player)
      .map((row) => ({
        gift: JSON.parse(String(row['record'])) as Gift,
        promotion: row['promotion'] === 1,
        seen: row['seen'] === 1,
      }))
      .filter(({ gift }) => gift.status !== 'USED');
    return {
      state: { count: open.length, active: open.some(({ seen }) => !seen) },
      promotions: open.filter(({ promotion }) => promotion).map(({ gift }) => gift),
    };
  }

  markSeen(player: string): void {
    this.database.prepare('UPDATE gifts SET seen = 1 WHERE player = ?').run(player);
  }
}

export function giftsDomain(operator: Operator): void {
  const { api } = operator;
  const { gifts, players } = operator.accounts;

  api.get('/ovix/account/gifts/summary', (call) => gifts.summary(players.caller(call).uuid));

  api.post('/ovix/account/gifts/seen', (call) => {
    gifts.markSeen(players.caller(call).uuid);
  });

  api.control('gift', 'grant', (body) => {
    const player = players.named(text(body, 'player')).uuid;
    const gift = {
      name: text(body, 'name'),
      giftType: optional(text, body, 'type') ?? 'B',
      targetUrl: optional(text, body, 'targetUrl') ?? null,
      promoUrl: optional(text, body, 'promoUrl'),
    };
    gifts.grant(player, gift, optional(flag, body, 'promotion'));
    players.tell(player, { kind: 'gifts' });
  });
}
