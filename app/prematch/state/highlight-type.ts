/** The kind of a match list. It decides which market groups the list shows. */
export const HighlightType = {
  BONUS: 0,
  TOP: 1,
  LAST_MIN: 2,
  /** For lists with matches of several sports. Such a list stores the groups of each sport itself. */
  BPGS_FOR_MULTIPLE_SPORTS: 3,
} as const;
export type HighlightType = (typeof HighlightType)[keyof typeof HighlightType];

/** Title of each kind of highlights, the path of the page with all its matches, and its name in the query. */
export const highlightKinds = {
  [HighlightType.TOP]: { title: 'title.top_matches', path: 'TOP_OFFER', name: 'top' },
  [HighlightType.BONUS]: { title: 'title.bonus_tip', path: 'BONUS_OFFER', name: 'bonus' },
  [HighlightType.LAST_MIN]: { title: 'matches_title_LAST', path: 'NEXT_OFFER', name: 'next' },
} as const;
