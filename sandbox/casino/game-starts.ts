import { randomUUID } from 'node:crypto';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import {
  GameKickOutReason,
  type GameStart,
  type GameStartOrder,
} from '../../app/platform/casino/game-start.ts';
import { toAmount } from '../account/balances.ts';
import { bearer, type Player } from '../account/players.ts';
import type { Operator } from '../operator.ts';
import { type Call, Refusal } from '../server/api.ts';
import { flag, number, optional, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import type { GameData } from './games.ts';

/** Money for fun, in hundredths. */
const funBalance = 100_000_00;

const texts: Record<'provider' | 'registration', Localised> = {
  registration: {
    sr: 'Završite registraciju da biste igrali za novac.',
    en: 'Finish your registration to play for money.',
  },
  provider: {
    sr: 'Igre ovog proizvođača trenutno ne rade.',
    en: 'The games of this provider do not run right now.',
  },
};

/** A running game. Its code and its key are all that the game's frame knows of the player. */
export interface StartedGame extends GameData {
  /** The game plays only with it. Addresses are copied, so only the first page at the game's address gets it. */
  key: string;
  isOpened: boolean;
  /** null when he plays for fun. */
  player: string | null;
  /** Proves that his session still runs. */
  headers: Call['headers'];
  order: GameStartOrder;
  language: string;
  /** In hundredths. */
  funBalance: number;
}

/** The games that players have opened. They run until this operator ends. */
export class GameStarts {
  private readonly operator: Operator;
  private readonly starts = new Map<string, StartedGame>();
  private readonly refusals: string[] = [];
  private opensNextOutside = false;

  constructor(operator: Operator) {
    this.operator = operator;
  }

  refuseNext(reason: string): void {
    this.refusals.push(reason);
  }

  openNextOutside(): void {
    this.opensNextOutside = true;
  }

  start(call: Call): OvixResponse<GameStart> {
    const { accounts, disabledProviders, lobbyContent, outsideAddress } = this.operator;
    const order = readOrder(call.body);
    const player = order.demo ? null : accounts.players.caller(call);
    const reason = this.refusals.shift() ?? this.findReason(player, call.language);
    if (reason) return refused(reason);
    const data = lobbyContent.find(order.gid);
    if (!data) throw new Refusal(404, 'There is no such game');
    if (disabledProviders.has(data.game.provider)) {
      return refused(inLanguage(texts.provider, call.language));
    }
    const code = this.add(data, order, player, call);
    const opensOutside = this.opensNextOutside;
    this.opensNextOutside = false;
    return accepted('', { url: `${outsideAddress}/games/${code}`, opensOutside });
  }

  list(): StartedGame[] {
    return [...this.starts.values()];
  }

  get(code: string): StartedGame {
    const start = this.starts.get(code);
    if (!start) throw new Refusal(404, 'There is no such game');
    return start;
  }

  /** The game, for a page that may play it. */
  findOpen(code: string, key: string | undefined): StartedGame | undefined {
    const start = this.starts.get(code);
    return start?.key === key ? start : undefined;
  }

  /** Undefined once the player is logged out. */
  balanceOf(start: StartedGame): number | undefined {
    if (start.player === null) return toAmount(start.funBalance);
    const { ledger, sessions } = this.operator.accounts;
    if (!sessions.playerOf(bearer(start))) return undefined;
    return toAmount(ledger.state(start.player, 'cash').balance);
  }

  /** The spins of a gift that the player has left in this game, and what each is worth. None once he is logged out. */
  freeSpinsOf(start: StartedGame): { left: number; stake: number } | undefined {
    const { gifts, sessions } = this.operator.accounts;
    const player = start.player && sessions.playerOf(bearer(start));
    const gift = player && gifts.findSpins(player, start.game.gid);
    return gift ? { left: gift.spins.left, stake: toAmount(gift.spins.stake) } : undefined;
  }

  /** The games that the player has open take no more rounds, as after the end of his session. */
  endSession(player: string): void {
    for (const start of this.list()) if (start.player === player) start.headers = {};
  }

  /** The text for a player who may not play for money, or a visitor who may not play for fun. */
  private findReason(player: Player | null, language: string): string | undefined {
    const isRegistered = !player || player.registrationStatus === null;
    const reason =
      this.operator.accounts.breaks.findReason(player) ??
      (isRegistered ? undefined : texts.registration);
    return reason && inLanguage(reason, language);
  }

  private add(
    data: GameData,
    order: GameStartOrder,
    player: Player | null,
    { headers, language }: Call,
  ): string {
    const code = randomUUID();
    this.starts.set(code, {
      ...data,
      key: randomUUID(),
      isOpened: false,
      player: player?.uuid ?? null,
      headers,
      order,
      language,
      funBalance,
    });
    return code;
  }
}

export function gameStartsDomain({ api, accounts: { players }, gameStarts }: Operator): void {
  /** Starts a game, and tells its address. For fun it needs no session. */
  api.post<GameStartOrder>('/ovix/casino/starts', (call) => gameStarts.start(call));

  api.control('game', 'refuse-next', (body) => gameStarts.refuseNext(text(body, 'text')));
  api.control('game', 'kick-out', (body) => {
    const player = players.named(text(body, 'player')).uuid;
    const name = text(body, 'reason');
    const reason = Object.values(GameKickOutReason).find((known) => known === name);
    if (!reason) throw new Refusal(400, 'Unknown reason');
    gameStarts.endSession(player);
    players.tell(player, { kind: 'game-kick-out', reason });
  });
  api.control('game', 'open-next-outside', () => gameStarts.openNextOutside());
  api.control('game', 'list-starts', () => ({
    starts: gameStarts.list().map(({ game, order, player }) => ({
      provider: game.provider,
      game: game.gameName,
      ...order,
      player: player && players.get(player).username,
    })),
  }));
}

function readOrder(body: unknown): GameStartOrder {
  return {
    gid: number(body, 'gid'),
    demo: flag(body, 'demo'),
    limitId: optional(text, body, 'limitId'),
    frameReturnUrl: text(body, 'frameReturnUrl'),
    lobbyUrl: text(body, 'lobbyUrl'),
  };
}
