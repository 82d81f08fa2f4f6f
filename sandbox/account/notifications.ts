import type { DatabaseSync } from 'node:sqlite';
import type { UserNotification } from '../../app/platform/account/notification-records.ts';
import type { Operator } from '../operator.ts';
import type { Call } from '../server/api.ts';
import type { Clock } from '../server/clock.ts';
import { optional, text } from '../server/fields.ts';
import { readLocalised, type Localised } from '../server/localised.ts';

/** One whose texts are localised is read in the language of the player. */
export type NewNotification = Omit<UserNotification, 'createdTime' | 'read' | 'title' | 'body'> & {
  title: string | Localised;
  body: string | Localised;
  /** The id of what it is about, for one that goes when that is over. */
  about?: string;
};

/** A notification with its kind only where that matters. */
export type News = Omit<NewNotification, 'notificationType'> & Partial<NewNotification>;

interface Reader {
  uuid: string;
  isOnBreak: boolean;
}

/** During a break from play nothing may draw the player back, so what invites him to play waits for its end. */
const isShown = `player = ? AND NOT (? AND record ->> '$.notificationType' = 'MARKETING')`;

export class Notifications {
  private readonly database: DatabaseSync;
  private readonly clock: Clock;

  constructor(database: DatabaseSync, clock: Clock) {
    this.database = database;
    this.clock = clock;
    database.exec(`CREATE TABLE IF NOT EXISTS notifications (
      id INTEGER PRIMARY KEY, player TEXT NOT NULL, time INTEGER NOT NULL,
      read INTEGER NOT NULL, record TEXT NOT NULL) STRICT;
      CREATE INDEX IF NOT EXISTS notifications_of_player ON notifications (player)`);
  }

  add(player: string, notification: NewNotification, { age = 0, read = false } = {}): void {
    this.database
      .prepare('INSERT INTO notifications (player, time, read, record) VALUES (?, ?, ?, ?)')
      .run(player, this.clock.now() - age, Number(read), JSON.stringify(notification));
  }

  /** Newest first. */
  list(reader: Reader, language: string): UserNotification[] {
    return this.database
      .prepare(
        `SELECT time, read, json_remove(record, '$.about') AS record
          FROM notifications WHERE ${isShown} ORDER BY time DESC, id DESC`,
      )
      .all(reader.uuid, Number(reader.isOnBreak))
      .map((row) => ({
        ...readLocalised<UserNotification>(String(row['record']), language),
        createdTime: Number(row['time']),
        read: row['read'] === 1,
      }));
  }

  removeAbout(player: string, id: string): void {
    this.database
      .prepare(`DELETE FROM notifications WHERE player = ? AND record ->> '$.about' = ?`)
      .run(player, id);
  }

  unread(reader: Reader): number {
    const row = this.database
      .prepare(`SELECT count(*) AS unread FROM notifications WHERE ${isShown} AND read = 0`)
      .get(reader.uuid, Number(reader.isOnBreak));
    return Number(row?.['unread']);
  }

  markRead(reader: Reader): void {
    this.database
      .prepare(`UPDATE notifications SET read = 1 WHERE ${isShown}`)
      .run(reader.uuid, Number(reader.isOnBreak));
  }
}

export function notificationsDomain(operator: Operator): void {
  const { api } = operator;
  const { breaks, notifications, players } = operator.accounts;

  function readerOf(call: Call): Reader {
    const player = players.caller(call);
    return { uuid: player.uuid, isOnBreak: breaks.textFor(player) !== undefined };
  }

  /**
   * The notifications of the player, the newest first. During a break from play those that invite him to play are
   * missing; they come when it is over.
   */
  api.get('/ovix/account/notifications', (call) =>
    notifications.list(readerOf(call), call.language),
  );
  /** How many notifications the player has not read. */
  api.get('/ovix/account/notifications/unread', (call) => notifications.unread(readerOf(call)));
  /** Says that the player has read all his notifications. */
  api.post('/ovix/account/notifications/read', (call) => {
    const reader = readerOf(call);
    notifications.markRead(reader);
    // The player's other devices still show the old number.
    players.tell(reader.uuid, { kind: 'notifications-read' });
  });

  api.control('notification', 'show-ticket', (body) => {
    const player = players.named(text(body, 'player')).uuid;
    players.tell(player, { kind: 'ticket', ticketUuid: text(body, 'ticket') });
  });
  api.control('notification', 'push', (body) => {
    const player = players.named(text(body, 'player')).uuid;
    const ticketUuid = optional(text, body, 'ticket');
    operator.accounts.notify(player, {
      notificationType: optional(text, body, 'type') ?? 'INFO',
      title: text(body, 'title'),
      body: optional(text, body, 'body') ?? '',
      data: ticketUuid === undefined ? undefined : { ticketUuid },
    });
  });
}
