import { geZero } from '../../platform/base/figures/ge-zero';

const highestGameScore = 40;

/** The points of a side in the current game of a set. More than 40 stand for advantage. */
export const toGameFigure = (value: number | undefined): string | number =>
  (value ?? 0) > highestGameScore ? 'Ad' : geZero(value);
