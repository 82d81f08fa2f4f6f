import type {
  EgtLevel,
  EgtLevelWinners,
  JackpotLevel,
  JackpotState,
  JackpotWinner,
} from '../../app/platform/casino/jackpot-records.ts';
import { jackpotLevels } from '../../app/platform/casino/jackpot-records.ts';
import { toAmount, toHundredths } from '../account/balances.ts';
import type { Operator } from '../operator.ts';
import { flag, number, optional, text } from '../server/fields.ts';
import { money } from '../server/localised.ts';

/** How a level begins again after a win, and how much it grows in a second. In hundredths. */
interface Level {
  amount: number;
  base: number;
  growth: number;
}

const newLevel = (amount: number, base: number, growth: number): Level => ({
  amount: toHundredths(amount),
  base: toHundredths(base),
  growth,
});

/** Numbers under which the winners of the levels are found. */
const configIds: Record<JackpotLevel, number> = { GOLD: 31, SILVER: 32, BRONZE: 33 };

const tellMs = 3000;
/** Somebody wins the lowest level about this often, and a higher one more rarely. */
const winMs = 4 * 60_000;
/** Of each stake, this part goes into the jackpots. */
const share = 0.005;

const names = ['Milica', 'Stefan', 'Jelena', 'Marko', '', 'Ana', 'Nikola', 'Ivana', 'Luka', 'Sara'];
const day = 24 * 3_600_000;

/** The jackpots of all three systems. They grow with the clock and with the stakes of the casino. */
export class Jackpots {
  private readonly operator: Operator;
  private readonly casino: Record<JackpotLevel, Level> = {
    GOLD: newLevel(4_218_450.32, 1_000_000, 212),
    SILVER: newLevel(386_120.75, 100_000, 45),
    BRONZE: newLevel(24_907.1, 5000, 11),
  };
  private readonly egt: Record<EgtLevel, Level> = {
    I: newLevel(4112.9, 1000, 7),
    II: newLevel(68_310.05, 10_000, 19),
    III: newLevel(941_208.44, 100_000, 61),
    IV: newLevel(12_480_233.1, 2_000_000, 143),
  };
  private readonly fazi: Record<string, Level> = {
    Silver: newLevel(15_220.4, 2000, 9),
    Gold: newLevel(188_040.15, 20_000, 33),
    Platinum: newLevel(2_904_117.6, 300_000, 88),
  };
  private readonly winners: Record<string, JackpotWinner[]> = {};
  private readonly off = new Set<string>();

  constructor(operator: Operator) {
    this.operator = operator;
    const now = operator.clock.now();
    for (const [index, level] of jackpotLevels.entries()) {
      this.winners[configIds[level]] = [0, 1, 2, 3, 4].map((back) => ({
        firstname: names[(index * 3 + back) % names.length],
        winningDate: now - (back + 1) * (9 - index * 3) * day,
        nextValue: toAmount(Math.round(this.casino[level].amount * (0.6 + back * 0.11))),
        jackpotConfigId: configIds[level],
      }));
    }
  }

  state(): JackpotState {
    const amounts = this.egt;
    return {
      ...(!this.off.has('CASINO') && {
        casino: {
          GOLD: toAmount(this.casino.GOLD.amount),
          SILVER: toAmount(this.casino.SILVER.amount),
          BRONZE: toAmount(this.casino.BRONZE.amount),
        },
      }),
      ...(!this.off.has('EGT') && {
        egt: {
          amounts: {
            currentLevelI: amounts.I.amount,
            currentLevelII: amounts.II.amount,
            currentLevelIII: amounts.III.amount,
            currentLevelIV: amounts.IV.amount,
            currency: 'RSD',
          },
          winners: {
            I: this.egtWinners('I', 1),
            II: this.egtWinners('II', 3),
            III: this.egtWinners('III', 8),
            IV: this.egtWinners('IV', 21),
          },
        },
      }),
      ...(!this.off.has('FAZI') && {
        fazi: Object.entries(this.fazi).map(([JackpotType, { amount }]) => ({
          JackpotType,
          JackpotValue: toAmount(amount),
        })),
      }),
    };
  }

  allWinners(): Record<string, JackpotWinner[]> {
    return this.winners;
  }

  grow(seconds: number): void {
    const levels = [this.casino, this.egt, this.fazi].flatMap((system) => Object.values(system));
    for (const level of levels) level.amount += Math.round(level.growth * seconds);
  }

  /** A part of each stake in the casino. */
  feed(stake: number): void {
    this.casino.GOLD.amount += Math.round(stake * share);
  }

  switch(system: string, isOn: boolean): void {
    if (isOn) this.off.delete(system);
    else this.off.add(system);
    this.tell();
  }

  set(system: 'casino' | 'egt' | 'fazi', level: string, amount: number): void {
    const levels: Record<string, Level> = this[system];
    levels[level].amount = toHundredths(amount);
    this.tell();
  }

  /** Without a player, somebody wins whom nobody knows. */
  win(key: JackpotLevel, player?: string): void {
    const { accounts, clock, sockets } = this.operator;
    const level = this.casino[key];
    const { amount } = level;
    level.amount = level.base;
    if (player) {
      const details = { provider: 'JACKPOT', applicationName: `Sorvan jackpot ${key}` };
      accounts.ledger.settle((book) =>
        book({ player, account: 'cash', amount, type: 'WIN', details }),
      );
    }
    this.winners[configIds[key]].unshift({
      firstname: player
        ? accounts.players.get(player).details.firstname
        : names[clock.now() % names.length],
      winningDate: clock.now(),
      nextValue: toAmount(amount),
      jackpotConfigId: configIds[key],
    });
    const news = { kind: 'jackpot-win', type: 'CASINO', key, data: { amount: toAmount(amount) } };
    const isWinner = (token: string) =>
      player !== undefined && accounts.sessions.playerOf(token) === player;
    sockets.send({ ...news, winningYou: true }, ({ token }) => isWinner(token));
    sockets.send({ ...news, winningYou: false }, ({ token }) => !isWinner(token));
    this.tell();
  }

  tell(): void {
    this.operator.sockets.send({ kind: 'jackpots', state: this.state() }, ({ topics }) =>
      topics.has('jackpots'),
    );
  }

  private egtWinners(level: EgtLevel, days: number): EgtLevelWinners {
    const now = this.operator.clock.now();
    const { base } = this.egt[level];
    return {
      lastWinDate: now - days * day,
      lastWin: money(toAmount(base * 3)).replace(/ \D+$/, ''),
      largestWinDate: now - days * 9 * day,
      largestWinner: money(toAmount(base * 7)).replace(/ \D+$/, ''),
      currency: 'RSD',
    };
  }
}

export function jackpotsDomain(operator: Operator): void {
  const { accounts, api, jackpots, sockets } = operator;
  let lastWinMs = 0;

  operator.every(tellMs, () => {
    jackpots.grow(tellMs / 1000);
    if (sockets.isFollowed('jackpots')) jackpots.tell();
    lastWinMs += tellMs;
    if (lastWinMs < winMs) return;
    lastWinMs = 0;
    jackpots.win(Math.random() < 0.8 ? 'BRONZE' : 'SILVER');
  });
  sockets.onFollow('jackpots', (tell) => tell({ kind: 'jackpots', state: jackpots.state() }));
  api.get('/ovix/jackpot-levels.json', () =>
    jackpotLevels.map((level) => [level, configIds[level]]),
  );
  api.get('/ovix/jackpot-winners.json', () => jackpots.allWinners());

  api.control('jackpot', 'set', (body) =>
    jackpots.set('casino', text(body, 'level'), number(body, 'amount')),
  );
  api.control('jackpot', 'set-egt', (body) =>
    jackpots.set('egt', text(body, 'level'), number(body, 'amount')),
  );
  api.control('jackpot', 'set-fazi', (body) =>
    jackpots.set('fazi', text(body, 'type'), number(body, 'amount')),
  );
  api.control('jackpot', 'win', (body) => {
    const winner = optional(text, body, 'player');
    const player = winner && accounts.players.named(winner).uuid;
    jackpots.win(text(body, 'level') as JackpotLevel, player);
  });
  api.control('jackpot', 'switch', (body) =>
    jackpots.switch(text(body, 'system'), flag(body, 'on')),
  );
}
