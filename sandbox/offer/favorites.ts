import type { Favorite, FavoriteKind } from '../../app/platform/offer/favorite.ts';
import type { Operator } from '../operator.ts';
import { flag, text } from '../server/fields.ts';

/** The favourites of the players. */
export function favoritesDomain({ api, accounts, database }: Operator): void {
  const { players } = accounts;
  database.exec(`CREATE TABLE IF NOT EXISTS favorites (
    player TEXT NOT NULL, kind TEXT NOT NULL, scope TEXT NOT NULL, id TEXT NOT NULL,
    PRIMARY KEY (player, kind, scope, id)) STRICT`);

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

  api.get('/ovix/offer/favorites', (call) => favoritesOf(players.caller(call).uuid));
  api.post('/ovix/offer/favorites', (call) => {
    const { body } = call;
    const row = [
      players.caller(call).uuid,
      text(body, 'kind'),
      text(body, 'scope'),
      text(body, 'id'),
    ];
    const statement = flag(body, 'chosen')
      ? 'INSERT OR IGNORE INTO favorites VALUES (?, ?, ?, ?)'
      : 'DELETE FROM favorites WHERE player = ? AND kind = ? AND scope = ? AND id = ?';
    database.prepare(statement).run(...row);
  });

  api.control('favorites', 'read', (body) => favoritesOf(players.named(text(body, 'player')).uuid));
  api.control('favorites', 'clear', (body) => {
    const { uuid } = players.named(text(body, 'player'));
    database.prepare('DELETE FROM favorites WHERE player = ?').run(uuid);
  });
}
