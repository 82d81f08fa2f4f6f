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

/** Reads the rules from the platform's parameters. Missing parameters get default values. */
export function readTicketRules(
  parameter: (name: string) => unknown,
  bonusTable: ReadonlyMap<number, number>,
): TicketRules {
  const amount = (name: string) => {
    const value = parameter(name);
    return typeof value === 'number' ? value : undefined;
  };
  return {
    bonusTable,
    minOddForBonus: amount('BET_MINIMALNA_KVOTA_ZA_BONUS'),
    liveHasBonus: parameter('BET_LIVE_HAS_BONUS') === true,
    minPayin: amount('BET_MIN_PAYIN') ?? 20,
    maxPayin: amount('BET_MAX_PAYIN'),
    payinStep: amount('BET_PAYIN_STEP') ?? 10,
    maxMatches: amount('BET_MAX_MATCHES') ?? 40,
    maxCombinations: amount('BET_MAX_COMBINATIONS') ?? 10_000,
    maxWin: amount('BET_MAX_WIN'),
    taxFrom: amount('BET_WIN_TAX_FROM') ?? 0,
    taxPercent: amount('BET_WIN_TAX_PERCENT') ?? 0,
  };
}

/** How many systems a slip can have. There is always at least one. */
export function readSystemLimit({ maxNumPossibleSystems }: Record<string, string>): number {
  return Math.max(1, Number(maxNumPossibleSystems) || 1);
}

/** How many seconds the player has to decide about a changed ticket. */
export function reviewSeconds(ticketType: string, parameter: (name: string) => unknown): number {
  const standard = 30;
  switch (ticketType) {
    case 'ZUPO':
      return Number(parameter('OVIX_AUTH_CHANGED_LIVE_TICKET_IUSER_DURATION') ?? standard);
    case 'OVIX':
      return 60 * Number(parameter('OVIX_AUTH_CHANGED_TICKET_IUSER_DURATION') ?? 1);
    default:
      return standard;
  }
}
