import type { DatabaseSync } from 'node:sqlite';
import {
  BankAccountVerificationStatus,
  type BankAccountVerification,
} from '../../app/platform/account/bank-account-records.ts';
import type { Configuration } from '../../app/platform/base/configuration/global-config.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import { numberOf, textOf } from '../../app/platform/base/configuration/settings.ts';
import {
  BankAccountValidator,
  checksAccountNumbers,
} from '../../app/platform/payments/bank-account-validator.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import type { Clock } from '../server/clock.ts';
import { text } from '../server/fields.ts';
import type { Localised } from '../server/localised.ts';
import { accepted } from '../server/replies.ts';

/** The bank accounts that players have named as theirs. */
export class BankAccounts {
  private readonly database: DatabaseSync;
  private readonly clock: Clock;

  constructor(database: DatabaseSync, clock: Clock) {
    this.database = database;
    this.clock = clock;
    database.exec(`CREATE TABLE IF NOT EXISTS bank_accounts (
      player TEXT NOT NULL, number TEXT NOT NULL, status TEXT NOT NULL, verified INTEGER,
      UNIQUE (player, number)) STRICT`);
  }

  /** In the order in which the player has named them. */
  of(player: string): BankAccountVerification[] {
    return this.database
      .prepare(
        `SELECT number AS bankAccount, status AS verificationStatus, verified AS verificationTime
          FROM bank_accounts WHERE player = ? ORDER BY rowid`,
      )
      .all(player) as unknown as BankAccountVerification[];
  }

  isVerified(player: string, number: string): boolean {
    return this.of(player).some(
      ({ bankAccount, verificationStatus }) =>
        bankAccount === number && verificationStatus === 'VERIFIED',
    );
  }

  /** Adds the account, or changes what the operator thinks of it. */
  set(
    player: string,
    number: string,
    status: BankAccountVerificationStatus,
    time = this.clock.now(),
  ): void {
    this.database
      .prepare(
        `INSERT INTO bank_accounts VALUES (?, ?, ?, ?)
          ON CONFLICT DO UPDATE SET status = excluded.status, verified = excluded.verified`,
      )
      .run(player, number, status, status === 'VERIFIED' ? time : null);
  }
}

/** Whether the operator takes this for the number of a bank account. */
export function isRightNumber(configuration: Configuration, number: string): boolean {
  if (!checksAccountNumbers(configuration)) return /^\d{1,18}$/.test(number);
  const banks = textOf('VALID_BANK_ID_CODES', configuration);
  return BankAccountValidator.validateBankAccountNumber(number, banks) === number;
}

/** Why the player cannot name this account as his; undefined when he can. */
export function findFault(
  { accounts, configuration }: Operator,
  player: string,
  number: string,
): Localised | undefined {
  if (!isRightNumber(configuration, number)) {
    return { sr: 'Broj računa nije ispravan.', en: 'The account number is not correct.' };
  }
  const all = accounts.bankAccounts.of(player);
  const known = all.find(({ bankAccount }) => bankAccount === number);
  if (known?.verificationStatus === 'VERIFIED') {
    return { sr: 'Ovaj račun je već potvrđen.', en: 'This account is verified already.' };
  }
  const most = numberOf('OVIX_MAX_BANK_ACCOUNT_NUMBER', configuration);
  if (known || all.length < most) return undefined;
  return {
    sr: `Možete da prijavite najviše ${most} računa.`,
    en: `You can register ${most} accounts at most.`,
  };
}

export function bankAccountsDomain({ api, accounts }: Operator): void {
  const { bankAccounts, players } = accounts;

  /** The bank accounts that the player has named, whatever the operator thinks of them. */
  api.get('/ovix/account/bank-accounts', (call): OvixResponse<BankAccountVerification[]> =>
    accepted('', bankAccounts.of(players.caller(call).uuid)),
  );

  api.control('bank-account', 'set', (body) => {
    const status = text(body, 'status');
    if (!isStatus(status)) throw new Refusal(400, `No bank account can be "${status}"`);
    bankAccounts.set(players.named(text(body, 'player')).uuid, text(body, 'number'), status);
  });
}

const isStatus = (status: string): status is BankAccountVerificationStatus =>
  Object.hasOwn(BankAccountVerificationStatus, status);
