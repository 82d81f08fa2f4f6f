/** How the scoreboard on the page of a running match counts. */
export type BoardKind = 'sets' | 'halves' | 'periods' | 'maps' | 'default';
/** How the results count. */
export type ResultKind = 'sets' | 'halves' | 'periods' | 'decimal' | 'default';

/** How a sport counts. What is missing is as in sports that are not in the table. */
export interface Sport {
  /** A live row shows the current set with its points. */
  hasSetsInRow?: true;
  /** On the desktop, a live row shows the score of the first half from this period on. */
  halfInRowFrom?: number;
  /** The scoreboard on the match page, and how many of its sets, periods or maps have a column. */
  board?: readonly [kind: BoardKind, columns?: number];
  /** The scoreboard in the results. */
  results?: ResultKind;
  /** The results also have the score of the first half. */
  hasHalfInResults?: true;
  /** A side has points in three figures. */
  hasLongScores?: true;
  /** Where the cards of each side are shown. */
  cards?: 'everywhere' | 'match page';
  /** The feed sends the remaining time of a period. */
  hasClock?: true;
  /** Its periods are no sets and have texts of their own, such as `match_live_status.FIRST_PERIOD_B`. */
  namesPeriods?: true;
  /** A played ticket shows the current set, or the first half, in brackets behind the score. */
  ticketAlso?: 'set' | 'half';
}

/**
 * Every sport that counts in a way of its own, by the operator's code. Its icon is the class "sport-" and the code in
 * `icons.css`.
 */
const sports = new Map<string, Sport>(
  Object.entries({
    S: {
      halfInRowFrom: 2,
      board: ['halves'],
      results: 'halves',
      hasHalfInResults: true,
      cards: 'everywhere',
      ticketAlso: 'half',
    },
    ES: { halfInRowFrom: 2, board: ['halves'], results: 'halves', cards: 'everywhere' },
    VS: { board: ['halves'], cards: 'match page' },
    HB: { halfInRowFrom: 2 },
    FS: { halfInRowFrom: 2 },
    T: { hasSetsInRow: true, board: ['sets', 5], results: 'sets', ticketAlso: 'set' },
    V: { hasSetsInRow: true, board: ['sets', 5], results: 'sets', ticketAlso: 'set' },
    TT: { hasSetsInRow: true, board: ['sets', 7], results: 'sets' },
    VT: { hasSetsInRow: true, results: 'sets' },
    SQ: { results: 'sets' },
    SN: { results: 'sets' },
    BV: { hasSetsInRow: true, board: ['periods', 3], results: 'periods' },
    BD: { hasSetsInRow: true, board: ['periods', 3], results: 'periods' },
    B: {
      halfInRowFrom: 3,
      board: ['periods', 4],
      results: 'periods',
      hasHalfInResults: true,
      hasLongScores: true,
      hasClock: true,
      namesPeriods: true,
    },
    B3: { hasClock: true, namesPeriods: true },
    FB: { board: ['periods', 4], results: 'periods', hasClock: true, namesPeriods: true },
    BB: { board: ['periods', 9], results: 'periods', namesPeriods: true },
    H: { board: ['periods', 3], results: 'periods', hasClock: true, namesPeriods: true },
    BS: { board: ['periods', 3], results: 'periods' },
    W: { results: 'periods', hasClock: true, namesPeriods: true },
    CS: { board: ['maps', 7], namesPeriods: true },
    LL: { board: ['maps'], namesPeriods: true },
    D2: { board: ['maps'] },
    E: { board: ['maps'] },
    SEL: { results: 'decimal' },
  } satisfies Record<string, Sport>),
);
const unknownSport: Sport = {};

export const sportOf = (code: string): Sport => sports.get(code) ?? unknownSport;
