import { toLocalDay } from '../base/local-time.ts';

/** A match may be put off after it got its star, so the star outlives its day by a week. */
const MATCH_KEPT_MS = 7 * 24 * 60 * 60 * 1000;

export type FavoriteKind =
  'sport' | 'leagueGroup' | 'league' | 'match' | 'liveMatch' | 'pmGroup' | 'liveGroup';

/** A favourite as it is stored, or the news that it no longer is one. */
export interface Favorite {
  kind: FavoriteKind;
  /** Kick-off day of a match, sport of a market group, "" for the others. */
  scope: string;
  id: string;
  chosen: boolean;
}

/** The list after one of its entries was chosen or dropped. */
export function withFavorite(list: readonly Favorite[], favorite: Favorite): Favorite[] {
  const { kind, scope, id, chosen } = favorite;
  const others = list.filter(
    (other) => other.kind !== kind || other.scope !== scope || other.id !== id,
  );
  return chosen ? [...others, favorite] : others;
}

/** The favourites among what was stored, without the matches of days long past. */
export function readFavorites(stored: unknown): Favorite[] {
  if (!Array.isArray(stored)) return [];
  const firstDay = toLocalDay(Date.now() - MATCH_KEPT_MS);
  return stored
    .filter(isFavorite)
    .filter(({ kind, scope }) => kind !== 'match' || scope >= firstDay);
}

function isFavorite(entry: unknown): entry is Favorite {
  const { kind, scope, id, chosen } = (entry ?? {}) as Record<string, unknown>;
  return chosen === true && [kind, scope, id].every((field) => typeof field === 'string');
}
