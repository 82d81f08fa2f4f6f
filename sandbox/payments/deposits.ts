import { randomUUID } from 'node:crypto';
import type { DatabaseSync } from 'node:sqlite';
import { waitsForApproval } from '../../app/platform/account/player-records.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import type {
  DepositRequest,
  PayInMethod,
  PayInReply,
} from '../../app/platform/payments/deposit-records.ts';
import type { Accounts } from '../account/account-domain.ts';
import { toAmount, toHundredths } from '../account/balances.ts';
import type { Book, Movement } from '../account/ledger.ts';
import { movementId } from '../account/money-results.ts';
import type { News } from '../account/notifications.ts';
import type { Player } from '../account/players.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import type { Clock } from '../server/clock.ts';
import { flag, optional, text } from '../server/fields.ts';
import { inLanguage, moment, money, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { PayInRewards } from './pay-in-rewards.ts';

/** For this long a player may take on a card page, or with a code. */
const patienceMs = 15 * 60_000;

const texts = {
  unfinished: {
    sr: 'Uplata je moguća kada završite registraciju.',
    en: 'You can pay in once you have finished your registration.',
  },
  approval: {
    sr: 'Uplata je moguća kada Vaša registracija bude odobrena.',
    en: 'You can pay in once your registration is approved.',
  },
  declined: { sr: 'Banka je odbila uplatu.', en: 'Your bank has declined the payment.' },
  tooLate: {
    sr: 'Uplata nije potvrđena na vreme. Ako je banka ipak skinula novac, stići će na Vaš račun ili će Vam biti vraćen.',
    en: 'The payment was not confirmed in time. If your bank has charged it all the same, the money will be put on your account or sent back.',
  },
  neverArrived: {
    sr: 'Uplata nije izvršena: zahtev nije stigao do nas.',
    en: 'Nothing was paid in: the request never reached us.',
  },
} satisfies Record<string, Localised>;

const paidIn = { sr: 'Uplata na račun', en: 'Payment into your account' };

const sentBack = (sum: string, reason: Localised): News => ({
  title: { sr: 'Uplata je vraćena', en: 'Payment sent back' },
  body: {
    sr: `Vraćamo Vam ${sum}. ${inLanguage(reason, 'sr')}`,
    en: `We are sending ${sum} back to you. ${inLanguage(reason, 'en')}`,
  },
});

/** How a provider answers the next payment, whatever the card. */
export interface NextResult {
  result: 'paid' | 'declined' | 'error' | 'no-answer';
  text?: string;
}

/** Ways to pay in without the client. */
export type PaidElsewhere = 'bank-account' | 'betting-shop' | 'vcash';

export interface Deposit {
  uuid: string;
  player: string;
  method: PayInMethod | PaidElsewhere;
  /** In hundredths. */
  amount: number;
  /**
   * "overdue" was not confirmed in time, and "failed" was refused by the bank, which may still report that it has
   * taken the money. "returned" is money that goes back to the player.
   */
  state: 'open' | 'paid' | 'returned' | 'failed' | 'overdue';
  /** In which the player reads the result. */
  language: string;
  /** Fields of the record that the client shows. */
  record: DepositRequest;
}

/** How a provider says that a deposit has ended. */
export interface DepositEnd {
  isPaid: boolean;
  message?: Localised;
  record?: DepositRequest;
  /** In hundredths. Missing when the player cannot change the amount with the provider. */
  amount?: number;
}

/** A deposit as it is stored. */
interface Row extends Deposit {
  movement: string;
  begun: number;
}

/** An amount in hundredths; undefined when the text is not exactly one. */
export function readHundredths(text: string | null): number | undefined {
  return /^\d{1,9}(\.\d{1,2})?$/.test(text ?? '') ? toHundredths(Number(text)) : undefined;
}

/** Until his registration is finished a player can neither bet nor withdraw, so his money would be stuck. */
function registrationText({ registrationStatus }: Player): Localised | undefined {
  if (registrationStatus === null) return undefined;
  return registrationStatus === waitsForApproval ? texts.approval : texts.unfinished;
}

/**
 * Pay-ins that a provider takes part in. Only his word ends them, never that of a browser, and their money is booked
 * once, however often he reports it.
 */
export class Deposits {
  readonly rewards: PayInRewards;
  private readonly database: DatabaseSync;
  private readonly accounts: Accounts;
  private readonly clock: Clock;
  private readonly next = new Map<PayInMethod, NextResult>();

  constructor(database: DatabaseSync, accounts: Accounts, clock: Clock) {
    this.database = database;
    this.accounts = accounts;
    this.clock = clock;
    this.rewards = new PayInRewards(database, accounts, clock);
    database.exec(`CREATE TABLE IF NOT EXISTS deposits (
      uuid TEXT PRIMARY KEY, movement TEXT NOT NULL UNIQUE, player TEXT NOT NULL,
      method TEXT NOT NULL, amount INTEGER NOT NULL, state TEXT NOT NULL, record TEXT NOT NULL,
      language TEXT NOT NULL, begun INTEGER NOT NULL) STRICT`);
  }

  setNext(method: PayInMethod, result: NextResult): void {
    this.next.set(method, result);
  }

  takeNext(method: PayInMethod): NextResult | undefined {
    const result = this.next.get(method);
    this.next.delete(method);
    return result;
  }

  /**
   * The text for a player who may not pay in this amount (in hundredths). Every way in asks this before it
   * books money.
   */
  findReason(uuid: string, amount: number): Localised | undefined {
    const player = this.accounts.players.get(uuid);
    return (
      this.accounts.breaks.findReason(player) ??
      registrationText(player) ??
      this.accounts.limits.findReached(player, 'deposite', amount)
    );
  }

  /** Begins a pay-in, or finds the one that this movement has begun before. */
  begin(
    movement: string,
    {
      uuid = randomUUID(),
      player,
      method,
      amount,
      language,
    }: Omit<Deposit, 'uuid' | 'state' | 'record'> & { uuid?: string },
  ): Deposit {
    const known = this.findBy('movement', movement);
    if (known) return known;
    const now = this.clock.now();
    const record = {
      uuid,
      amount: toAmount(amount),
      currency: { ccy: 'RSD' },
      requestDate: inLanguage(moment(now), language),
    };
    this.database
      .prepare("INSERT INTO deposits VALUES (?, ?, ?, ?, ?, 'open', ?, ?, ?)")
      .run(uuid, movement, player, method, amount, JSON.stringify(record), language, now);
    return this.find(uuid)!;
  }

  find(uuid: string): Deposit | undefined {
    return this.findBy('uuid', uuid);
  }

  /** The same, for somebody who wants to know whether it has ended. */
  check(uuid: string): Deposit | undefined {
    const movement = this.findBy('uuid', uuid)?.movement;
    if (movement) this.stateOf(movement);
    return this.find(uuid);
  }

  /** For a deposit whose id no page shows. */
  findNewest(): string {
    const row = this.database.prepare('SELECT uuid FROM deposits ORDER BY rowid DESC').get();
    return String(row?.['uuid']);
  }

  /** The pay-in that this movement has begun. */
  findStarted(movement: string): Deposit | undefined {
    return this.findBy('movement', movement);
  }

  /** Null while the player still has to confirm the pay-in, undefined when nothing is known about it. */
  stateOf(movement: string): null | undefined {
    const deposit = this.findBy('movement', movement);
    if (deposit?.state !== 'open') return undefined;
    if (this.clock.now() - deposit.begun < patienceMs) return null;
    this.end(deposit, 'overdue', { message: texts.tooLate });
    return undefined;
  }

  /**
   * Takes a provider's report about a pay-in. A second one changes nothing, unless it brings money after a failure.
   * Money for a player who may not pay in any more goes back.
   */
  finish(uuid: string, { isPaid, message, record, amount }: DepositEnd): Deposit {
    const deposit = this.findBy('uuid', uuid);
    if (!deposit) throw new Refusal(404, 'There is no such deposit');
    const { player, state } = deposit;
    if (state === 'paid' || state === 'returned' || (state === 'failed' && !isPaid)) return deposit;
    if (isPaid) {
      const paid = amount ?? deposit.amount;
      const reason = this.findReason(player, paid);
      this.end(deposit, reason ? 'returned' : 'paid', { message: reason, record, amount });
      // After a failure or too late no screen waits any more, and none says that money goes back.
      if (reason || state !== 'open') this.announce(player, paid, reason);
    } else {
      this.end(deposit, 'failed', { message: message ?? texts.declined, record, amount });
    }
    return this.find(uuid)!;
  }

  /** Tells the player of money that is on his account without his doing, or goes back for this reason. */
  announce(player: string, amount: number, reason?: Localised): void {
    const sum = money(toAmount(amount));
    this.accounts.notify(player, reason ? sentBack(sum, reason) : { title: paidIn, body: sum });
  }

  /** Books money that a player has paid in, and what the promotions add to it. */
  bookPayIn(payIn: Pick<Movement, 'player' | 'amount' | 'details'>, book: Book): void {
    this.rewards.reward(payIn, book);
    book({ ...payIn, account: 'cash', type: 'IN' });
  }

  /** The money, the answer for the client and the state change together. */
  private end(
    deposit: Row,
    state: Exclude<Deposit['state'], 'open'>,
    { message, record, amount = deposit.amount }: Omit<DepositEnd, 'isPaid'>,
  ): void {
    const { uuid, player, method, language, movement } = deposit;
    const { ledger, moneyResults, players } = this.accounts;
    const isPaid = state === 'paid';
    const status = isPaid ? 0 : 1;
    const full = { ...deposit.record, ...record, amount: toAmount(amount), status };
    const reply: PayInReply = message
      ? refused(inLanguage(message, language), full)
      : accepted('', full);
    ledger.settle((book) => {
      if (isPaid) {
        const details = { method, depositUuid: uuid };
        this.bookPayIn({ player, amount, details }, book);
      }
      this.database
        .prepare('UPDATE deposits SET state = ?, record = ?, amount = ? WHERE uuid = ?')
        .run(state, JSON.stringify(full), amount, uuid);
      // An id has only one answer. The client has had it when the money comes later, or when it has sent the same
      // id for something else. The money is booked all the same.
      if (!moneyResults.find(movement)) moneyResults.save(movement, reply);
    });
    if (isPaid && method === 'allsecure') {
      const news = { paymentChannel: 'ALLSECURE', amount: toAmount(amount), depositUuid: uuid };
      players.tell(player, { kind: 'deposit', ...news });
    }
  }

  private findBy(column: 'uuid' | 'movement', value: string): Row | undefined {
    const row = this.database.prepare(`SELECT * FROM deposits WHERE ${column} = ?`).get(value);
    if (!row) return undefined;
    const record = JSON.parse(String(row['record'])) as DepositRequest;
    return { ...(row as unknown as Row), record };
  }
}

export function depositsDomain(operator: Operator): void {
  const { api, accounts, deposits } = operator;
  const { moneyResults, players } = accounts;
  operator.every(1000, () => deposits.rewards.payWaiting());

  /**
   * What became of a pay-in. Null while the player still has to confirm it. Needs no session, because it may have
   * ended since the player has paid in.
   */
  api.post(
    '/ovix/payments/deposits/result',
    (call): Promise<OvixResponse<DepositRequest | number>> | null => {
      const id = movementId(call);
      if (deposits.stateOf(id) === null) return null;
      return moneyResults.once(id, () => refused(inLanguage(texts.neverArrived, call.language)));
    },
  );

  /** The record of a pay-in, with the answer of the bank once it has come. */
  api.get('/ovix/payments/deposits/:uuid', (call): DepositRequest => {
    const deposit = deposits.check(call.params['uuid']);
    if (deposit?.player !== players.caller(call).uuid) {
      throw new Refusal(404, 'There is no such deposit');
    }
    return deposit.record;
  });

  api.control('deposit', 'set-next', (body) => {
    const result = text(body, 'result') as NextResult['result'];
    deposits.setNext(text(body, 'method') as PayInMethod, {
      result,
      text: optional(text, body, 'text'),
    });
  });
  api.control('deposit', 'finish', (body) => {
    const uuid = optional(text, body, 'uuid') ?? deposits.findNewest();
    const { state } = deposits.finish(uuid, { isPaid: flag(body, 'paid') });
    return { state };
  });
}
