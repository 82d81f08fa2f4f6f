import { isDeepStrictEqual } from 'node:util';
import type { WinningResults } from '../../app/platform/offer/offer-records.ts';
import { forecast } from './forecast.ts';
import { difference, signOf, signs, type Market, type Pick } from './markets.ts';
import type { Counted, Forecast, Outcome } from './outcomes.ts';
import { allMarkets, type OfferedSport } from './sports.ts';

const evenSides = { lead: 0, pace: 1 };
const known = new WeakMap<OfferedSport, Map<Pick, WinningResults>>();

/**
 * With which final results each pick of a sport wins. Clients need to know this, because such picks can
 * exclude each other.
 */
export function winningResults(sport: OfferedSport): Map<Pick, WinningResults> {
  let results = known.get(sport);
  if (!results) {
    const forecasts = forecast(sport.scoring, evenSides);
    results = new Map(
      allMarkets(sport).flatMap((market) =>
        market.picks.map((pick) => [pick, findOut(market, pick, forecasts)]),
      ),
    );
    known.set(sport, results);
  }
  return results;
}

function findOut(
  { counted, lines }: Market,
  pick: Pick,
  forecasts: Record<Counted, Forecast>,
): WinningResults {
  // There can be any number of these, whoever wins the match.
  if (counted === 'corners' || counted === 'cards') return { mayWin: signs.join('') };
  // The others count only from the purchase.
  if (counted !== 'whole' && counted !== 'halves') return {};
  const values = lines ? lines.values : [0];
  // These lines are different for each match.
  if (!Array.isArray(values)) return {};

  const { outcomes } = forecasts[counted];
  const [first, ...others] = values.map((line) => tryAll(pick, line, outcomes));
  return others.every((other) => isDeepStrictEqual(other, first)) ? first : {};
}

function tryAll({ wins }: Pick, line: number, outcomes: readonly Outcome[]): WinningResults {
  const answers = new Map(signs.map((sign) => [sign, new Set<boolean | undefined>()]));
  for (const outcome of outcomes) {
    answers.get(signOf(difference(outcome.whole)))!.add(wins(outcome, line));
  }
  const given = [...answers.values()];
  const results = signs.filter((sign) => answers.get(sign)!.has(true)).join('');
  // A returned stake is neither a win nor a loss.
  if (!results || given.some((answer) => answer.has(undefined))) return {};
  return given.every(({ size }) => size < 2) ? { wins: results } : { mayWin: results };
}
