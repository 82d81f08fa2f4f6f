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
