/*
 * Lets one player send money to another by means of a ten-digit code. Asking for a code checks the
 * sender, stores the transfer and sends him news with the code, but books nothing. The money moves
 * when a receiver enters the code: the captcha and the transfer are checked, then one settlement
 * of the ledger takes the amount from the sender, gives it to the receiver, marks the code as
 * taken and saves the reply. Because the sender can spend his money in between, his balance
 * matters at both ends.
 */
import { randomInt, randomUUID } from 'node:crypto';
import type { DatabaseSync } from 'node:sqlite';
import { isVerified } from '../../app/platform/account/player-records.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import { numberOf, type QuantityName } from '../../app/platform/base/configuration/settings.ts';
import type {
  TransferCode,
  TransferConfirmation,
  TransferReply,
  TransferRequest,
} from '../../app/platform/payments/transfer-records.ts';
import { toAmount, toHundredths } from '../account/balances.ts';
import { InsufficientFunds } from '../account/ledger.ts';
import { movementId } from '../account/money-results.ts';
import type { Player, Players } from '../account/players.ts';
import type { Operator } from '../operator.ts';
import { Captcha } from '../outside/captcha.ts';
import type { Call } from '../server/api.ts';
import type { Clock } from '../server/clock.ts';
import { text } from '../server/fields.ts';
import { inLanguage, moment, money, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { readHundredths } from './deposits.ts';

const hourMs = 3_600_000;
/** The parameter OVIX_TRANSFER_CONFIRM_TIME names the same time to the players. */
const lifetimeMs = 24 * hourMs;

/** A transfer that waits for its receiver, or has found him. */
interface Transfer {
  /**
   * What the receiver types in. It is stored without blanks.
   */
  code: string;
  /**
   * Identifies the transfer in the ledger, where both movements carry it in place of the code.
   */
  uuid: string;
  /**
   * The uuid of the player who pays, not his name.
   */
  sender: string;
  /** In hundredths. */
  amount: number;
  /**
   * In milliseconds. The code is already invalid at this very moment.
   */
  expires: number;
  taken: 0 | 1;
}

/**
 * Ten digits, like the codes that newCode draws. "own" belongs to the player "demo", so that he
 * can see the refusal of his own code.
 */
export const demoTransferCodes = {
  open: '2000200020',
  expired: '3000300030',
  own: '4000400040',
};

/**
 * With `satisfies` each text is checked while the keys stay known, so a misspelt reason does not
 * compile.
 */
const refusals = {
  notVerified: {
    sr: 'Prenos je moguć kada završite registraciju i potvrdite identitet.',
    en: 'Transfers are possible once you have finished your registration and verified your identity.',
  },
  notEnough: {
    sr: 'Na Vašem računu nema dovoljno novca.',
    en: 'There is not enough money on your account.',
  },
  unknown: { sr: 'Ovaj kod ne postoji.', en: 'There is no such code.' },
  own: {
    sr: 'Ovo je Vaš kod. Pošaljite ga igraču koji treba da dobije novac.',
    en: 'This is your own code. Send it to the player who is to get the money.',
  },
  used: { sr: 'Ovaj kod je već iskorišćen.', en: 'This code has been used already.' },
  expired: { sr: 'Ovaj kod je istekao.', en: 'This code has expired.' },
  senderNotVerified: {
    sr: 'Pošiljalac trenutno ne može da šalje novac.',
    en: 'The sender cannot send money at the moment.',
  },
  senderCannotPay: {
    sr: 'Pošiljalac trenutno nema dovoljno novca na računu.',
    en: 'The sender does not have enough money on his account at the moment.',
  },
  captcha: {
    sr: 'Prenos nije izvršen. Potvrdite ponovo da niste robot.',
    en: 'Nothing was transferred. Please confirm again that you are no robot.',
  },
  neverArrived: {
    sr: 'Prenos nije izvršen: zahtev nije stigao do nas.',
    en: 'Nothing was transferred: the request never reached us.',
  },
} satisfies Record<string, Localised>;

/**
 * The amount is in whole units here, unlike in a Transfer. `about` holds the code, the same value
 * that is given to accounts.retract once the money has moved.
 */
function newsAbout(code: string, amount: number, expires: number) {
  const { sr, en } = moment(expires);
  return {
    title: { sr: `Kod za prenos ${money(amount)}`, en: `Code for sending ${money(amount)}` },
    body: { sr: `${code}, važi do ${sr}`, en: `${code}, valid until ${en}` },
    about: code,
  };
}

/**
 * Both limits are in whole units, as the settings give them.
 */
const outsideLimits = (min: number, max: number): Localised => ({
  sr: `Možete da pošaljete od ${money(min)} do ${money(max)}.`,
  en: `You can send from ${money(min)} to ${money(max)}.`,
});

class Transfers {
  private readonly database: DatabaseSync;
  private readonly clock: Clock;

  constructor(database: DatabaseSync, clock: Clock) {
    this.database = database;
    this.clock = clock;
    database.exec(`CREATE TABLE IF NOT EXISTS transfers (
      code TEXT PRIMARY KEY, uuid TEXT NOT NULL, sender TEXT NOT NULL, amount INTEGER NOT NULL,
      expires INTEGER NOT NULL, taken INTEGER NOT NULL) STRICT`);
  }

  /**
   * A code and a lifetime are passed in for the samples alone; a player's request leaves both to
   * the defaults, which are worked out anew at each call. A negative lifetime makes a code that
   * has expired from the start.
   */
  create(sender: string, amount: number, code = this.newCode(), lifetime = lifetimeMs): string {
    // A code that exists already keeps its row. The samples therefore survive a new start with
    // their first expiry and, once taken, stay taken.
    this.database
      .prepare('INSERT OR IGNORE INTO transfers VALUES (?, ?, ?, ?, ?, 0)')
      .run(code, randomUUID(), sender, amount, this.clock.now() + lifetime);
    return code;
  }

  /** Players type blanks into the code, or leave them out. */
  find(code: string): Transfer | undefined {
    // "2000 2000 20" is found as 2000200020.
    return this.database
      .prepare('SELECT * FROM transfers WHERE code = ?')
      .get(code.replace(/\s/g, '')) as Transfer | undefined;
  }

  markTaken({ code }: Transfer): void {
    this.database.prepare('UPDATE transfers SET taken = 1 WHERE code = ?').run(code);
  }

  expire(code: string): void {
    // The present moment is enough, because findReason refuses a code as soon as its expiry is
    // reached, not just after it.
    this.database
      .prepare('UPDATE transfers SET expires = ? WHERE code = ?')
      .run(this.clock.now(), code);
  }

  private newCode(): string {
    // The upper bound is excluded, so the number lies between 1,000,000,000 and 9,999,999,999 and
    // has ten digits without a leading zero.
    const code = String(randomInt(1e9, 1e10));
    // Draws again while the code is in the table. Taken and expired transfers keep their rows, so
    // their codes are not given out a second time either.
    return this.find(code) ? this.newCode() : code;
  }
}

/** Money that one player sends to another. It moves when the receiver enters the sender's code. */
export function transfersDomain(operator: Operator): void {
  const { api, accounts, clock, database } = operator;
  const transfers = new Transfers(database, clock);
  // Runs at each start, which is harmless because create skips the codes that are there.
  addDemoTransfers(transfers, accounts.players);
  sending(operator, transfers);
  taking(operator, transfers);

  /**
   * What became of sending or taking a transfer. Needs no session, because it may have ended since the player has
   * sent his request.
   */
  api.post('/ovix/payments/transfers/result', (call) =>
    accounts.moneyResults.once(movementId(call), () => refuse(call, refusals.neverArrived)),
  );

  api.control('transfer', 'expire', (body) => transfers.expire(text(body, 'code')));
}

function addDemoTransfers(transfers: Transfers, players: Players): void {
  const sender = players.named('foreign').uuid;
  transfers.create(sender, 50_000, demoTransferCodes.open, 365 * lifetimeMs);
  // Expired an hour before it was created.
  transfers.create(sender, 50_000, demoTransferCodes.expired, -hourMs);
  transfers.create(players.named('demo').uuid, 50_000, demoTransferCodes.own, 365 * lifetimeMs);
}

function sending(operator: Operator, transfers: Transfers): void {
  const { api, accounts, clock, configuration } = operator;
  const { ledger, moneyResults, players } = accounts;
  // A setting without a number counts as 0. For the maximum this means that no amount above 0 can
  // be sent.
  const limit = (name: QuantityName) => numberOf(name, configuration) ?? 0;

  // Looks at the identity first, then the limits, then the balance, and returns the first reason
  // it meets. Undefined means that the code may be given out.
  function findReason(player: Player, amount: number): Localised | undefined {
    if (!isVerified(player)) return refusals.notVerified;
    const [min, max] = [limit('OVIX_MIN_TRANSFER_AMOUNT'), limit('OVIX_MAX_TRANSFER_AMOUNT')];
    // The amount is in hundredths and the limits are not, so they are converted for the comparison
    // but go into the text as they are. Both limits are themselves allowed.
    if (amount < toHundredths(min) || amount > toHundredths(max)) return outsideLimits(min, max);
    // This is a look at the balance, not a reservation. A player with 500 can ask for two codes of
    // 500 each; whether he can pay is decided when a code is taken.
    return amount > ledger.state(player.uuid, 'cash').balance ? refusals.notEnough : undefined;
  }

  /** Asks for a code with which another player can take money. */
  api.post<TransferRequest>('/ovix/payments/transfers', (call): Promise<TransferReply> => {
    const player = players.caller(call);
    // An amount that cannot be read counts as 0 and is then left to the lower limit.
    const amount = readHundredths(text(call.body, 'amount')) ?? 0;
    return moneyResults.once(movementId(call), () => {
      const reason = findReason(player, amount);
      if (reason) return refuse(call, reason);
      const code = transfers.create(player.uuid, amount);
      // The client shows the code only until the player leaves the page.
      const news = newsAbout(code, toAmount(amount), clock.now() + lifetimeMs);
      accounts.notify(player.uuid, news);
      // The code travels as the content of the accepted reply.
      return { oVixResponse: accepted(code) };
    });
  });
}

function taking(operator: Operator, transfers: Transfers): void {
  const { api, accounts, clock, deposits } = operator;
  const { ledger, moneyResults, players } = accounts;
  const captcha = new Captcha(operator);

  // The order decides which reason is told: the sender hears that the code is his own even after
  // it was used, and a used code is called used even when it has expired too. The sender's balance
  // is not looked at here, since the booking finds that out.
  function findReason(player: Player, transfer: Transfer): Localised | undefined {
    if (transfer.sender === player.uuid) return refusals.own;
    if (transfer.taken) return refusals.used;
    if (transfer.expires <= clock.now()) return refusals.expired;
    // He was when he asked for the code, but that may be a day ago.
    if (!isVerified(players.get(transfer.sender))) return refusals.senderNotVerified;
    if (!isVerified(player)) return refusals.notVerified;
    // For the receiver the transfer is money coming in, so the rules for deposits apply to him.
    return deposits.findReason(player.uuid, transfer.amount);
  }

  /** Throws `InsufficientFunds` when the sender has spent the money meanwhile. */
  function move(transfer: Transfer, receiver: string, id: string): TransferConfirmation {
    const { amount, sender, uuid } = transfer;
    const reply: TransferConfirmation = {
      oVixResponse: accepted(),
      transferRequest: { amount: toAmount(amount), currency: { ccy: 'din' } },
    };
    ledger.settle((book) => {
      // Both movements share the uuid as their `transfer` detail. The list of transactions turns
      // it into TO_PLAYER for the negative amount and FROM_PLAYER for the positive one.
      const movement = { account: 'cash', details: { transfer: uuid } } as const;
      // The same amount leaves and arrives: a transfer of 50,000 hundredths is booked as -50,000
      // here and as 50,000 below, and the reply names it as 500.
      book({ ...movement, player: sender, amount: -amount, type: 'OUT' });
      book({ ...movement, player: receiver, amount, type: 'IN' });
      // Marking the code and saving the reply belong to the same settlement as the bookings. If a
      // booking throws, neither line is reached and the code can still be taken later.
      transfers.markTaken(transfer);
      moneyResults.save(id, reply);
    });
    // Its code no longer gets any money.
    accounts.retract(sender, transfer.code);
    return reply;
  }

  /** Takes the money of a transfer. Only now it leaves the sender's account. */
  api.post<TransferCode>('/ovix/payments/transfers/confirmations', (call) => {
    const player = players.caller(call);
    const id = movementId(call);
    const code = text(call.body, 'code');
    const answer = text(call.body, 'captchaAnswer');
    return moneyResults.once<TransferConfirmation>(id, () => {
      // Checked before the code is looked up, so a failed captcha says nothing about whether the
      // code exists. It has a status of its own, unlike the refusals below.
      if (!captcha.verify(answer)) {
        const message = inLanguage(refusals.captcha, call.language);
        return { oVixResponse: { ovixResponseStatus: 'CAPTCHA_ERROR', message } };
      }
      const transfer = transfers.find(code);
      const reason = transfer ? findReason(player, transfer) : refusals.unknown;
      // Without a transfer the reason is always `unknown`, which the compiler cannot conclude by
      // itself, hence the exclamation mark. Testing `!transfer` as well narrows the type for the
      // call of move.
      if (!transfer || reason) return refuse(call, reason!);
      try {
        return move(transfer, player.uuid, id);
      } catch (error) {
        // The sender's lack of money becomes an ordinary refusal for the receiver. Any other error
        // is thrown on, so that a real failure does not look like an empty account.
        if (error instanceof InsufficientFunds) return refuse(call, refusals.senderCannotPay);
        throw error;
      }
    });
  });
}

/**
 * Wraps a refusal in the form that the replies about transfers share, in the language of the call.
 */
const refuse = ({ language }: Call, reason: Localised): { oVixResponse: OvixResponse } => ({
  oVixResponse: refused(inLanguage(reason, language)),
});
