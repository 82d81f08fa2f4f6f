import { signal, WritableSignal } from '@angular/core';
import type { LiveOddValues } from './live-message.ts';
import type { LiveBetMap, LiveOdd } from './live-records.ts';

type Lines = Readonly<Record<string, LiveOdd>>;

/** The values of one tip type, by special value. */
type LineValues = Record<string, number>;

const openCounts = new WeakMap<Lines, WritableSignal<number>>();

/** Number of open odds. Whoever reads it hears when odds open or close, but not when their prices move. */
export const countOpenOdds = (lines: Lines | undefined): number =>
  (lines && openCounts.get(lines)?.()) ?? 0;

/**
 * The odds of one match. `view` looks like a plain map, but each odd that somebody has read has its own
 * signal. So a changed odd redraws one button, and not the hundreds of buttons of its match.
 */
export class LiveOdds {
  private values: Record<string, LineValues>;
  private readonly tipTypes: WritableSignal<readonly string[]>;
  /** Only tip types that somebody has read, because lists show few of the many. */
  private readonly read = new Map<string, TipTypeOdds>();

  readonly view: LiveBetMap = new Proxy<LiveBetMap>(
    {},
    {
      get: (_, tipType) => (typeof tipType === 'string' ? this.linesOf(tipType) : undefined),
      has: (_, tipType) => this.tipTypes().includes(String(tipType)),
      ownKeys: () => [...this.tipTypes()],
      getOwnPropertyDescriptor: (_, tipType) => {
        const value = this.linesOf(String(tipType));
        return value && { value, enumerable: true, configurable: true };
      },
      set: () => false,
    },
  );

  constructor(values: LiveOddValues) {
    this.values = { ...values };
    this.tipTypes = signal(Object.keys(values));
  }

  /** Replaces all odds of the match; missing ones are removed. Returns false when nothing has changed. */
  replace(values: LiveOddValues): boolean {
    if (JSON.stringify(values) === JSON.stringify(this.values)) return false;
    this.values = { ...values };
    const tipTypes = Object.keys(values);
    if (tipTypes.join() !== this.tipTypes().join()) this.tipTypes.set(tipTypes);
    for (const [tipType, odds] of this.read) odds.replace(this.copy(tipType));
    return true;
  }

  /**
   * Takes new and changed odds. All others stay, and are not even looked at: a match has hundreds, and
   * most messages move a few.
   */
  change(changed: LiveOddValues): void {
    let hasNewTipTypes = false;
    for (const tipType in changed) {
      const odds = this.read.get(tipType);
      const isNew = !(tipType in this.values);
      if (odds && !isNew) {
        odds.change(changed[tipType]);
      } else {
        this.values[tipType] = { ...this.values[tipType], ...changed[tipType] };
        odds?.replace(this.values[tipType]);
        hasNewTipTypes ||= isNew;
      }
    }
    if (hasNewTipTypes) this.tipTypes.set(Object.keys(this.values));
  }

  private linesOf(tipType: string): Lines | undefined {
    let odds = this.read.get(tipType);
    if (!odds) {
      odds = new TipTypeOdds(Number(tipType), this.copy(tipType));
      this.read.set(tipType, odds);
    }
    return odds.lines();
  }

  /**
   * Odds that are read change in place. The message from which they came must not change with them, because
   * it is applied again when the full state turns out to be older.
   */
  private copy(tipType: string): LineValues | undefined {
    const values = this.values[tipType] as LineValues | undefined;
    return values && (this.values[tipType] = { ...values });
  }
}

/** The odds of one tip type, by special value. */
class TipTypeOdds {
  private readonly tipType: number;
  private values: LineValues | undefined;
  private odds = new Map<string, WritableSignal<LiveOdd>>();
  /**
   * The odds by special value. Reading one reads its signal, so this object is replaced only when special
   * values are added or removed.
   */
  readonly lines: WritableSignal<Lines | undefined>;

  constructor(tipType: number, values: LineValues | undefined) {
    this.tipType = tipType;
    this.lines = signal(this.open(values));
  }

  /** Takes these values instead of the former ones, and changes them in place from now on. */
  replace(values: LineValues | undefined): void {
    const before = this.values;
    const hasSameLines = Object.keys(values ?? {}).join() === Object.keys(before ?? {}).join();
    if (!values || !before || !hasSameLines) return this.lines.set(this.open(values));
    this.change(values);
    this.values = values;
  }

  change(changed: LiveOddValues[string]): void {
    const values = this.values!;
    let hasNewLines = false;
    let hasOpenedOrClosed = false;
    for (const line in changed) {
      const before = values[line];
      const value = changed[line];
      if (value === before) continue;
      values[line] = value;
      const odd = this.odds.get(line);
      if (odd) odd.set(toLiveOdd(this.tipType, value));
      else hasNewLines = true;
      hasOpenedOrClosed ||= value > 0 !== before > 0;
    }
    if (hasNewLines) this.lines.set(this.open(values));
    else if (hasOpenedOrClosed) openCounts.get(this.lines()!)!.set(countOpen(values));
  }

  private open(values: LineValues | undefined): Lines | undefined {
    this.values = values;
    if (!values) return undefined;
    const odds = Object.entries(values).map(
      ([line, value]) => [line, signal(toLiveOdd(this.tipType, value))] as const,
    );
    this.odds = new Map(odds);
    const readers = odds.map(([line, odd]) => [line, { get: () => odd(), enumerable: true }]);
    const lines: Lines = Object.defineProperties(
      {},
      Object.fromEntries(readers) as PropertyDescriptorMap,
    );
    openCounts.set(lines, signal(countOpen(values)));
    return lines;
  }
}

const countOpen = (values: LineValues): number =>
  Object.values(values).filter((value) => value > 0).length;

function toLiveOdd(betPickCode: number, value: number): LiveOdd {
  const isOpen = value > 0;
  return {
    value: Math.abs(value),
    disabled: !isOpen,
    betPickCode,
    liveBetStatus: isOpen ? 'U' : 'C',
  };
}
