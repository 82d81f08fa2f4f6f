/*
 * Stores each player's favourites in a database table and offers them through the API, with
 * control calls for reading and clearing them by player name. A new table starts with a few
 * matches for the demo player. Reading and writing go through the same two helpers, which take the
 * player's uuid.
 */
import type { Favorite, FavoriteKind } from '../../app/platform/offer/favorite.ts';
import { toLocalDay } from '../../app/platform/base/figures/local-time.ts';
import type { Operator } from '../operator.ts';
import { flag, text } from '../server/fields.ts';
import { fixturesOfDay } from './fixtures.ts';

/** Matches of today and of two days before, for the results of favourite matches. */
function pastFavorites(now: number): Favorite[] {
  return [0, 1, 4].map((daysBack) => {
    // `setDate` accepts zero and negative days and moves into the month before: four days back
    // from the 2nd sets day -2.
    const day = new Date(now).setDate(new Date(now).getDate() - daysBack);
    const { id, kickOffTime } = fixturesOfDay(day).find(({ competition }) => competition.isTop)!;
    // The scope comes from the kick-off, not from `day`, because the calendar is divided by UTC
    // days and a local day can differ.
    return { kind: 'match', scope: toLocalDay(kickOffTime), id: String(id), chosen: true };
  });
}

/** The favourites of the players. */
export function favoritesDomain({ api, accounts, clock, database }: Operator): void {
  const { players } = accounts;
  // Has to be read before the table is created; afterwards the name would exist in any case.
  const isNew = !database.prepare("SELECT 1 FROM sqlite_schema WHERE name = 'favorites'").get();
  database.exec(`CREATE TABLE IF NOT EXISTS favorites (
    player TEXT NOT NULL, kind TEXT NOT NULL, scope TEXT NOT NULL, id TEXT NOT NULL,
    PRIMARY KEY (player, kind, scope, id)) STRICT`);

  // Rows exist only for chosen favourites, so `chosen` is a constant here. They come in the order
  // in which they were added.
  const favoritesOf = (player: string): Favorite[] =>
    database
      .prepare('SELECT kind, scope, id FROM favorites WHERE player = ? ORDER BY rowid')
      .all(player)
      .map(({ kind, scope, id }) => ({
        kind: String(kind) as FavoriteKind,
        scope: String(scope),
        id: String(id),
        chosen: true,
      }));

  // Both statements take the same four values in the same order, so one `run` serves them. Adding
  // a favourite twice or removing an absent one changes nothing.
  const save = (player: string, { kind, scope, id, chosen }: Favorite) =>
    database
      .prepare(
        chosen
          ? 'INSERT OR IGNORE INTO favorites VALUES (?, ?, ?, ?)'
          : 'DELETE FROM favorites WHERE player = ? AND kind = ? AND scope = ? AND id = ?',
      )
      .run(player, kind, scope, id);
  if (isNew) {
    for (const favorite of pastFavorites(clock.now())) save(players.named('demo').uuid, favorite);
  }

  /** The player's favourites. */
  api.get('/ovix/offer/favorites', (call) => favoritesOf(players.caller(call).uuid));
  /** Adds or removes one favourite. */
  api.post<Favorite>('/ovix/offer/favorites', (call) => {
    const { body } = call;
    save(players.caller(call).uuid, {
      kind: text(body, 'kind') as FavoriteKind,
      scope: text(body, 'scope'),
      id: text(body, 'id'),
      chosen: flag(body, 'chosen'),
    });
  });

  api.control('favorites', 'read', (body) => favoritesOf(players.named(text(body, 'player')).uuid));
  api.control('favorites', 'clear', (body) => {
    const { uuid } = players.named(text(body, 'player'));
    // The table itself stays, so the demo player's first favourites do not come back at the next
    // start.
    database.prepare('DELETE FROM favorites WHERE player = ?').run(uuid);
  });
}
