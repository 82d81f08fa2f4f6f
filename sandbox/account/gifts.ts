import { randomUUID } from 'node:crypto';
import type { DatabaseSync } from 'node:sqlite';
import type { Gift, GiftBonus } from '../../app/platform/account/gift-records.ts';
import type { Clock } from '../server/clock.ts';
import type { FreeSpins } from '../casino/free-spins.ts';
import { readLocalised, type Localised } from '../server/localised.ts';
import { toAmount } from './balances.ts';
import type { Ledger } from './ledger.ts';

type Worded<T, K extends keyof T> = Omit<T, K> & { [key in K]: T[key] | Localised };

/** A gift as the operator gives it. Without dates of its own it always lasts some more days. */
export type GrantedGift = Partial<Omit<Gift, 'name' | 'description' | 'bonuses'>> &
  Worded<Pick<Gift, 'name' | 'description'>, 'name' | 'description'> & {
    bonuses?: Worded<GiftBonus, 'title'>[];
    /** For matches of the day on which the player reads it. */
    isFor?: 'match' | 'leagues';
    /** The free spins that the player has started. */
    spins?: FreeSpins;
    /** When the player has got it. Now, unless it is given. */
    time?: number;
  };

export interface OpenGift {
  gift: Gift & Pick<GrantedGift, 'isFor' | 'spins'>;
  isPromotion: boolean;
  isSeen: boolean;
}

type StoredGift = OpenGift['gift'] & {
  /** When the player has got it. Operators did not always store this. */
  time?: number;
};

const day = 24 * 3_600_000;

export class Gifts {
  private readonly database: DatabaseSync;
  private readonly clock: Clock;
  private readonly ledger: Ledger;

  constructor(database: DatabaseSync, clock: Clock, ledger: Ledger) {
    this.database = database;
    this.clock = clock;
    this.ledger = ledger;
    database.exec(`CREATE TABLE IF NOT EXISTS gifts (
      uuid TEXT PRIMARY KEY, player TEXT NOT NULL, promotion INTEGER NOT NULL,
      seen INTEGER NOT NULL DEFAULT 0, record TEXT NOT NULL) STRICT`);
  }

  /** Replaces the gift with the same uuid. */
  grant(player: string, gift: GrantedGift, promotion = false): string {
    const granted = { giftType: 'B', targetUrl: null, status: 'GRANTED', ...gift };
    const uuid = (granted.uuid ??= randomUUID());
    this.database
      .prepare('REPLACE INTO gifts (uuid, player, promotion, record) VALUES (?, ?, ?, ?)')
      .run(uuid, player, Number(promotion), JSON.stringify({ time: this.clock.now(), ...granted }));
    return uuid;
  }

  /** The gifts with which the player can still do something. */
  open(player: string, language: string): OpenGift[] {
    return this.database
      .prepare('SELECT record, promotion, seen FROM gifts WHERE player = ? ORDER BY rowid')
      .all(player)
      .map((row) => ({
        gift: this.read(player, String(row['record']), language),
        isPromotion: row['promotion'] === 1,
        isSeen: row['seen'] === 1,
      }))
      .filter(({ gift: { status, activateBefore, useBefore, spins } }) => {
        const end = status === 'GRANTED' ? activateBefore : useBefore;
        return (status !== 'USED' || spins?.left) && Date.parse(end ?? '') > this.clock.now();
      });
  }

  /** The gift whose free spins the player has next in this game. */
  findSpins(player: string, gid: number): { uuid: string; spins: FreeSpins } | undefined {
    return this.open(player, 'en')
      .map(({ gift: { uuid, spins } }) => ({ uuid, spins }))
      .find((gift): gift is { uuid: string; spins: FreeSpins } => gift.spins?.gid === gid);
  }

  change(uuid: string, changes: Partial<OpenGift['gift']>): void {
    this.database
      .prepare('UPDATE gifts SET record = json_patch(record, ?) WHERE uuid = ?')
      .run(JSON.stringify(changes), uuid);
  }

  markSeen(player: string): void {
    this.database.prepare('UPDATE gifts SET seen = 1 WHERE player = ?').run(player);
  }

  private read(player: string, stored: string, language: string): OpenGift['gift'] {
    const { time, ...gift } = readLocalised<StoredGift>(stored, language);
    const dates = { activateBefore: this.endOfDay(7), useBefore: this.endOfDay(14) };
    const isWaiting = gift.giftType === 'LD' && gift.status === 'GRANTED';
    const deposit = isWaiting ? this.findDeposit(player, time) : undefined;
    return { ...dates, ...gift, lastDeposit: deposit ?? gift.lastDeposit };
  }

  /** The last deposit after this time that has not paid the bonus of another gift. */
  private findDeposit(player: string, since = 0): Gift['lastDeposit'] {
    // An activated gift keeps the deposit for which its bonus was paid.
    const used = this.database
      .prepare(
        `SELECT record ->> '$.lastDeposit.depositDate' AS date FROM gifts
          WHERE player = ? AND record ->> '$.status' <> 'GRANTED'`,
      )
      .all(player)
      .map(({ date }) => date);
    return this.ledger
      .payInsOf(player)
      .filter(({ time }) => time > since)
      .map(({ amount, time }) => ({
        amount: toAmount(amount),
        depositDate: new Date(time).toISOString(),
      }))
      .find(({ depositDate }) => !used.includes(depositDate));
  }

  private endOfDay(days: number): string {
    return new Date(new Date(this.clock.now() + days * day).setHours(23, 59, 0, 0)).toISOString();
  }
}
