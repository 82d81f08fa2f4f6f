/** The kind of a match list tells where its market groups come from. */
export const HighlightType = {
  BONUS: 0,
  TOP: 1,
  LAST_MIN: 2,
  /** Matches of several sports: the list keeps the groups of each sport itself. */
  BPGS_FOR_MULTIPLE_SPORTS: 3,
} as const;
export type HighlightType = (typeof HighlightType)[keyof typeof HighlightType];
