import { toAmount, toHundredths } from '../account/balances.ts';
import { InsufficientFunds } from '../account/ledger.ts';
import { bearer } from '../account/players.ts';
import type { Operator } from '../operator.ts';
import { type Call, Refusal } from '../server/api.ts';
import { flag, number, optional, record, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import type { StartedGame } from './game-starts.ts';
import { applicationOf } from './games.ts';
import { type Round, Unplayable } from './play/play.ts';
import { limitOf } from './table-limits.ts';

const texts: Record<'noMoney' | 'noSpins' | 'session' | 'stake', Localised> = {
  noMoney: { sr: 'Nemate dovoljno novca za ovaj ulog.', en: 'Your balance is below this stake.' },
  noSpins: {
    sr: 'Nemate više besplatnih spinova u ovoj igri.',
    en: 'You have no free spins left in this game.',
  },
  session: {
    sr: 'Odjavljeni ste. Prijavite se i otvorite igru ponovo.',
    en: 'You are logged out. Log in and open the game again.',
  },
  stake: { sr: 'Ovaj ulog nije moguć.', en: 'This stake is not possible.' },
};

export const closedGame: Localised = {
  sr: 'Ova igra je zatvorena. Otvorite je ponovo.',
  en: 'This game is closed. Open it again.',
};

interface RoundReply {
  outcome?: unknown;
  showMs?: number;
  win: number;
  /** Missing when the player is logged out. */
  balance?: number;
  freeSpins?: { left: number; stake: number };
  /** Jackpots that this round has won, with their amounts. */
  jackpots?: { title: string; amount: number }[];
  /** Why the round was not played. */
  message?: string;
}

/** Plays the rounds of the started games. The games themselves only draw what is decided here. */
export class GameRounds {
  private readonly operator: Operator;

  constructor(operator: Operator) {
    this.operator = operator;
  }

  async play({ params, body, language }: Call): Promise<RoundReply> {
    const { accounts, clock, gameStarts } = this.operator;
    const start = gameStarts.findOpen(params['code'], optional(text, body, 'key'));
    if (!start) return this.findEarlier(text(body, 'round'), language);
    const round: Round = {
      stake: toHundredths(number(body, 'stake')),
      choice: record(body)['choice'],
      now: clock.now(),
      limit: limitOf(start),
    };
    const { player } = start;
    const isFree = player !== null && optional(flag, body, 'free') === true;
    const isAmount = Number.isSafeInteger(round.stake) && round.stake > 0;
    if (!isAmount && !isFree) return this.refuse(start, texts.stake);
    if (player === null) return this.orRefuse(start, () => this.playForFun(start, round));
    const id = text(body, 'round');
    if (!/^[\da-f-]{36}$/.test(id)) throw new Refusal(400, 'A round needs a random id');
    const movement = movementOf(id);
    return accounts.moneyResults.once(movement, () =>
      this.orRefuse(start, () =>
        isFree
          ? this.playFree(start, player, round, movement)
          : this.playForMoney(start, player, round, movement),
      ),
    );
  }

  /** A restart ends all games, but a round that was played before keeps its result. */
  private findEarlier(id: string, language: string): RoundReply {
    const known = this.operator.accounts.moneyResults.find<RoundReply>(movementOf(id));
    if (!known) throw new Refusal(404, inLanguage(closedGame, language));
    return known;
  }

  private async playForFun(start: StartedGame, round: Round): Promise<RoundReply> {
    checkFunBalance(start, round);
    await start.play.waits?.(round);
    checkFunBalance(start, round);
    const { win, ...drawn } = start.play.draw(round);
    start.funBalance += win - round.stake;
    return this.reply(start, win, drawn);
  }

  private async playForMoney(
    start: StartedGame,
    player: string,
    round: Round,
    movement: string,
  ): Promise<RoundReply> {
    this.checkPlayer(start, player, round.stake);
    await start.play.waits?.(round);
    this.checkPlayer(start, player, round.stake);
    return this.settle(start, player, round, movement);
  }

  /** A spin of a gift: without a stake, and for the worth that the gift says. */
  private async playFree(
    start: StartedGame,
    player: string,
    round: Round,
    movement: string,
  ): Promise<RoundReply> {
    this.checkPlayer(start, player, 0);
    const { gifts, ledger, moneyResults, players } = this.operator.accounts;
    const reply = ledger.settle((book) => {
      const gift = gifts.findSpins(player, start.game.gid);
      if (!gift) throw new Unplayable(texts.noSpins);
      const { left, stake } = gift.spins;
      gifts.change(gift.uuid, { spins: { ...gift.spins, left: left - 1 } });
      const { win, ...drawn } = start.play.draw({ ...round, stake });
      const details = detailsOf(start, movement);
      const won = { player, account: 'cash', amount: win, details } as const;
      // A bonus, and no win of the player's own money: it must not make room under his loss limit.
      if (win) book({ ...won, type: 'BON', tellAfterMs: drawn.showMs });
      const reply = this.reply(start, win, drawn);
      moneyResults.save(movement, reply);
      return reply;
    });
    // The gift counts its spins.
    players.tell(player, { kind: 'gifts' });
    return reply;
  }

  private checkPlayer(start: StartedGame, uuid: string, stake: number): void {
    const { breaks, limits, players, sessions } = this.operator.accounts;
    if (!sessions.use(bearer(start))) throw new Unplayable(texts.session);
    const player = players.get(uuid);
    const reason =
      breaks.findReason(player) ??
      limits.findReached(player, 'betting', stake) ??
      limits.findReached(player, 'losses', stake);
    if (reason) throw new Unplayable(reason);
  }

  /**
   * Stake, win, jackpots and the result of the round are stored together. The player hears of the win when his game
   * has shown it: else his balance would tell him the result before.
   */
  private settle(start: StartedGame, player: string, round: Round, movement: string): RoundReply {
    const { accounts, jackpots } = this.operator;
    const { game, play } = start;
    const details = detailsOf(start, movement);
    const { reply, drops } = accounts.ledger.settle((book) => {
      const move = (amount: number, tellAfterMs?: number) =>
        book({ player, account: 'cash', amount, type: 'WT', details, tellAfterMs });
      move(-round.stake);
      const { win, ...drawn } = play.draw(round);
      if (win) move(win, drawn.showMs);
      const drops = jackpots.stake(game, round.stake, player, book);
      const reply = this.reply(start, win, {
        ...drawn,
        jackpots: drops.map(({ title, amount }) => ({ title, amount: toAmount(amount) })),
      });
      accounts.moneyResults.save(movement, reply);
      return { reply, drops };
    });
    for (const drop of drops) jackpots.announce(drop, player);
    return reply;
  }

  /** Tells the player in the game why a round is not played. */
  private async orRefuse(start: StartedGame, play: () => Promise<RoundReply>): Promise<RoundReply> {
    try {
      return await play();
    } catch (error) {
      if (error instanceof Unplayable) return this.refuse(start, error.text);
      if (error instanceof InsufficientFunds) return this.refuse(start, texts.noMoney);
      throw error;
    }
  }

  private refuse(start: StartedGame, reason: Localised): RoundReply {
    return this.reply(start, 0, { message: inLanguage(reason, start.language) });
  }

  private reply(start: StartedGame, win: number, more: Partial<RoundReply>): RoundReply {
    const { gameStarts } = this.operator;
    const [balance, freeSpins] = [gameStarts.balanceOf(start), gameStarts.freeSpinsOf(start)];
    return { win: toAmount(win), balance, freeSpins, ...more };
  }
}

const detailsOf = (start: StartedGame, round: string) => ({
  provider: start.game.provider,
  application: applicationOf(start),
  applicationName: start.game.gameName,
  round,
});

const movementOf = (round: string): string => `game-${round}`;

function checkFunBalance({ funBalance }: StartedGame, { stake }: Round): void {
  if (stake > funBalance) throw new Unplayable(texts.noMoney);
}
