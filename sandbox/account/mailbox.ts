/*
 * Keeps each outgoing mail as a JSON row stamped with the operator's clock, then shows the mails
 * on a local page and through two control calls. Everything is read through the same list, which
 * stops at the 100 newest, so an older mail stays in the table but can no longer be seen or found.
 */
import type { DatabaseSync } from 'node:sqlite';
import type { Operator } from '../operator.ts';
import { Refusal, refuseStrangers } from '../server/api.ts';
import type { Clock } from '../server/clock.ts';
import { text } from '../server/fields.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';

export interface Mail {
  address: string;
  subject: string;
  text: string;
  /** Path and query of a link to this site. */
  link: string;
}

/** Stores the mails that a real operator would send. */
export class Mailbox {
  private readonly database: DatabaseSync;
  private readonly clock: Clock;

  constructor(database: DatabaseSync, clock: Clock) {
    this.database = database;
    this.clock = clock;
    database.exec(`CREATE TABLE IF NOT EXISTS mails (
      id INTEGER PRIMARY KEY, time INTEGER NOT NULL, record TEXT NOT NULL) STRICT`);
  }

  send(mail: Mail): void {
    this.database
      .prepare('INSERT INTO mails (time, record) VALUES (?, ?)')
      .run(this.clock.now(), JSON.stringify(mail));
  }

  /** Newest first. */
  list(): (Mail & { time: number })[] {
    // Ordering by id keeps the order of sending even when several mails share one time. The time
    // column is spread in last, so it wins over a field of that name in the record.
    return this.database
      .prepare('SELECT time, record FROM mails ORDER BY id DESC LIMIT 100')
      .all()
      .map((row) => ({
        ...(JSON.parse(String(row['record'])) as Mail),
        time: Number(row['time']),
      }));
  }
}

export function mailboxDomain(operator: Operator): void {
  const { api } = operator;
  const { mailbox } = operator.accounts;

  // The links log players in, so only this machine may read them.
  api.get('/mailbox', (call) => {
    refuseStrangers(call);
    // Each field goes through escape, because markup in an address or a text would otherwise
    // become part of the page.
    const mails = mailbox.list().map(
      (mail) => `<article>
        <h2>${escape(mail.subject)}</h2>
        <p>${escape(mail.address)}, ${new Date(mail.time).toISOString()}</p>
        <p>${escape(mail.text)}</p>
        <p><a href="${escape(mail.link)}">${escape(mail.link)}</a></p>
      </article>`,
    );
    return standInPage('Mailbox', mails.join('\n') || '<p>No mail yet.</p>');
  });

  api.control('mailbox', 'list', () => mailbox.list());
  api.control('mailbox', 'latest', (body) => {
    const address = text(body, 'address').toLowerCase();
    // The list starts with the newest mail, so the first match is the latest one for this address.
    const mail = mailbox.list().find((sent) => sent.address.toLowerCase() === address);
    if (!mail) throw new Refusal(404, `No mail for "${address}"`);
    return mail;
  });
}
