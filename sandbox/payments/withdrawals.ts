import { randomInt, randomUUID } from 'node:crypto';
import type { DatabaseSync } from 'node:sqlite';
import type { WithdrawalOrigin } from '../../app/platform/account/balance-records.ts';
import type { Accounts } from '../account/account-domain.ts';
import { toAmount } from '../account/balances.ts';
import { InsufficientFunds, type Movement } from '../account/ledger.ts';
import type { Clock } from '../server/clock.ts';
import { money, type Localised } from '../server/localised.ts';

export type WithdrawalMethod = 'bank-account' | 'betting-shop' | 'atm';

/**
 * "approved" is still on its way to the player, but he can no longer cancel it. "handed-out" is in his hands,
 * and the operator waits for the report.
 */
export type WithdrawalState =
  'open' | 'approved' | 'handed-out' | 'paid' | 'cancelled' | 'sent-back';

export interface Withdrawal {
  uuid: string;
  player: string;
  method: WithdrawalMethod;
  /** In hundredths. */
  amount: number;
  /** The part of it that is kept apart on the account meanwhile: all or nothing. */
  blocked: number;
  /** Eight digits with which a shop or an ATM pays out. */
  code: string | null;
  location: string | null;
  account: string;
  state: WithdrawalState;
  begun: number;
}

/** What the player decides about it. */
export type NewWithdrawal = Pick<
  Withdrawal,
  'player' | 'method' | 'amount' | 'location' | 'account'
>;

export const methodOf: Record<WithdrawalOrigin, WithdrawalMethod> = {
  PAYOUT_BANK_ACCOUNT: 'bank-account',
  PAYOUT_BETTING_SHOP: 'betting-shop',
  PAYOUT_ATM: 'atm',
};

export const originOf = (wanted: WithdrawalMethod): WithdrawalOrigin | undefined =>
  (Object.keys(methodOf) as WithdrawalOrigin[]).find((origin) => methodOf[origin] === wanted);

const news = {
  paid: { sr: 'Isplata je izvršena', en: 'Your withdrawal is paid' },
  sentBack: { sr: 'Isplata nije uspela', en: 'Your withdrawal has failed' },
} satisfies Record<string, Localised>;

const isRunning = "state IN ('open', 'approved', 'handed-out')";

/** Money on its way to the players. Each player has one withdrawal at a time, and each is paid once. */
export class Withdrawals {
  private readonly database: DatabaseSync;
  private readonly accounts: Accounts;
  private readonly clock: Clock;

  constructor(database: DatabaseSync, accounts: Accounts, clock: Clock) {
    this.database = database;
    this.accounts = accounts;
    this.clock = clock;
    database.exec(`CREATE TABLE IF NOT EXISTS withdrawals (
      uuid TEXT PRIMARY KEY, player TEXT NOT NULL, method TEXT NOT NULL, amount INTEGER NOT NULL,
      blocked INTEGER NOT NULL, code TEXT UNIQUE, location TEXT, account TEXT NOT NULL,
      state TEXT NOT NULL, begun INTEGER NOT NULL) STRICT;
      -- An older database may have it for other states.
      DROP INDEX IF EXISTS running_withdrawal;
      CREATE UNIQUE INDEX running_withdrawal ON withdrawals (player) WHERE ${isRunning}`);
  }

  /** The player's one withdrawal that is not paid yet. */
  findOpen(player: string): Withdrawal | undefined {
    return this.database
      .prepare(`SELECT * FROM withdrawals WHERE player = ? AND ${isRunning}`)
      .get(player) as Withdrawal | undefined;
  }

  /** All that wait for this way of paying, the oldest first. */
  listOpen(method: WithdrawalMethod): Withdrawal[] {
    return this.database
      .prepare(`SELECT * FROM withdrawals WHERE method = ? AND ${isRunning} ORDER BY begun`)
      .all(method) as unknown as Withdrawal[];
  }

  /** By its id, or by the code that the player tells at the shop or types at the ATM. */
  find(key: string): Withdrawal | undefined {
    return this.database
      .prepare('SELECT * FROM withdrawals WHERE uuid = ?1 OR code = ?2')
      .get(key, key.replace(/\D/g, '')) as Withdrawal | undefined;
  }

  /**
   * Takes the money off the balance. `save` stores the reply to the player together with that. Throws
   * `InsufficientFunds` when the balance is too low.
   */
  begin(
    request: NewWithdrawal,
    { isBlocking, save }: { isBlocking: boolean; save: (withdrawal: Withdrawal) => void },
  ): Withdrawal {
    const withdrawal: Withdrawal = {
      ...request,
      uuid: randomUUID(),
      blocked: isBlocking ? request.amount : 0,
      code: request.method === 'bank-account' ? null : this.newCode(),
      state: 'open',
      begun: this.clock.now(),
    };
    if (this.accounts.ledger.state(request.player, 'cash').balance < request.amount) {
      throw new InsufficientFunds();
    }
    const { uuid, player, method, amount, blocked, code, location, account, begun } = withdrawal;
    this.accounts.ledger.settle((book) => {
      book(movementOf(withdrawal, -blocked, blocked));
      this.database
        .prepare("INSERT INTO withdrawals VALUES (?, ?, ?, ?, ?, ?, ?, ?, 'open', ?)")
        .run(uuid, player, method, amount, blocked, code, location, account, begun);
      save(withdrawal);
    });
    return withdrawal;
  }

  /** From now on the player can no longer cancel it. */
  approve(uuid: string): void {
    this.database
      .prepare("UPDATE withdrawals SET state = 'approved' WHERE uuid = ? AND state = 'open'")
      .run(uuid);
  }

  /** The player has the money, but the report about it comes later. */
  handOut(uuid: string): void {
    this.database
      .prepare(`UPDATE withdrawals SET state = 'handed-out' WHERE uuid = ? AND ${isRunning}`)
      .run(uuid);
  }

  /**
   * Pays out, by id or code. Returns the withdrawal that this call has paid, and undefined when there was
   * nothing to pay: an unknown code, a second report, or money that the player has spent before he got it.
   */
  payOut(key: string): Withdrawal | undefined {
    const withdrawal = this.find(key);
    if (!withdrawal) return undefined;
    const { amount, blocked } = withdrawal;
    try {
      return this.end(withdrawal, 'paid', blocked - amount, news.paid);
    } catch (error) {
      if (!(error instanceof InsufficientFunds)) throw error;
      this.sendBack(withdrawal.uuid);
      return undefined;
    }
  }

  /** Gives the money back to the player, whom nobody could pay. */
  sendBack(uuid: string): Withdrawal | undefined {
    const withdrawal = this.find(uuid);
    return withdrawal && this.end(withdrawal, 'sent-back', withdrawal.blocked, news.sentBack);
  }

  /** For the player himself. `save` stores the reply to him together with the money. */
  cancel(withdrawal: Withdrawal, save: () => void): void {
    this.end(withdrawal, 'cancelled', withdrawal.blocked, undefined, save);
  }

  /** `amount` changes the balance. Nothing happens when the withdrawal has ended before. */
  private end(
    withdrawal: Withdrawal,
    state: WithdrawalState,
    amount: number,
    title?: Localised,
    save?: () => void,
  ): Withdrawal | undefined {
    const { uuid, player, blocked } = withdrawal;
    if (this.findOpen(player)?.uuid !== uuid) return undefined;
    const isOwed = withdrawal.state === 'handed-out';
    this.accounts.ledger.settle((book) => {
      book({ ...movementOf(withdrawal, amount, -blocked), isOwed });
      this.database.prepare('UPDATE withdrawals SET state = ? WHERE uuid = ?').run(state, uuid);
      save?.();
    });
    // Its code no longer gets any money.
    this.accounts.retract(player, uuid);
    if (title) {
      const body = money(toAmount(withdrawal.amount));
      this.accounts.notify(player, { title, body, withdrawalUuid: uuid });
    }
    return { ...withdrawal, state };
  }

  private newCode(): string {
    const code = String(randomInt(1e7, 1e8));
    return this.find(code) ? this.newCode() : code;
  }
}

const movementOf = (
  { uuid, player, method }: Withdrawal,
  amount: number,
  reserved: number,
): Movement => ({
  player,
  account: 'cash',
  amount,
  reserved,
  type: 'OUT',
  details: { withdrawal: uuid, method },
});
