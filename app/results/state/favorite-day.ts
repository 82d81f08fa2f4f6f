import { toLocalDay } from '../../platform/base/figures/local-time';
import { toDayText } from './result-days';

/** A day with favourite matches. */
export interface FavoriteDay {
  /** "yyyy-MM-dd", as in the favourites. */
  formattedDay: string;
  /** "dd.MM.yyyy.", as it is shown and requested. */
  unformattedDay: string;
}

export function toFavoriteDay(date: Date): FavoriteDay {
  return { formattedDay: toLocalDay(date), unformattedDay: toDayText(date) };
}
