const highestGameScore = 40;

/** A figure of the score, or nothing while the feed does not know it: it is then missing or negative. */
export const toFigure = (value: number | undefined): string | number =>
  value === undefined || value < 0 ? '' : value;

/** The points of a side in the current game of a set. More than 40 stand for advantage. */
export const toGameFigure = (value: number | undefined): string | number =>
  (value ?? 0) > highestGameScore ? 'Ad' : toFigure(value);
