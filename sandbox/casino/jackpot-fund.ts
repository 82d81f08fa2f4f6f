import type { DatabaseSync } from 'node:sqlite';
import { toAmount, toHundredths } from '../account/balances.ts';
import { Refusal } from '../server/api.ts';
import type { Clock } from '../server/clock.ts';

export interface JackpotWin {
  /** First name of the winner, or "". */
  name: string;
  time: number;
  /** In hundredths. */
  amount: number;
}

/** Where a fund begins, by when somebody has won it, how much it grows in a second, and where it stands now. */
type Plan = [base: number, top: number, perSecond: number, amount: number];

/**
 * For so many seconds, the stakes of other players alone do not fill a fund that has just been set, unless it then
 * stands close to its highest amount.
 */
const quietSeconds = 300;

const day = 24 * 3_600_000;
const names = ['Milica', 'Stefan', 'Jelena', 'Marko', '', 'Ana', 'Nikola', 'Ivana', 'Luka', 'Sara'];
export const someName = (): string => names[Math.floor(Math.random() * names.length)];

/** A fund as it is stored. */
interface State {
  /** Since `time` it has grown by the stakes of others. */
  amount: number;
  /** The amount at which it falls. Nobody knows it. */
  full: number;
  time: number;
}

/**
 * One level of a jackpot. It grows with all stakes until it reaches an amount that nobody knows. Then a player wins it,
 * and it begins again. All amounts are in hundredths. They stand in the database only, so they change together with the
 * money of the round that changes them.
 */
export class JackpotFund {
  /** As the players know it. */
  readonly title: string;
  private readonly database: DatabaseSync;
  private readonly clock: Clock;
  /** Under which it is stored. */
  private readonly key: string;
  private readonly base: number;
  private readonly top: number;
  private readonly perSecond: number;

  constructor(database: DatabaseSync, clock: Clock, key: string, title: string, plan: Plan) {
    this.database = database;
    this.clock = clock;
    this.key = key;
    this.title = title;
    const [base, top, perSecond, amount] = plan.map(toHundredths);
    this.base = base;
    this.top = top;
    this.perSecond = perSecond;
    database.exec(`CREATE TABLE IF NOT EXISTS jackpots (
      key TEXT PRIMARY KEY, amount INTEGER NOT NULL, full INTEGER NOT NULL,
      time INTEGER NOT NULL) STRICT;
      CREATE TABLE IF NOT EXISTS jackpot_wins (
      id INTEGER PRIMARY KEY, jackpot TEXT NOT NULL, name TEXT NOT NULL, time INTEGER NOT NULL,
      amount INTEGER NOT NULL) STRICT`);
    if (this.lastWins(1).length === 0) this.begin(amount);
  }

  get amount(): number {
    const { amount, full, time } = this.state;
    const seconds = Math.max(0, this.clock.now() - time) / 1000;
    return Math.min(Math.round(amount + seconds * this.perSecond), full);
  }

  get isFull(): boolean {
    return this.amount >= this.state.full;
  }

  set(amount: number): void {
    if (amount >= this.top) {
      throw new Refusal(400, `This jackpot falls at ${toAmount(this.top)} at the latest`);
    }
    const lowest = Math.min(amount + quietSeconds * this.perSecond, this.top);
    const full = Math.round(lowest + Math.random() * (this.top - lowest));
    this.database
      .prepare('REPLACE INTO jackpots (key, amount, full, time) VALUES (?, ?, ?, ?)')
      .run(this.key, amount, full, this.clock.now());
  }

  /**
   * Adds a part of a player's stake, and returns whether he has won the fund: it goes to the first stake with which it is
   * full.
   */
  add(part: number): boolean {
    const amount = Math.min(Math.round(this.amount + part), this.state.full);
    this.database
      .prepare('UPDATE jackpots SET amount = ?, time = ? WHERE key = ?')
      .run(amount, this.clock.now(), this.key);
    return this.isFull;
  }

  /** When the clock was set back, the fund goes on growing from there. */
  follow(): void {
    if (this.state.time > this.clock.now()) this.add(0);
  }

  /** Somebody takes it all. */
  empty(name: string): JackpotWin {
    const win = { name, time: this.clock.now(), amount: this.amount };
    this.list(win);
    this.set(this.base);
    return win;
  }

  /** Newest first. */
  lastWins(count: number): JackpotWin[] {
    return this.winsBy('id', count);
  }

  largestWin(): JackpotWin {
    return this.winsBy('amount', 1)[0];
  }

  inUnits(): number {
    return toAmount(this.amount);
  }

  /** Players who open the sandbox for the first time find a fund that others have won before. */
  private begin(amount: number): void {
    this.set(amount);
    const meanDays = (this.base + this.top) / 2 / this.perSecond / 86_400;
    const heights = [0.62, 0.35, 0.81, 0.48, 0.93];
    const wins = heights.map((height, back) => ({
      name: names[(this.title.length * 3 + back) % names.length],
      time: Math.round(this.clock.now() - Math.max(meanDays, 0.1) * (back + 0.4) * day),
      amount: Math.round(this.base + height * (this.top - this.base)),
    }));
    for (const win of wins.reverse()) this.list(win);
  }

  private get state(): State {
    return this.database
      .prepare('SELECT * FROM jackpots WHERE key = ?')
      .get(this.key) as unknown as State;
  }

  private list({ name, time, amount }: JackpotWin): void {
    this.database
      .prepare('INSERT INTO jackpot_wins (jackpot, name, time, amount) VALUES (?, ?, ?, ?)')
      .run(this.key, name, time, amount);
  }

  private winsBy(order: 'id' | 'amount', count: number): JackpotWin[] {
    return this.database
      .prepare(
        `SELECT name, time, amount FROM jackpot_wins WHERE jackpot = ?
          ORDER BY ${order} DESC LIMIT ?`,
      )
      .all(this.key, count) as unknown as JackpotWin[];
  }
}
