/*
 * Pays money into a player's account when he scans a code, and tells beforehand what a transfer
 * code is worth. The codes lie in a database table, and a payment runs through a fixed row of
 * checks: the player's identity, the code and its state, then the rules for deposits. Only after
 * these is the money booked, the code marked as used and the reply saved, all within one
 * settlement of the ledger. Amounts are in hundredths inside and are converted where they enter or
 * leave.
 */
import { randomUUID } from 'node:crypto';
import type { DatabaseSync } from 'node:sqlite';
import { isVerified } from '../../app/platform/account/player-records.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import { toAmount, toHundredths } from '../account/balances.ts';
import { movementId } from '../account/money-results.ts';
import type { Operator } from '../operator.ts';
import { number, optional, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';

/**
 * The names also serve as parts of the addresses and as the names of the controls, so changing one
 * changes those too.
 */
type Kind = 'qr-voucher' | 'qr-transfer';
/** "broken" fails without a reason. */
type State = 'open' | 'used' | 'expired' | 'broken';

interface QrCode {
  code: string;
  kind: Kind;
  /** In hundredths. */
  amount: number;
  /**
   * Paying turns an open code into a used one. The other states are given when a code is created
   * and do not come about by the passing of time.
   */
  state: State;
}

/**
 * "open" and "broken" have no text here, so both must be ruled out before a state is used as a
 * key.
 */
const refusals: Record<'used' | 'expired' | 'unknown' | 'notVerified', Localised> = {
  used: { sr: 'Ovaj kod je već iskorišćen.', en: 'This code has been used already.' },
  expired: { sr: 'Ovaj kod je istekao.', en: 'This code has expired.' },
  unknown: { sr: 'Ovaj kod ne postoji.', en: 'There is no such code.' },
  notVerified: {
    sr: 'Završite registraciju i potvrdite identitet da biste uplatili novac.',
    en: 'Finish your registration and verify your identity to pay money in.',
  },
};

/** Codes that stand for money. Each pays once, into the account of the player who scans it. */
class QrCodes {
  private readonly database: DatabaseSync;

  constructor(database: DatabaseSync) {
    this.database = database;
    database.exec(`CREATE TABLE IF NOT EXISTS qr_codes (
      code TEXT PRIMARY KEY, kind TEXT NOT NULL, amount INTEGER NOT NULL,
      state TEXT NOT NULL) STRICT`);
  }

  /**
   * A code that exists already is left as it is. The sample codes are created at every start, and
   * one that was used before stays used instead of paying again. The code is returned in either
   * case.
   */
  create(kind: Kind, amount: number, state: State = 'open', code: string = randomUUID()): string {
    this.database
      .prepare('INSERT OR IGNORE INTO qr_codes (code, kind, amount, state) VALUES (?, ?, ?, ?)')
      .run(code, kind, amount, state);
    return code;
  }

  /**
   * The kind is part of the search, so the code of a voucher is unknown to the address for
   * transfers and the other way round.
   */
  find(kind: Kind, code: string): QrCode | undefined {
    return this.database
      .prepare('SELECT * FROM qr_codes WHERE kind = ? AND code = ?')
      .get(kind, code) as QrCode | undefined;
  }

  markUsed(code: string): void {
    this.database.prepare("UPDATE qr_codes SET state = 'used' WHERE code = ?").run(code);
  }
}

export function qrCodesDomain({ api, accounts, database, deposits }: Operator): void {
  const { ledger, moneyResults, players } = accounts;
  const codes = new QrCodes(database);
  // In hundredths: 250_000 stands for an amount of 2,500.
  codes.create('qr-voucher', 250_000, 'open', 'demo-voucher');
  codes.create('qr-voucher', 100_000, 'used', 'used-voucher');
  codes.create('qr-voucher', 100_000, 'broken', 'broken-voucher');
  codes.create('qr-transfer', 50_000, 'open', 'demo-transfer');
  codes.create('qr-transfer', 50_000, 'expired', 'expired-transfer');

  /** What a transfer is worth, for the question before it is paid in. `data` is the amount. */
  api.get('/ovix/payments/qr-transfers/:code', (call): OvixResponse<number> => {
    players.caller(call);
    const found = codes.find('qr-transfer', call.params['code']);
    const reason = found ? found.state : 'unknown';
    // A broken code still shows its amount here, and its failure comes only with the attempt to
    // pay it in. What is left for the other branch is used, expired or unknown, and each of these
    // has a text.
    return found && (reason === 'open' || reason === 'broken')
      ? accepted('', toAmount(found.amount))
      : refused(inLanguage(refusals[reason as keyof typeof refusals], call.language));
  });

  for (const kind of ['qr-voucher', 'qr-transfer'] as const) {
    /** Pays the money of a scanned voucher or transfer into the account. `data` is the amount. */
    api.post(`/ovix/payments/${kind}s/:code`, (call): Promise<OvixResponse<number>> => {
      const player = players.caller(call);
      // Names this attempt to pay. The same id is given to once and to save, which ties the stored
      // reply to the request.
      const id = movementId(call);
      const refuse = (reason: keyof typeof refusals): OvixResponse<number> =>
        refused(inLanguage(refusals[reason], call.language));
      return moneyResults.once(id, () => {
        if (!isVerified(player)) return refuse('notVerified');
        const found = codes.find(kind, call.params['code']);
        if (!found) return refuse('unknown');
        const { code, amount, state } = found;
        if (state === 'broken') return refused('');
        // With "broken" answered above and "open" excluded here, the type of state has narrowed to
        // the keys that refusals has.
        if (state !== 'open') return refuse(state);
        // The code itself is fine by now; this asks whether the rules for deposits let this player
        // receive the amount.
        const reason = deposits.findReason(player.uuid, amount);
        if (reason) return refused(inLanguage(reason, call.language));
        const reply = accepted('', toAmount(amount));
        ledger.settle((book) => {
          const movement = { player: player.uuid, amount };
          // A voucher counts as a deposit and is booked by the deposits. A transfer is booked
          // directly, and its `transfer` detail is what makes the list of transactions show it as
          // FROM_PLAYER.
          if (kind === 'qr-voucher') {
            deposits.bookPayIn({ ...movement, details: { method: kind } }, book);
          } else {
            book({ ...movement, account: 'cash', type: 'IN', details: { transfer: code } });
          }
          // Comes after the booking, so a booking that throws does not reach this line or the
          // saved reply.
          codes.markUsed(code);
          moneyResults.save(id, reply);
        });
        return reply;
      });
    });
    api.control(kind, 'create', (body) => {
      const state = optional(text, body, 'state') as State | undefined;
      // The body gives the amount in whole units, so 25 is stored as 2,500. Without a state the
      // code is open.
      return { code: codes.create(kind, toHundredths(number(body, 'amount')), state) };
    });
  }
}
