import { toLocalDay } from '../base/local-time.ts';

/** A match can be postponed, so its star is kept for a week after the day of its kick-off. */
const MATCH_KEPT_MS = 7 * 24 * 60 * 60 * 1000;

export type FavoriteKind =
  'sport' | 'leagueGroup' | 'league' | 'match' | 'liveMatch' | 'pmGroup' | 'liveGroup';

/** A favourite as it is stored. With `chosen: false` it is the message that the player has removed it. */
export interface Favorite {
  kind: FavoriteKind;
  /** Kick-off day of a match, sport of a market group, "" for all other kinds. */
  scope: string;
  id: string;
  chosen: boolean;
}

/** The list after the given favourite was added or removed. */
export function withFavorite(list: readonly Favorite[], favorite: Favorite): Favorite[] {
  const { kind, scope, id, chosen } = favorite;
  const others = list.filter(
    (other) => other.kind !== kind || other.scope !== scope || other.id !== id,
  );
  return chosen ? [...others, favorite] : others;
}

/** Reads stored favourites, without matches whose day is long past. */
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
