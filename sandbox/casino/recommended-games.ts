import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { list, text } from '../server/fields.ts';
import { games, mixed } from './games.ts';

const count = 12;

/** The games that the operator recommends to each player, best first. */
export function recommendedGamesDomain({ accounts, api }: Operator): void {
  const { players } = accounts;
  const chosen = new Map<string, number[]>();
  let fails = false;

  /** The numbers of the games that suit the player, as `gid`. The best one comes first. */
  api.get('/ovix/getRecommendedGames.json', (call): number[] => {
    const { uuid, code } = players.caller(call);
    if (fails) {
      fails = false;
      throw new Refusal(400, 'Refused as planned');
    }
    return chosen.get(uuid) ?? usualGames(Number(code));
  });

  api.control('recommended', 'set', (body) => {
    const gids = list(body, 'games').map(Number);
    chosen.set(players.named(text(body, 'player')).uuid, gids);
  });
  api.control('recommended', 'fail-next', () => void (fails = true));
}

/** Every player has a taste of his own, but always the same one. */
function usualGames(player: number): number[] {
  const first = (player * 7) % games.length;
  return mixed([...games.slice(first), ...games.slice(0, first)])
    .filter(({ picture }) => picture)
    .slice(0, count)
    .map(({ game }) => game.gid);
}
