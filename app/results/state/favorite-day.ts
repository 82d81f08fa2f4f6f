import { toLocalDay } from '../../platform/base/figures/local-time';
import { toDayText } from './result-days';

/** A day with favourite matches. */
export interface FavoriteDay {
  /** "yyyy-MM-dd", as in the favourites. */
  formatedDay: string;
  /** "dd.MM.yyyy.", as it is shown and requested. */
  unformatedDay: string;
}

export function toFavoriteDay(date: Date): FavoriteDay {
  return { formatedDay: toLocalDay(date), unformatedDay: toDayText(date) };
}
