import { specialValueKey } from '../offer/special-value.ts';
import type { SpecialValue } from '../offer/special-value.ts';
import { FIXED, pickCodeOf, POOL } from './bet-slip.ts';
import type { BetSlipTip, OfferedMatch, SlipMatch, SlipState } from './bet-slip.ts';

/** Settings of system play, given once at start-up. */
export interface SystemLogic {
  /** When true, a slip without systems can have only one pick for each match. */
  disableMultibetForRegularTicket: boolean;
  defaultSystemForAddedTip: string;
  defaultHitForNewSystems: number;
}

/** Why a tap on an odd has changed nothing. */
export type PickRefusal = 'closed' | 'full';

export function emptySlip(payin: number): SlipState {
  return { systemPlay: false, matches: [], hits: {}, payin, lastPayin: payin };
}

export function hasTip(
  match: SlipMatch | undefined,
  isLive: boolean,
  pickCode: number,
  specialValue: SpecialValue,
): boolean {
  const line = specialValueKey(specialValue);
  const isSame = (tip: BetSlipTip) =>
    tip.isLive === isLive &&
    pickCodeOf(tip) === pickCode &&
    specialValueKey(tip.specialValue) === line;
  return match?.tips.some(isSame) ?? false;
}

export function changeMatch(
  slip: SlipState,
  matchCode: number,
  change: (match: SlipMatch) => SlipMatch,
): SlipState {
  const matches = slip.matches.map((match) => (match.code === matchCode ? change(match) : match));
  return { ...slip, matches };
}

function isNumbered(systemId: string): boolean {
  return systemId !== FIXED && systemId !== POOL;
}

/** Whether this is a valid id of a group. The numbers go up to the operator's limit. */
export function isSystemId(systemId: unknown, systemLimit: number): boolean {
  const numbers = Array.from({ length: systemLimit }, (_, place) => String(place + 1));
  return [FIXED, POOL, ...numbers].includes(systemId as string);
}

/**
 * Corrects groups and hits so that they fit the matches. Used after each change, and for a slip that
 * comes from outside. System play needs at least two matches.
 */
export function tidySlip(slip: SlipState): SlipState {
  if (!slip.systemPlay || slip.matches.length < 2) {
    const matches = slip.matches.map((match) =>
      match.systemId === FIXED ? match : { ...match, systemId: FIXED },
    );
    return { ...slip, systemPlay: false, matches, hits: {} };
  }
  const sizes = new Map<string, number>();
  for (const { systemId } of slip.matches) sizes.set(systemId, (sizes.get(systemId) ?? 0) + 1);
  const hits = [...sizes]
    .filter(([id]) => isNumbered(id))
    .map(([id, size]) => {
      const possible = Array.from({ length: size }, (_, place) => place + 1);
      return [id, possible.filter((hit) => isHitSelected(slip, id, hit))];
    });
  return { ...slip, hits: Object.fromEntries(hits) as SlipState['hits'] };
}

/** A system that is new on the slip begins with the default hit. */
function openSystem(slip: SlipState, systemId: string, logic: SystemLogic): SlipState {
  const isOpen = slip.matches.some((match) => match.systemId === systemId);
  if (isOpen || !isNumbered(systemId)) return slip;
  return { ...slip, hits: { ...slip.hits, [systemId]: [logic.defaultHitForNewSystems] } };
}

function joinSlip(
  slip: SlipState,
  match: OfferedMatch,
  tip: BetSlipTip,
  logic: SystemLogic,
): SlipState {
  const systemId = slip.systemPlay ? logic.defaultSystemForAddedTip : FIXED;
  const opened = openSystem(slip, systemId, logic);
  const joined = { ...match, systemId, tips: [tip] };
  return tidySlip({ ...opened, matches: [...slip.matches, joined] });
}

/**
 * A tap on an odd. When the pick is already on the slip, it is removed. A new pick replaces the
 * picks that it excludes.
 */
export function toggleTip(
  slip: SlipState,
  match: OfferedMatch,
  tip: BetSlipTip,
  logic: SystemLogic,
  maxMatches: number,
): { slip: SlipState; refusal?: PickRefusal } {
  const known = slip.matches.find(({ code }) => code === match.code);
  if (hasTip(known, tip.isLive, pickCodeOf(tip), tip.specialValue)) {
    return { slip: removeTip(slip, match.code, pickCodeOf(tip)) };
  }
  if (!(tip.odd > 0)) return { slip, refusal: 'closed' };
  if (!known) {
    if (slip.matches.length >= maxMatches) return { slip, refusal: 'full' };
    return { slip: joinSlip(slip, match, tip, logic) };
  }
  const onePerMatch = !slip.systemPlay && logic.disableMultibetForRegularTicket;
  const excludes = (other: BetSlipTip) =>
    onePerMatch || other.isLive !== tip.isLive || other.market === tip.market;
  const kept = known.tips.filter((other) => !excludes(other));
  const place = known.tips.findIndex(excludes);
  const tips = kept.toSpliced(place < 0 ? kept.length : place, 0, tip);
  return {
    slip: changeMatch(slip, match.code, ({ systemId }) => ({ ...match, systemId, tips })),
  };
}

export function removeTip(slip: SlipState, matchCode: number, pickCode: number): SlipState {
  const left = changeMatch(slip, matchCode, (match) => ({
    ...match,
    tips: match.tips.filter((tip) => pickCodeOf(tip) !== pickCode),
  }));
  const matches = left.matches.filter(({ tips }) => tips.length > 0);
  // The next slip begins without the free bet, also when no page with its switch is open.
  const paysWithFreeBet = slip.paysWithFreeBet && matches.length > 0;
  return tidySlip({ ...left, matches, paysWithFreeBet });
}

/** System play begins with all matches in one system. Without it, all matches are fixed. */
export function toggleSystem(slip: SlipState, on: boolean, logic: SystemLogic): SlipState {
  if (on === slip.systemPlay) return slip;
  if (!on) {
    const matches = logic.disableMultibetForRegularTicket
      ? slip.matches.map((match) => ({ ...match, tips: match.tips.slice(-1) }))
      : slip.matches;
    return tidySlip({ ...slip, systemPlay: false, matches });
  }
  const systemId = logic.defaultSystemForAddedTip;
  const matches = slip.matches.map((match) => ({ ...match, systemId }));
  return tidySlip({ ...openSystem(slip, systemId, logic), systemPlay: true, matches });
}

export function moveMatch(
  slip: SlipState,
  toSystem: string | number,
  matchCode: number,
  logic: SystemLogic,
): SlipState {
  const systemId = String(toSystem);
  const opened = openSystem(slip, systemId, logic);
  return tidySlip(changeMatch(opened, matchCode, (match) => ({ ...match, systemId })));
}

export function isHitSelected(slip: SlipState, systemId: string, hit: number): boolean {
  return slip.hits[systemId]?.includes(hit) ?? false;
}

export function toggleHit(slip: SlipState, systemId: string, hit: number): SlipState {
  const before = slip.hits[systemId] ?? [];
  const hits = before.includes(hit) ? before.filter((other) => other !== hit) : [...before, hit];
  return tidySlip({ ...slip, hits: { ...slip.hits, [systemId]: hits } });
}
