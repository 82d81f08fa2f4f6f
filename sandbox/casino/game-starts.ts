import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import type { OvixResponse } from '../../app/platform/base/ovix-response.ts';
import {
  GameKickOutReason,
  type GameStart,
  type GameStartOrder,
} from '../../app/platform/casino/game-start.ts';
import { toAmount, toHundredths } from '../account/balances.ts';
import { InsufficientFunds } from '../account/ledger.ts';
import type { Operator } from '../operator.ts';
import { type Call, Content, Refusal } from '../server/api.ts';
import { flag, number, optional, record, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { letters, pageFile } from '../server/page-files.ts';
import { accepted, refused } from '../server/replies.ts';
import { symbolFile } from './game-pictures.ts';
import { applicationOf, type GameData } from './games.ts';
import { type Drawn, type Round, Unplayable } from './play/play.ts';
import { tableLimits } from './table-limits.ts';

const pages = join(import.meta.dirname, '../outside/games');

/** Money for fun, in hundredths. */
const funBalance = 100_000_00;

const texts: Record<
  'closed' | 'noMoney' | 'provider' | 'registration' | 'session' | 'stake',
  Localised
> = {
  registration: {
    sr: 'Završite registraciju da biste igrali za novac.',
    en: 'Finish your registration to play for money.',
  },
  provider: {
    sr: 'Igre ovog proizvođača trenutno ne rade.',
    en: 'The games of this provider do not run right now.',
  },
  noMoney: { sr: 'Nemate dovoljno novca za ovaj ulog.', en: 'Your balance is below this stake.' },
  session: {
    sr: 'Odjavljeni ste. Prijavite se i otvorite igru ponovo.',
    en: 'You are logged out. Log in and open the game again.',
  },
  closed: {
    sr: 'Ova igra je zatvorena. Otvorite je ponovo.',
    en: 'This game is closed. Open it again.',
  },
  stake: { sr: 'Ovaj ulog nije moguć.', en: 'This stake is not possible.' },
};

/** A running game. Its code and its key are all that the game's frame knows of the player. */
interface Start extends GameData {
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

interface RoundReply {
  outcome?: unknown;
  win: number;
  balance: number;
  /** Jackpots that this round has won, with their amounts. */
  jackpots?: { title: string; amount: number }[];
  /** Why the round was not played. */
  message?: string;
}

/** Starts games and plays their rounds. The games themselves only draw what is decided here. */
export function gameStartsDomain(operator: Operator): void {
  const {
    accounts,
    api,
    clock,
    disabledProviders,
    jackpots,
    lobbyContent,
    outside,
    outsideAddress,
  } = operator;
  const { breaks, ledger, limits, moneyResults, players } = accounts;
  const starts = new Map<string, Start>();
  let refusal: string | undefined;
  let opensOutside = false;

  const find = (code: string): Start => {
    const start = starts.get(code);
    if (!start) throw new Refusal(404, 'There is no such game');
    return start;
  };
  const balanceOf = ({ player, funBalance: fun }: Start) =>
    player === null ? fun : ledger.state(player, 'cash').balance;

  const isLoggedIn = ({ headers }: Start) => {
    try {
      players.caller({ headers });
      return true;
    } catch {
      return false;
    }
  };

  /** Starts a game, and tells its address. For fun it needs no session. */
  api.post<GameStartOrder>('/ovix/casino/starts', (call): OvixResponse<GameStart> => {
    const order = readOrder(call.body);
    const data = lobbyContent.find(order.gid);
    const player = order.demo ? null : players.caller(call);
    const reason = refusal ?? (player && inTheirLanguage(breaks.textFor(player), call.language));
    refusal = undefined;
    if (reason) return refused(reason);
    if (player && player.registrationStatus !== null) {
      return refused(inLanguage(texts.registration, call.language));
    }
    if (!data) throw new Refusal(404, 'There is no such game');
    if (disabledProviders.has(data.game.provider)) {
      return refused(inLanguage(texts.provider, call.language));
    }
    const code = randomUUID();
    const { language } = call;
    starts.set(code, {
      ...data,
      key: randomUUID(),
      isOpened: false,
      player: player?.uuid ?? null,
      headers: call.headers,
      order,
      language,
      funBalance,
    });
    const start: GameStart = { url: `${outsideAddress}/games/${code}`, opensOutside };
    opensOutside = false;
    return accepted('', start);
  });

  // The client asks for it to learn whether the games can be reached.
  outside.get('/robots.txt', () => new Content('text/plain', ''));

  outside.get('/games/files/archivo.woff2', () => letters('latin-wdth'));
  outside.get('/games/files/:file', ({ params }) => pageFile(pages, params['file']));

  outside.get('/games/:code', ({ params }) => {
    const start = find(params['code']);
    const own = start.isOpened
      ? { closed: inLanguage(texts.closed, start.language) }
      : { key: start.key, balance: toAmount(balanceOf(start)) };
    start.isOpened = true;
    const facts = {
      ...own,
      name: start.game.gameName,
      language: start.language,
      isReal: start.player !== null,
      wayBack: start.order.frameReturnUrl,
      colours: start.colours,
      limit: limitOf(start),
      ...start.play.facts,
    };
    const read = (name: string) => readFileSync(join(pages, `${name}.html`), 'utf8');
    // "<" would let a name end the script.
    const json = JSON.stringify(facts).replaceAll('<', '\\u003c');
    return new Content(
      'text/html; charset=utf-8',
      read('game')
        .replaceAll('PAGE', start.play.page)
        .replace('SCENE', () => read(start.play.page))
        .replace('SYMBOLS', () => symbolFile)
        .replace('FACTS', () => json),
    );
  });

  outside.get('/games/:code/state', ({ params }) => find(params['code']).play.state?.(clock.now()));

  outside.post('/games/:code/rounds', async (call): Promise<RoundReply> => {
    const { params, body } = call;
    const start = starts.get(params['code']);
    if (!start || start.key !== optional(text, body, 'key')) {
      // A restart ends all games, but a round that was played before keeps its result.
      const known = moneyResults.find<RoundReply>(`game-${text(body, 'round')}`);
      if (known) return known;
      throw new Refusal(404, inLanguage(texts.closed, call.language));
    }
    const { player, game, language } = start;
    const stake = toHundredths(number(body, 'stake'));
    const reply = (win = 0, more: Partial<RoundReply> = {}): RoundReply => ({
      win: toAmount(win),
      balance: toAmount(balanceOf(start)),
      ...more,
    });
    const refuse = (reason: Localised) => reply(0, { message: inLanguage(reason, language) });
    if (stake <= 0) return refuse(texts.stake);
    const order: Round = {
      stake,
      choice: record(body)['choice'],
      now: clock.now(),
      limit: limitOf(start),
    };
    const draw = (): Drawn => start.play.draw(order);
    /** Fails when the round came too late. */
    const mayDraw = async () => {
      const waitMs = start.play.waits?.(order) ?? 0;
      if (waitMs) await setTimeout(waitMs);
    };
    if (player === null) {
      if (stake > start.funBalance) return refuse(texts.noMoney);
      return attempt(refuse, async () => {
        await mayDraw();
        const { win, outcome } = draw();
        start.funBalance += win - stake;
        return reply(win, { outcome });
      });
    }
    const id = text(body, 'round');
    if (!/^[\da-f-]{36}$/.test(id)) throw new Refusal(400, 'A round needs a random id');
    const round = `game-${id}`;
    return moneyResults.once(round, () => {
      if (!isLoggedIn(start)) return refuse(texts.session);
      const account = players.get(player);
      const reason =
        breaks.textFor(account) ??
        limits.findReached(account, 'betting', stake) ??
        limits.findReached(account, 'losses', stake);
      if (reason) return refuse(reason);
      const details = {
        provider: game.provider,
        application: applicationOf(start),
        applicationName: game.gameName,
        round,
      };
      return attempt(refuse, async () => {
        await mayDraw();
        const { settled, drops } = ledger.settle((book) => {
          book({ player, account: 'cash', amount: -stake, type: 'WT', details });
          const { win, outcome } = draw();
          if (win) book({ player, account: 'cash', amount: win, type: 'WT', details });
          const drops = jackpots.stake(game, stake, player, book);
          const settled = reply(win, {
            outcome,
            jackpots: drops.map(({ title, amount }) => ({ title, amount: toAmount(amount) })),
          });
          moneyResults.save(round, settled);
          return { settled, drops };
        });
        for (const drop of drops) jackpots.announce(drop, player);
        return settled;
      });
    });
  });

  api.control('game', 'refuse-next', (body) => void (refusal = text(body, 'text')));
  // The games that he has open take no more rounds, as after the end of his session.
  api.control('game', 'kick-out', (body) => {
    const player = players.named(text(body, 'player')).uuid;
    const name = text(body, 'reason');
    const reason = Object.values(GameKickOutReason).find((known) => known === name);
    if (!reason) throw new Refusal(400, 'Unknown reason');
    for (const start of starts.values()) if (start.player === player) start.headers = {};
    players.tell(player, { kind: 'game-kick-out', reason });
  });
  api.control('game', 'open-next-outside', () => void (opensOutside = true));
  api.control('game', 'list-starts', () => ({
    starts: [...starts.values()].map(({ game, order, player }) => ({
      provider: game.provider,
      game: game.gameName,
      ...order,
      player: player && players.get(player).username,
    })),
  }));
}

/** Of a live table. */
const limitOf = ({ order }: Start) => tableLimits.find(({ limitID }) => limitID === order.limitId);

/** Tells the player in the game why a round is not played. */
async function attempt(
  refuse: (reason: Localised) => RoundReply,
  play: () => Promise<RoundReply>,
): Promise<RoundReply> {
  try {
    return await play();
  } catch (error) {
    if (error instanceof Unplayable) return refuse(error.text);
    if (error instanceof InsufficientFunds) return refuse(texts.noMoney);
    throw error;
  }
}

const inTheirLanguage = (reason: Localised | undefined, language: string) =>
  reason && inLanguage(reason, language);

function readOrder(body: unknown): GameStartOrder {
  return {
    gid: number(body, 'gid'),
    demo: flag(body, 'demo'),
    limitId: optional(text, body, 'limitId'),
    frameReturnUrl: text(body, 'frameReturnUrl'),
    lobbyUrl: text(body, 'lobbyUrl'),
  };
}
