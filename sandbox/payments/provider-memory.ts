import type { DatabaseSync } from 'node:sqlite';

/**
 * What a card system remembers, by a token. It is stored, because the operator may start anew while a player fills in
 * his card or answers on a card page, and his payment must still be booked and lead him back.
 */
export class ProviderMemory<Entry extends { token: string }> {
  private readonly database: DatabaseSync;
  private readonly subject: string;

  constructor(database: DatabaseSync, subject: string) {
    this.database = database;
    this.subject = subject;
    database.exec(`CREATE TABLE IF NOT EXISTS provider_memory (
      subject TEXT NOT NULL, token TEXT NOT NULL, entry TEXT NOT NULL,
      PRIMARY KEY (subject, token)) STRICT, WITHOUT ROWID`);
  }

  find(token: string): Entry | undefined {
    const row = this.database
      .prepare('SELECT entry FROM provider_memory WHERE subject = ? AND token = ?')
      .get(this.subject, token);
    return row && (JSON.parse(String(row['entry'])) as Entry);
  }

  save(entry: Entry): void {
    this.database
      .prepare('INSERT OR REPLACE INTO provider_memory VALUES (?, ?, ?)')
      .run(this.subject, entry.token, JSON.stringify(entry));
  }
}
