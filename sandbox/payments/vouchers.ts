import { randomInt } from 'node:crypto';
import type { DatabaseSync } from 'node:sqlite';
import type { PayInReply, VoucherRequest } from '../../app/platform/payments/deposit-records.ts';
import { GuessLimit, tooOften } from '../account/attempt-limit.ts';
import { toAmount, toHundredths } from '../account/balances.ts';
import { movementId } from '../account/money-results.ts';
import type { Operator } from '../operator.ts';
import { LostAnswer } from '../server/api.ts';
import { number, text } from '../server/fields.ts';
import { inLanguage, moment, money, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';
import { readAmount } from './read-amount.ts';

interface Voucher {
  code: string;
  pin: string;
  /** In hundredths. */
  amount: number;
  /** The player who has paid it in. */
  player: string | null;
}

export const demoVoucher = { code: '700011112222', pin: '1234' };

const refusals: Record<'wrong' | 'used', Localised> = {
  wrong: {
    sr: 'Kod ili PIN nije ispravan. Proverite ih na vaučeru.',
    en: 'The code or the PIN is wrong. Please check them on the voucher.',
  },
  used: { sr: 'Ovaj vaučer je već iskorišćen.', en: 'This voucher has been used already.' },
};

const paid = (amount: number): Localised => ({
  sr: `Vaučer je uplaćen na Vaš račun: ${money(amount)}.`,
  en: `The voucher was paid into your account: ${money(amount)}.`,
});

/** For the player who has his money already. */
const usedByYou = (amount: number, time: number): Localised => {
  const { sr, en } = moment(time);
  return {
    sr: `Ovaj vaučer ste već iskoristili: ${money(amount)} je uplaćeno na Vaš račun ${sr}.`,
    en: `You have used this voucher already: ${money(amount)} was paid into your account on ${en}.`,
  };
};

/** Players type blanks and hyphens, or leave them out. */
const toPlain = (code: string): string => code.replace(/[^\da-z]/gi, '').toUpperCase();

class Vouchers {
  private readonly database: DatabaseSync;

  constructor(database: DatabaseSync) {
    this.database = database;
    database.exec(`CREATE TABLE IF NOT EXISTS vouchers (
      code TEXT PRIMARY KEY, pin TEXT NOT NULL, amount INTEGER NOT NULL, player TEXT) STRICT`);
  }

  create(code: string, pin: string, amount: number, player: string | null = null): void {
    this.database
      .prepare('INSERT OR IGNORE INTO vouchers (code, pin, amount, player) VALUES (?, ?, ?, ?)')
      .run(toPlain(code), pin, amount, player);
  }

  find(code: string): Voucher | undefined {
    return this.database.prepare('SELECT * FROM vouchers WHERE code = ?').get(toPlain(code)) as
      Voucher | undefined;
  }

  markUsed(code: string, player: string): void {
    this.database.prepare('UPDATE vouchers SET player = ? WHERE code = ?').run(player, code);
  }
}

export function vouchersDomain(operator: Operator): void {
  const vouchers = new Vouchers(operator.database);
  vouchers.create(demoVoucher.code, demoVoucher.pin, 50_000);
  vouchers.create('700033334444', '1234', 50_000, 'somebody else');
  payIns(operator, vouchers);
  seller(operator, vouchers);

  operator.api.control('voucher', 'create', (body) =>
    vouchers.create(text(body, 'code'), text(body, 'pin'), toHundredths(number(body, 'amount'))),
  );
}

function payIns({ api, accounts, clock, deposits }: Operator, vouchers: Vouchers): void {
  const { ledger, moneyResults, players } = accounts;
  const guesses = new GuessLimit(clock, 60_000, 20);

  /** Pays a voucher into the account. */
  api.post<VoucherRequest>('/ovix/payments/vouchers', (call): Promise<PayInReply> => {
    const { uuid: player } = players.caller(call);
    const id = movementId(call);
    const code = text(call.body, 'code');
    const pin = text(call.body, 'pin');
    const refuse = (reason: Localised): PayInReply => refused(inLanguage(reason, call.language));
    return moneyResults.once(id, () => {
      const next = deposits.takeNext('voucher');
      if (next?.result === 'declined' || next?.result === 'error') {
        return next.text === undefined ? refuse(refusals.wrong) : refused(next.text);
      }
      const wait = guesses.take(toPlain(code), call.from);
      if (wait > 0) return refuse(tooOften(wait));
      const voucher = vouchers.find(code);
      if (voucher?.pin !== pin.trim()) return refuse(refusals.wrong);
      guesses.giveBack(voucher.code, call.from);
      if (voucher.player) {
        const payment = ledger
          .movementsOf(player)
          .find(({ details }) => details?.['voucher'] === voucher.code);
        const amount = toAmount(voucher.amount);
        return refuse(payment ? usedByYou(amount, payment.time) : refusals.used);
      }
      const reason = deposits.findReason(player, voucher.amount);
      if (reason) return refuse(reason);

      const amount = toAmount(voucher.amount);
      const reply = accepted(inLanguage(paid(amount), call.language), { amount });
      ledger.settle((book) => {
        const details = { method: 'voucher', voucher: voucher.code };
        deposits.bookPayIn({ player, amount: voucher.amount, details }, book);
        vouchers.markUsed(voucher.code, player);
        moneyResults.save(id, reply);
      });
      if (next?.result === 'no-answer') throw new LostAnswer();
      return reply;
    });
  });
}

/** A page of the world outside, on which players buy vouchers. */
function seller({ outside }: Operator, vouchers: Vouchers): void {
  outside.get('/voucher-seller', () =>
    standInPage(
      'Voucher seller',
      `<form method="post">
        <p><label>Amount <input name="amount" inputmode="decimal" value="500"></label> RSD</p>
        <button>Buy a voucher</button>
      </form>`,
    ),
  );
  outside.post('/voucher-seller', ({ body }) => {
    const amount = readAmount(text(body, 'amount'));
    const code = String(randomInt(1e11, 1e12));
    const pin = String(randomInt(1000, 10_000));
    vouchers.create(code, pin, amount);
    return standInPage(
      'Voucher',
      `<p>${escape(money(toAmount(amount)))}</p>
      <p>Code: <b>${code.replace(/(\d{4})(?=\d)/g, '$1 ')}</b></p>
      <p>PIN: <b>${pin}</b></p>
      <p><a href="/voucher-seller">Buy another one</a></p>`,
    );
  });
}
