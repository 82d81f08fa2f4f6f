import { toLocalDay } from '../base/figures/local-time.ts';
import { operatorNow } from '../base/requests/operator-time.ts';

/** A star is kept for as long as the match is in the results: ten days after that of its kick-off. */
const DAYS_KEPT = 10;

export type FavoriteKind =
  | 'sport'
  | 'leagueGroup'
  | 'league'
  | 'match'
  | 'liveMatch'
  | 'pmGroup'
  | 'liveGroup'
  | 'casinoGame';

/** A favourite as it is stored. With `chosen: false` it is the message that the player has removed it. */
export interface Favorite {
  kind: FavoriteKind;
  /** Kick-off day of a match, sport of a market group, provider of a game, "" for all other kinds. */
  scope: string;
  /** Names it together with `kind` and `scope`. Only the client needs to understand it. */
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
  const today = new Date(operatorNow());
  const firstDay = toLocalDay(today.setDate(today.getDate() - DAYS_KEPT));
  return stored
    .filter(isFavorite)
    .filter(({ kind, scope }) => kind !== 'match' || scope >= firstDay);
}

function isFavorite(entry: unknown): entry is Favorite {
  const { kind, scope, id, chosen } = (entry ?? {}) as Record<string, unknown>;
  return chosen === true && [kind, scope, id].every((field) => typeof field === 'string');
}
