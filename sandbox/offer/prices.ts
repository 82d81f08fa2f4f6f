import {
  NO_SPECIAL_VALUE,
  specialValueKey,
  type SpecialValue,
} from '../../app/platform/offer/special-value.ts';
import type { Lines, Market, Pick } from './markets.ts';
import { forecast, lastingOutcomes } from './forecast.ts';
import type { Forecast, LiveCounted, Outcome, Strengths } from './outcomes.ts';
import type { OfferedSport } from './sports.ts';

/** Tip type → special value → odd. Picks that are too unlikely or certain have none. */
export type Odds = Record<number, Record<string, number>>;

/** 0 when there is no such odd. An order can name any special value, also "toString". */
export function oddIn(odds: Odds, tipType: number, specialValue: SpecialValue): number {
  const lines = odds[tipType] ?? {};
  const line = specialValueKey(specialValue);
  return Object.hasOwn(lines, line) ? lines[line] : 0;
}

/**
 * Strengths are rounded to these steps, so that similar matches have the same odds and
 * these are calculated once.
 */
const leadStep = 0.04;
const paceStep = 0.1;
const known = new Map<OfferedSport, Map<string, Odds>>();

/** Odds of the first markets of a sport. Equal strengths return the same object. */
export function oddsFor(sport: OfferedSport, { lead, pace }: Strengths, markets: number): Odds {
  const steps = [Math.round(lead / leadStep), Math.round(pace / paceStep)];
  const key = [markets, ...steps].join();
  const ofSport = known.get(sport) ?? new Map<string, Odds>();
  known.set(sport, ofSport);
  let odds = ofSport.get(key);
  if (!odds) {
    const strengths = { lead: steps[0] * leadStep, pace: steps[1] * paceStep };
    odds = price(sport.markets.slice(0, markets), forecast(sport.scoring, strengths));
    ofSport.set(key, odds);
  }
  return odds;
}

export function price(markets: Market[], forecasts: Partial<Record<LiveCounted, Forecast>>): Odds {
  const odds: Odds = {};
  for (const market of markets) {
    const possible = forecasts[market.counted];
    if (!possible) continue;
    const lines = market.lines ? valuesOf(market.lines, possible) : [undefined];
    for (const [place, pick] of market.picks.entries()) {
      const byLine: Record<string, number> = {};
      for (const line of lines) {
        const odd = oddOf(pick, possible, line ?? 0);
        if (odd) byLine[line === undefined ? NO_SPECIAL_VALUE : market.lines!.write(line)] = odd;
      }
      if (Object.keys(byLine).length > 0) odds[market.number + place] = byLine;
    }
  }
  return odds;
}

function valuesOf({ values }: Lines, { outcomes, chances }: Forecast): number[] {
  if (Array.isArray(values)) return values;
  const mean = outcomes.reduce((sum, outcome, at) => sum + chances[at] * values.of(outcome), 0);
  // Multiples of the step, so that a running match keeps its lines when the average moves a little.
  const middle = Math.round(mean / values.step) * values.step + 0.5;
  return Array.from(
    { length: values.count },
    (_, place) => middle + (place - (values.count - 1) / 2) * values.step,
  );
}

function oddOf(pick: Pick, { outcomes, chances }: Forecast, line: number): number | undefined {
  const results = resultsOf(pick, outcomes, line);
  let won = 0;
  let returned = 0;
  for (let place = 0; place < results.length; place++) {
    if (results[place] === WON) won += chances[place];
    else if (results[place] === RETURNED) returned += chances[place];
  }
  return offered(won / (1 - returned));
}

const WON = 1;
const RETURNED = 2;

/**
 * Football has the same list of outcomes in every match, so each of its picks is checked
 * against them only once.
 */
const judgedOnce = new Map(
  lastingOutcomes.map((outcomes) => [outcomes, new Map<Pick, Map<number, Uint8Array>>()]),
);

function resultsOf(pick: Pick, outcomes: readonly Outcome[], line: number): Uint8Array {
  const picks = judgedOnce.get(outcomes);
  if (!picks) return judge(pick, outcomes, line);
  const lines = picks.get(pick) ?? new Map<number, Uint8Array>();
  picks.set(pick, lines);
  const results = lines.get(line) ?? judge(pick, outcomes, line);
  lines.set(line, results);
  return results;
}

function judge({ wins }: Pick, outcomes: readonly Outcome[], line: number): Uint8Array {
  const results = new Uint8Array(outcomes.length);
  for (let place = 0; place < outcomes.length; place++) {
    const result = wins(outcomes[place], line);
    if (result) results[place] = WON;
    else if (result === undefined) results[place] = RETURNED;
  }
  return results;
}

/** The operator's margin is higher for high odds, because their chance is less certain. */
function offered(chance: number): number | undefined {
  const odd = rounded(1 / (chance * 1.045 + 0.009));
  return odd > 1 && chance > 0.002 ? odd : undefined;
}

/** High odds are rounded to larger steps. */
const steps: [below: number, step: number][] = [
  [3, 0.01],
  [6, 0.05],
  [10, 0.25],
  [20, 0.5],
  [Infinity, 1],
];

export function rounded(odd: number): number {
  const step = steps.find(([below]) => odd < below)![1];
  return Math.round(Math.round(odd / step) * step * 100) / 100;
}
