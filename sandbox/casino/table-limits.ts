import type { CasinoTableLimit } from '../../app/platform/casino/casino-game.ts';
import { providerOf } from '../../app/platform/casino/game-providers.ts';
import type { Operator } from '../operator.ts';
import type { StartedGame } from './game-starts.ts';

/** A table serves players with small and with large stakes, each with limits of their own. */
const tableLimits: CasinoTableLimit[] = [
  { limitID: '1', limitName: 'Classic', limitMin: 50, limitMax: 10_000, dealerName: 'Jovana' },
  { limitID: '2', limitName: 'Gold', limitMin: 500, limitMax: 100_000, dealerName: 'Jovana' },
  { limitID: '3', limitName: 'VIP', limitMin: 5000, limitMax: 1_000_000, dealerName: 'Jovana' },
];

/** The limit at which a table plays: that of its start, or else the lowest. Other games have none. */
export function limitOf({ game, order }: StartedGame): CasinoTableLimit | undefined {
  if (!providerOf(game).hasLimits) return undefined;
  return tableLimits.find(({ limitID }) => limitID === order.limitId) ?? tableLimits[0];
}

/** Limits of the live tables, by game. */
export function tableLimitsDomain({ api, lobbyContent }: Operator): void {
  /** The stakes that the tables of the live casino allow, by the `gameId` of the table. */
  api.get('/ovix/table-limits.json', () =>
    Object.fromEntries(
      lobbyContent.games
        .filter(({ game }) => providerOf(game).hasLimits)
        .map(({ game }) => [game.gameId, tableLimits]),
    ),
  );
}
