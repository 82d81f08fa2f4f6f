import type { BetSlipTip, OfferedMatch, SlipState } from './bet-slip.ts';
import { emptySlip, toggleTip } from './slip-picks.ts';
import type { SystemLogic } from './slip-picks.ts';
import type { TicketRules } from './ticket-rules.ts';

/** Settings and small slips for tests. */

export const logic: SystemLogic = {
  disableMultibetForRegularTicket: false,
  defaultSystemForAddedTip: '1',
  defaultHitForNewSystems: 1,
};

export const rules: TicketRules = {
  bonusTable: new Map([
    [3, 5],
    [5, 10],
    [8, 15],
  ]),
  minOddForBonus: 1.3,
  liveHasBonus: false,
  minPayin: 20,
  payinStep: 10,
  maxMatches: 40,
  maxCombinations: 10_000,
  taxFrom: 100_000,
  taxPercent: 20,
};

export function matchOf(code: number): OfferedMatch {
  return {
    code,
    sport: 'S',
    home: `Home ${code}`,
    away: `Away ${code}`,
    leagueName: 'League',
    feed: 'A',
    kickOffTime: Date.UTC(2100, 0),
  };
}

/** Pick codes with the same tens have the same market: 11 and 12 exclude each other, 11 and 21 do not. */
export function tipOf(pickCode: number, odd: number, isLive = false): BetSlipTip {
  const market = Math.floor(pickCode / 10);
  const fields = { name: `Pick ${pickCode}`, tipTypeGroupName: `Market ${market}`, market, odd };
  return isLive
    ? { ...fields, isLive, liveBetPickCode: pickCode }
    : { ...fields, isLive, code: pickCode };
}

export function tap(slip: SlipState, matchCode: number, tip: BetSlipTip): SlipState {
  return toggleTip(slip, matchOf(matchCode), tip, logic, rules.maxMatches).slip;
}

/**
 * A slip without systems: match 1 has picks with the odds of the first list, match 2 with those of
 * the second, and so on.
 */
export function slipOf(payin: number, ...odds: number[][]): SlipState {
  return odds.reduce(
    (slip, ofMatch, place) =>
      ofMatch.reduce(
        (before, odd, market) => tap(before, place + 1, tipOf(10 * (market + 1) + 1, odd)),
        slip,
      ),
    emptySlip(payin),
  );
}
