/** The kind of a match list. It decides which market groups the list shows. */
export const HighlightType = {
  BONUS: 0,
  TOP: 1,
  LAST_MIN: 2,
  /** For lists with matches of several sports. Such a list stores the groups of each sport itself. */
  BPGS_FOR_MULTIPLE_SPORTS: 3,
} as const;
export type HighlightType = (typeof HighlightType)[keyof typeof HighlightType];
