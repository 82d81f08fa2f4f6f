import { readBonusTable } from '../base/configuration/parameter-tables.ts';
import {
  isSwitchedOn,
  numberOf,
  type SettingSource,
  textOf,
} from '../base/configuration/settings.ts';

/** The operator's settings for amounts, stakes and limits of a ticket. */
export interface TicketRules {
  /** Number of matches → bonus in percent. */
  bonusTable: ReadonlyMap<number, number>;
  /**
   * A match counts for the bonus only when its odd is at least this high. When it is not
   * set, every match counts.
   */
  minOddForBonus?: number;
  liveHasBonus: boolean;
  minPayin: number;
  maxPayin?: number;
  payinStep: number;
  maxMatches: number;
  maxCombinations: number;
  maxWin?: number;
  /** Only the part of a win above this amount is taxed. */
  taxFrom: number;
  taxPercent: number;
}

/** Reads the rules from the settings of the client, or of the given configuration. */
export function readTicketRules(source?: SettingSource): TicketRules {
  return {
    bonusTable: readBonusTable(textOf('BET_BONUS_TABLE', source)),
    minOddForBonus: numberOf('BET_MINIMALNA_KVOTA_ZA_BONUS', source),
    liveHasBonus: isSwitchedOn('BET_LIVE_HAS_BONUS', source),
    minPayin: numberOf('BET_MIN_PAYIN', source),
    maxPayin: numberOf('BET_MAX_PAYIN', source),
    payinStep: numberOf('BET_PAYIN_STEP', source),
    maxMatches: numberOf('BET_MAX_MATCHES', source),
    maxCombinations: numberOf('BET_MAX_COMBINATIONS', source),
    maxWin: numberOf('BET_MAX_WIN', source),
    taxFrom: numberOf('BET_WIN_TAX_FROM', source) ?? 0,
    taxPercent: numberOf('BET_WIN_TAX_PERCENT', source) ?? 0,
  };
}

/** How many systems a slip can have. There is always at least one. */
export const readSystemLimit = (source?: SettingSource): number =>
  Math.max(1, numberOf('maxNumPossibleSystems', source));

/** How many seconds the player has to decide about a changed ticket. */
export function reviewSeconds(ticketType: string, source?: SettingSource): number {
  switch (ticketType) {
    case 'ZUPO':
      return numberOf('OVIX_AUTH_CHANGED_LIVE_TICKET_IUSER_DURATION', source);
    case 'OVIX':
      return 60 * numberOf('OVIX_AUTH_CHANGED_TICKET_IUSER_DURATION', source);
    default:
      return 30;
  }
}
