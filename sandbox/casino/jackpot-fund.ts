import { toAmount, toHundredths } from '../account/balances.ts';

export interface JackpotWin {
  /** First name of the winner, or "". */
  name: string;
  time: number;
  /** In hundredths. */
  amount: number;
}

/** Where a fund begins, by when somebody has won it, how much it grows in a second, and where it stands now. */
type Plan = [base: number, top: number, perSecond: number, amount: number];

/** For so many seconds, the stakes of other players alone do not fill a fund that has just been set. */
const quietSeconds = 300;

const day = 24 * 3_600_000;
const names = ['Milica', 'Stefan', 'Jelena', 'Marko', '', 'Ana', 'Nikola', 'Ivana', 'Luka', 'Sara'];
export const someName = (): string => names[Math.floor(Math.random() * names.length)];

/**
 * One level of a jackpot. It grows until it reaches an amount that nobody knows. Whose stake fills it has won
 * it, and it begins again. All amounts are in hundredths.
 */
export class JackpotFund {
  /** As the players know it. */
  readonly title: string;
  /** Newest first. */
  readonly wins: JackpotWin[];
  private readonly base: number;
  private readonly top: number;
  private readonly perSecond: number;
  private current = 0;
  private full = 0;

  constructor(title: string, plan: Plan, now: number) {
    this.title = title;
    const [base, top, perSecond, amount] = plan.map(toHundredths);
    this.base = base;
    this.top = top;
    this.perSecond = perSecond;
    this.set(amount);
    const meanDays = (base + top) / 2 / perSecond / 86_400;
    this.wins = [0.62, 0.35, 0.81, 0.48, 0.93].map((height, back) => ({
      name: names[(title.length * 3 + back) % names.length],
      time: now - Math.max(meanDays, 0.1) * (back + 0.4) * day,
      amount: Math.round(base + height * (top - base)),
    }));
  }

  get amount(): number {
    return this.current;
  }

  get isFull(): boolean {
    return this.current >= this.full;
  }

  set(amount: number): void {
    this.current = amount;
    const lowest = amount + quietSeconds * this.perSecond;
    this.full = Math.round(lowest + Math.random() * Math.max(0, this.top - lowest));
  }

  add(part: number): void {
    this.current = Math.min(Math.round(this.current + part), this.full);
  }

  /** By the stakes of all the players whom nobody sees. */
  grow(seconds: number): void {
    this.add(seconds * this.perSecond);
  }

  /** Somebody takes it all. */
  empty(name: string, time: number): JackpotWin {
    const win = { name, time, amount: this.current };
    this.wins.unshift(win);
    this.set(this.base);
    return win;
  }

  largestWin(): JackpotWin {
    return this.wins.reduce((largest, win) => (win.amount > largest.amount ? win : largest));
  }

  inUnits(): number {
    return toAmount(this.current);
  }
}
