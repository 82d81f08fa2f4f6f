import type { DatabaseSync } from 'node:sqlite';
import type {
  Account,
  AccountBalance,
  BalancePush,
  FreeBetAccount,
  FreeBetBonus,
  Numbered,
} from '../../app/platform/account/balance-records.ts';
import { countsForBonus, type StakedTicket } from '../../app/platform/account/bonus-conditions.ts';
import { textOf } from '../../app/platform/base/configuration/settings.ts';
import type { Operator } from '../operator.ts';
import type { Clock } from '../server/clock.ts';
import { number, optional, text } from '../server/fields.ts';

/** Converts hundredths into the amount that clients get. */
export const toAmount = (hundredths: number): number => hundredths / 100;
export const toHundredths = (amount: number): number => Math.round(amount * 100);

/** With the time at which the player has got it. */
type StoredBonus = FreeBetBonus & { time?: number };

/** Bonuses that the player has not staked often enough yet. */
export class Bonuses {
  private readonly database: DatabaseSync;
  private readonly clock: Clock;

  constructor(database: DatabaseSync, clock: Clock) {
    this.database = database;
    this.clock = clock;
    database.exec(`CREATE TABLE IF NOT EXISTS bonuses (
      id INTEGER PRIMARY KEY, player TEXT NOT NULL, record TEXT NOT NULL) STRICT`);
  }

  add(player: string, bonus: FreeBetBonus): void {
    this.database
      .prepare('INSERT INTO bonuses (player, record) VALUES (?, ?)')
      .run(player, JSON.stringify({ ...bonus, time: this.clock.now() }));
  }

  of(player: string): FreeBetBonus[] {
    return this.running(player).map(({ bonus }) => bonus);
  }

  /**
   * Counts the stake of a ticket that was placed at this time towards the bonuses that the player had by then and
   * whose conditions the ticket meets. Returns those that it unlocks.
   */
  countStake(player: string, ticket: StakedTicket, stake: number, time: number): FreeBetBonus[] {
    const counted = this.running(player).filter(
      ({ bonus, since }) =>
        countsForBonus(bonus, ticket) && time >= since && time < (bonus.expiryDate ?? Infinity),
    );
    return counted.flatMap(({ id, bonus }) => {
      const diff = toAmount(Math.max(0, toHundredths(Number(bonus.diff)) - stake));
      this.database
        .prepare("UPDATE bonuses SET record = json_set(record, '$.diff', ?) WHERE id = ?")
        .run(diff, id);
      return diff === 0 ? [bonus] : [];
    });
  }

  private running(player: string): { id: number; bonus: FreeBetBonus; since: number }[] {
    return this.database
      .prepare(
        `SELECT id, record FROM bonuses WHERE player = ? AND record ->> '$.diff' > 0 ORDER BY id`,
      )
      .all(player)
      .map(({ id, record }) => {
        // Operators did not always store the time.
        const { time: since = 0, ...bonus } = JSON.parse(String(record)) as StoredBonus;
        return { id: Number(id), bonus, since };
      });
  }

  /** The part of a free-bet balance that cannot be played with yet. */
  blocked(player: string, balance: number): number {
    const bonuses = this.of(player).map(({ bonusAmount }) => toHundredths(Number(bonusAmount)));
    return Math.min(
      bonuses.reduce((sum, amount) => sum + amount, 0),
      balance,
    );
  }
}

export function balancesDomain(operator: Operator): void {
  const { api, configuration } = operator;
  const { bonuses, ledger, players } = operator.accounts;

  /** The cash account. */
  api.get('/ovix/account/balance', (call): Numbered<AccountBalance> => {
    const { uuid } = players.caller(call);
    const state = ledger.state(uuid, 'cash');
    return {
      balance: toAmount(state.balance),
      reserved: toAmount(state.reserved),
      ccy: textOf('B_VALUTA', configuration),
      userUuid: uuid,
      lscn: String(state.version),
    };
  });

  /** The account for free bets. Null when the player has none. */
  api.get('/ovix/account/free-bet', (call): Numbered<FreeBetAccount> | null => {
    const { uuid } = players.caller(call);
    const state = ledger.state(uuid, 'freebet');
    // An account exists from its first movement on.
    if (state.version === 0) return null;
    const running = bonuses.of(uuid);
    return {
      balance: toAmount(state.balance),
      freebetTotalBonusInfo: running.length
        ? {
            totalBlockedAmount: toAmount(bonuses.blocked(uuid, state.balance)),
            freebetBonusInfoList: running,
          }
        : null,
      lscn: String(state.version),
    };
  });

  ledger.onMoved((player, account) => {
    if (account === 'loyalty') return;
    const { balance, reserved, version } = ledger.state(player, account);
    players.tell(player, {
      kind: 'balance',
      account,
      balance: toAmount(balance),
      reserved: toAmount(reserved),
      lscn: String(version),
    } satisfies BalancePush);
  });

  api.control('balance', 'set', (body) => {
    const player = players.named(text(body, 'player')).uuid;
    const account = (optional(text, body, 'account') ?? 'cash') as Account;
    const amount = toHundredths(number(body, 'amount')) - ledger.state(player, account).balance;
    const [type, details] = [amount < 0 ? 'OUT' : 'IN', { isGiven: true }];
    ledger.settle((book) => book({ player, account, amount, type, details }));
  });
  // Sends a message to the client without booking anything, as a late message would look.
  api.control('balance', 'push', (body) => {
    players.tell(players.named(text(body, 'player')).uuid, {
      kind: 'balance',
      account: (optional(text, body, 'account') ?? 'cash') as Account,
      balance: number(body, 'amount'),
      reserved: 0,
      lscn: text(body, 'lscn'),
    });
  });
}
