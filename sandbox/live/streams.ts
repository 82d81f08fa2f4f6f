import type { StreamPermission } from '../../app/platform/live/live-records.ts';
import { toAmount } from '../account/balances.ts';
import { newSecret } from '../account/sessions.ts';
import type { Operator } from '../operator.ts';
import { videoProvider } from '../outside/video.ts';
import { Refusal } from '../server/api.ts';
import { number, text } from '../server/fields.ts';
import { configurationFor } from '../start-up/configuration.ts';

/** A player needs at least this balance to watch. */
const leastBalance = 20;

/** The videos of running matches: who may watch them, and their addresses. */
export function streamsDomain({ accounts, api, configuration, live, outside }: Operator): void {
  const { ledger, players } = accounts;
  /** Permissions that a control has set. The key is the uuid of the player. */
  const decided = new Map<string, StreamPermission>();
  /** For each key in an address of a video: its player and its match. */
  const keys = new Map<string, { player: string; matchCode: number }>();

  const permission = (player: string): StreamPermission => {
    const known = decided.get(player);
    if (known) return known;
    const hasMoney = toAmount(ledger.state(player, 'cash').balance) >= leastBalance;
    return hasMoney ? { allowed: true } : { allowed: false, reason: 'PAYIN' };
  };
  const hasStream = (matchCode: number) => live.running(matchCode)?.hasStream === true;

  /** Whether the player may watch matches, and what he must do for it. */
  api.get('/ovix/live/stream-permission', (call) => permission(players.caller(call).uuid));
  /** The address of the video of a match, by its `matchCode`. The video has the format HLS. */
  api.get('/ovix/live/streams/:code', (call): { address: string } => {
    const player = players.caller(call).uuid;
    const matchCode = Number(call.params['code']);
    if (!permission(player).allowed) throw new Refusal(403, 'This player may not watch');
    if (!hasStream(matchCode)) throw new Refusal(404, 'This match has no stream');
    const given = [...keys].find(
      ([, owner]) => owner.player === player && owner.matchCode === matchCode,
    );
    const key = given?.[0] ?? newSecret();
    keys.set(key, { player, matchCode });
    const { matchStreamUrl } = configurationFor(call.headers, configuration).properties;
    return { address: `${matchStreamUrl}/${key}/live.m3u8` };
  });
  videoProvider(outside, (key) => {
    const owner = keys.get(key);
    return !!owner && permission(owner.player).allowed && hasStream(owner.matchCode);
  });

  api.control('stream', 'allow', (body) => {
    decided.set(players.named(text(body, 'player')).uuid, { allowed: true });
  });
  api.control('stream', 'refuse', (body) => {
    const reason = text(body, 'reason');
    if (reason !== 'PAYIN' && reason !== 'COUNTRY') {
      throw new Refusal(400, '"reason" must be PAYIN or COUNTRY');
    }
    decided.set(players.named(text(body, 'player')).uuid, { allowed: false, reason });
  });
  api.control('stream', 'remove', (body) =>
    live.change(number(body, 'code'), (match) => (match.hasStream = false)),
  );
}
