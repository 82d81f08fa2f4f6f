import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { CasinoGame } from '../../app/platform/casino/casino-game.ts';
import { providerOf } from '../../app/platform/casino/game-providers.ts';
import type {
  EgtLevel,
  EgtLevelWinners,
  JackpotLevel,
  JackpotState,
  JackpotWinner,
} from '../../app/platform/casino/jackpot-records.ts';
import { jackpotLevels } from '../../app/platform/casino/jackpot-records.ts';
import { shortBrandName } from '../../brand.ts';
import { toAmount, toHundredths } from '../account/balances.ts';
import type { Book } from '../account/ledger.ts';
import type { Operator } from '../operator.ts';
import { Content, Refusal } from '../server/api.ts';
import { flag, number, optional, text } from '../server/fields.ts';
import { money } from '../server/localised.ts';
import type { SocketClient } from '../server/socket-hub.ts';
import { JackpotFund, type JackpotWin, someName } from './jackpot-fund.ts';

/** The operator's own jackpot, and those of two makers of games. */
type System = 'casino' | 'egt' | 'fazi';

/** A fund that somebody has just won. */
interface Drop extends JackpotWin {
  system: System;
  level: string;
  title: string;
}

/** Numbers under which the winners of the levels are found. */
const configIds: Record<JackpotLevel, number> = { GOLD: 31, SILVER: 32, BRONZE: 33 };

/** What the congratulation for the operator's own jackpot shows and plays. */
const media = {
  'jackpot-video-500.webm': 'video/webm',
  'jackpot-video-500-ios.mov': 'video/mp4',
  'jackpot-audio.mp3': 'audio/mpeg',
};

const growMs = 1000;
/** Longer than the four seconds in which clients run to a new amount, so that they arrive there. */
const tellMs = 5000;
/** This part of a stake goes into each level of the game's jackpots. */
const share = 0.005;
const listedWinners = 10;

/** The jackpots of all three systems. They grow with the clock and with the stakes of the casino. */
export class Jackpots {
  private readonly operator: Operator;
  private readonly casino: Record<JackpotLevel, JackpotFund>;
  private readonly egt: Record<EgtLevel, JackpotFund>;
  private readonly fazi: Record<'Silver' | 'Gold' | 'Platinum', JackpotFund>;
  private readonly off = new Set<string>();
  private toldAt = 0;

  constructor(operator: Operator) {
    this.operator = operator;
    const { clock, database } = operator;
    const fund = (key: string, title: string, ...plan: [number, number, number, number]) =>
      new JackpotFund(database, clock, key, title, plan);
    const own = `${shortBrandName} Jackpot`;
    this.casino = {
      GOLD: fund('casino GOLD', `${own} Gold`, 1_000_000, 5_000_000, 46, 4_218_450.32),
      SILVER: fund('casino SILVER', `${own} Silver`, 50_000, 500_000, 40, 386_120.75),
      BRONZE: fund('casino BRONZE', `${own} Bronze`, 5000, 30_000, 18, 24_907.1),
    };
    this.egt = {
      I: fund('egt I', 'Amusnet Jackpot I', 1000, 10_000, 7.5, 4112.9),
      II: fund('egt II', 'Amusnet Jackpot II', 10_000, 100_000, 16, 68_310.05),
      III: fund('egt III', 'Amusnet Jackpot III', 100_000, 1_500_000, 22, 941_208.44),
      IV: fund('egt IV', 'Amusnet Jackpot IV', 2_000_000, 15_000_000, 37, 12_480_233.1),
    };
    this.fazi = {
      Silver: fund('fazi Silver', 'Fazi Jackpot Silver', 2000, 20_000, 12, 15_220.4),
      Gold: fund('fazi Gold', 'Fazi Jackpot Gold', 20_000, 250_000, 25, 188_040.15),
      Platinum: fund('fazi Platinum', 'Fazi Jackpot Platinum', 300_000, 4_000_000, 31, 2_904_117.6),
    };
  }

  state(): JackpotState {
    const { casino, egt, fazi } = this;
    return {
      ...(!this.off.has('casino') && {
        casino: {
          GOLD: casino.GOLD.inUnits(),
          SILVER: casino.SILVER.inUnits(),
          BRONZE: casino.BRONZE.inUnits(),
        },
      }),
      ...(!this.off.has('egt') && {
        egt: {
          amounts: {
            currentLevelI: egt.I.amount,
            currentLevelII: egt.II.amount,
            currentLevelIII: egt.III.amount,
            currentLevelIV: egt.IV.amount,
            currency: 'RSD',
          },
          winners: {
            I: egtWinners(egt.I),
            II: egtWinners(egt.II),
            III: egtWinners(egt.III),
            IV: egtWinners(egt.IV),
          },
        },
      }),
      ...(!this.off.has('fazi') && {
        fazi: Object.entries(fazi).map(([JackpotType, fund]) => ({
          JackpotType,
          JackpotValue: fund.inUnits(),
        })),
      }),
    };
  }

  /** Of the operator's own jackpot, by the number of their level. */
  winners(): Record<string, JackpotWinner[]> {
    return Object.fromEntries(
      jackpotLevels.map((level) => [
        configIds[level],
        this.casino[level].lastWins(listedWinners).map(({ name, time, amount }) => ({
          firstname: name,
          winningDate: time,
          nextValue: toAmount(amount),
          jackpotConfigId: configIds[level],
        })),
      ]),
    );
  }

  /** Other players have staked since the last time. Somebody of them may have won. */
  grow(): void {
    const { ledger } = this.operator.accounts;
    for (const system of ['casino', 'egt', 'fazi'] as const) {
      if (this.off.has(system)) continue;
      for (const [level, fund] of Object.entries(this[system])) {
        fund.follow();
        if (fund.isFull) this.announce(ledger.settle(() => this.take(system, level, someName())));
      }
    }
  }

  /**
   * Puts a part of a stake into the jackpots of its game, and books those that it wins. Announce them once the
   * round is stored.
   */
  stake(game: CasinoGame, stake: number, player: string, book: Book): Drop[] {
    const own = providerOf(game).jackpot?.system;
    return (['casino', 'egt', 'fazi'] as const)
      .filter((system) => (system === 'casino' ? game.usedInJackpot : system === own))
      .filter((system) => !this.off.has(system))
      .flatMap((system) =>
        Object.entries(this[system]).flatMap(([level, fund]) =>
          fund.add(stake * share) ? [this.pay(system, level, player, book)] : [],
        ),
      );
  }

  /** Without a player, somebody wins whom nobody knows. */
  win(system: System, level: string, player?: string): void {
    const { ledger } = this.operator.accounts;
    const drop = ledger.settle((book) =>
      player ? this.pay(system, level, player, book) : this.take(system, level, someName()),
    );
    this.announce(drop, player);
  }

  /**
   * Tells everybody. Only the operator's own jackpot has a congratulation; the others belong to their games. The
   * winner may not be connected any more, so each win stands among his notifications too.
   */
  announce({ system, level: key, amount, title }: Drop, player?: string): void {
    const { accounts, sockets } = this.operator;
    if (player !== undefined) accounts.notify(player, newsOfWin(title, toAmount(amount)));
    if (system === 'casino') {
      const data = { amount: toAmount(amount) };
      const news = { kind: 'jackpot-win', type: 'CASINO', key: key as JackpotLevel, data } as const;
      const isWinner = (client: SocketClient) =>
        player !== undefined && accounts.players.isAt(client, player);
      sockets.send({ ...news, winningYou: true }, isWinner);
      sockets.send({ ...news, winningYou: false }, (client) => !isWinner(client));
    }
    this.tell();
  }

  switch(system: System, isOn: boolean): void {
    if (isOn) this.off.delete(system);
    else this.off.add(system);
    this.tell();
  }

  set(system: System, level: string, amount: number): void {
    this.find(system, level).set(toHundredths(amount));
    this.tell();
  }

  /** Tells the clients how much has come together since the last time. */
  tellGrowth(): void {
    if (performance.now() - this.toldAt >= tellMs) this.tell();
  }

  private tell(): void {
    this.toldAt = performance.now();
    this.operator.sockets.send({ kind: 'jackpots', state: this.state() }, ({ topics }) =>
      topics.has('jackpots'),
    );
  }

  private pay(system: System, level: string, player: string, book: Book): Drop {
    const { firstname } = this.operator.accounts.players.get(player).details;
    const drop = this.take(system, level, firstname);
    const details = { provider: 'JACKPOT', applicationName: drop.title };
    book({ player, account: 'cash', amount: drop.amount, type: 'WT', details });
    return drop;
  }

  private take(system: System, level: string, name: string): Drop {
    const fund = this.find(system, level);
    return { system, level, title: fund.title, ...fund.empty(name) };
  }

  private find(system: System, level: string): JackpotFund {
    const fund = new Map(Object.entries(this[system])).get(level);
    if (!fund) throw new Refusal(404, `The jackpot "${system}" has no level "${level}"`);
    return fund;
  }
}

const newsOfWin = (title: string, amount: number) => ({
  title: { sr: 'Osvojili ste džekpot', en: 'You have won a jackpot' },
  body: {
    sr: `${title}: na račun je uplaćeno ${money(amount)}.`,
    en: `${title}: ${money(amount)} is on your account.`,
  },
});

function egtWinners(fund: JackpotFund): EgtLevelWinners {
  const [last] = fund.lastWins(1);
  const largest = fund.largestWin();
  const figure = (amount: number) => money(toAmount(amount)).replace(/\s\D+$/, '');
  return {
    lastWinDate: last.time,
    lastWin: figure(last.amount),
    largestWinDate: largest.time,
    largestWinner: figure(largest.amount),
    currency: 'RSD',
  };
}

function systemIn(body: unknown): System {
  const system = optional(text, body, 'system') ?? 'casino';
  if (system === 'casino' || system === 'egt' || system === 'fazi') return system;
  throw new Refusal(400, '"system" is casino, egt or fazi');
}

export function jackpotsDomain(operator: Operator): void {
  const { accounts, api, jackpots, outside, sockets } = operator;

  operator.every(growMs, () => {
    jackpots.grow();
    if (sockets.isFollowed('jackpots')) jackpots.tellGrowth();
  });
  sockets.onFollow('jackpots', (tell) => tell({ kind: 'jackpots', state: jackpots.state() }));
  /** The levels of the own jackpot, with the numbers under which their winners stand. */
  api.get('/ovix/jackpot-levels.json', (): [JackpotLevel, number][] =>
    jackpotLevels.map((level) => [level, configIds[level]]),
  );
  /** The last winners, by the number of the level. */
  api.get('/ovix/jackpot-winners.json', () => jackpots.winners());

  for (const [file, type] of Object.entries(media)) {
    const data = readFileSync(join(import.meta.dirname, '../outside/jackpot', file));
    outside.get(`/assets/video/${file}`, () => new Content(type, data));
  }

  // Without a "system", they mean the operator's own jackpot.
  api.control('jackpot', 'set', (body) =>
    jackpots.set(systemIn(body), text(body, 'level'), number(body, 'amount')),
  );
  api.control('jackpot', 'win', (body) => {
    const winner = optional(text, body, 'player');
    const player = winner && accounts.players.named(winner).uuid;
    jackpots.win(systemIn(body), text(body, 'level'), player);
  });
  api.control('jackpot', 'switch', (body) => jackpots.switch(systemIn(body), flag(body, 'on')));
}
