/*
 * Keeps the limits that players set on deposits, bets and losses per day, week or month, and tells
 * whether a further amount would break one. The limits lie in the player's record, in whole units,
 * while the ledger counts in hundredths. Reading fills the gaps in the record and applies raises
 * that have come due; setting starts from that reading and stores all of it. An amount of 0 means
 * that there is no limit.
 */
import type { LimitRequest } from '../../app/platform/account/account-requests.ts';
import {
  limitPeriods,
  limitTypes,
  type LimitPeriod,
  type LimitRecord,
  type LimitSavedReply,
  type LimitsReply,
  type LimitType,
} from '../../app/platform/account/limit-records.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import type { Clock } from '../server/clock.ts';
import { text } from '../server/fields.ts';
import { inLanguage, moment, money, type Localised } from '../server/localised.ts';
import { toHundredths } from './balances.ts';
import type { Ledger } from './ledger.ts';
import type { Player, Players } from './players.ts';

/**
 * In whole units, as the player types them, not in hundredths.
 */
const highestLimit = 100_000_000;

/** The limits that players have set for themselves. */
export class OwnLimits {
  private readonly players: Players;
  private readonly ledger: Ledger;
  private readonly clock: Clock;

  constructor(players: Players, ledger: Ledger, clock: Clock) {
    this.players = players;
    this.ledger = ledger;
    this.clock = clock;
  }

  /** All limits of the player, also those that he has never set. */
  of({ limits = [] }: Player): LimitRecord[] {
    // A raise that has come due counts from here on without having been stored: 1000 with a next
    // of 5000 reads as 5000 with no next once its time is reached. Each entry is a new object, so
    // changing its amount leaves the stored record alone.
    return limitTypes.flatMap((type) =>
      limitPeriods.map((period) => {
        const set = limits.find((limit) => limit.type === type && limit.period === period);
        const { amount = 0, next = null } = set ?? {};
        return next && next.from <= this.clock.now()
          ? { type, period, amount: next.amount, next: null }
          : { type, period, amount, next };
      }),
    );
  }

  /** A lower limit applies at once. A higher one waits, so that nobody raises it in the heat of a game. */
  set(uuid: string, type: LimitType, period: LimitPeriod, amount: number): LimitRecord {
    const limits = this.of(this.players.get(uuid));
    const changed = limits.find((limit) => limit.type === type && limit.period === period)!;
    // A first limit applies at once, however high, since 0 stands for none. Repeating or lowering
    // the current amount also cancels a raise that is waiting.
    if (changed.amount === 0 || amount <= changed.amount) {
      Object.assign(changed, { amount, next: null });
    } else if (changed.next?.amount !== amount) {
      // Asking again for the raise that is already waiting does not get here, so its date stays.
      // Another higher amount starts the wait anew.
      const now = new Date(this.clock.now());
      // Midnight, local time, eight calendar days on, which leaves seven full days between: a
      // raise asked for on the 3rd at 15:00 applies from the 11th at 0:00. Date carries surplus
      // days into the next month.
      const from = new Date(now.getFullYear(), now.getMonth(), now.getDate() + 8).getTime();
      changed.next = { amount, from };
    }
    // Stores the whole set, which also makes permanent any other raise that had come due.
    this.players.change(uuid, (player) => (player.limits = limits));
    return changed;
  }

  /** The text for a player whom one of his limits keeps from moving this amount (in hundredths). */
  findReached(player: Player, type: LimitType, amount: number): Localised | undefined {
    // A free spin has no stake, so it may be played even when a limit is used up.
    if (amount === 0) return undefined;
    const now = new Date(this.clock.now());
    const reached = this.of(player).find((limit) => {
      if (limit.type !== type || limit.amount === 0) return false;
      const since = startOf[limit.period](now).getTime();
      // Using up a limit exactly is allowed. With a limit of 1000, 95,000 hundredths moved and
      // 5,000 more pass, but 5,001 do not.
      return this.moved(player.uuid, type, since) + amount > toHundredths(limit.amount);
    });
    return reached && limitReached(reached);
  }

  private moved(player: string, type: LimitType, since: number): number {
    // Stakes lower the balance, so their sums are negated to compare with a limit. For losses,
    // wins count against stakes: 500 staked and 200 won make 300. A player who is ahead gets a
    // negative number, and so more room.
    if (type === 'deposite') return this.ledger.moved(player, ['IN'], since);
    // Stakes and wins of casino games have the same type. A bonus is not the player's own money.
    if (type === 'losses') return -this.ledger.moved(player, ['BET', 'WIN', 'WT'], since, 'cash');
    // A plain sum over WT would set wins against stakes, so its part comes from a separate query.
    return -this.ledger.moved(player, ['BET'], since) - this.ledger.paid(player, 'WT', since);
  }
}

export function ownLimitsDomain({ api, accounts: { limits, players } }: Operator): void {
  const reply = (player: Player): LimitsReply => ({ limits: limits.of(player), ccy: 'RSD' });

  /** The limits that the player has set for himself. */
  api.get('/ovix/account/limits', (call) => reply(players.caller(call)));
  /** Sets a limit. A higher one applies only later. */
  api.post<LimitRequest>('/ovix/account/limits', (call): LimitSavedReply => {
    const { uuid } = players.caller(call);
    const type = limitTypes.find((known) => known === text(call.body, 'type'));
    const period = limitPeriods.find((known) => known === text(call.body, 'period'));
    if (!type || !period) throw new Refusal(400, 'There is no such limit');
    const digits = text(call.body, 'amount');
    // Rules out signs, fractions, exponents and empty text before the conversion to a number.
    if (!/^\d+$/.test(digits)) throw new Refusal(400, 'A limit has whole units');
    const amount = Number(digits);
    // Zero must not pass: set would take it for a lower limit and lift the old one at once.
    const isPossible = amount > 0 && amount <= highestLimit;
    const message = isPossible ? limitSet(limits.set(uuid, type, period, amount)) : notPossible;
    // The player is read again, so that the reply shows the limits as they are after the change.
    // An amount out of range gets a normal reply too, with the limits as they were.
    return { ...reply(players.get(uuid)), message: inLanguage(message, call.language) };
  });
}

const startOf: Record<LimitPeriod, (now: Date) => Date> = {
  daily: (now) => new Date(now.getFullYear(), now.getMonth(), now.getDate()),
  weekly: (now) => {
    // getDay counts from Sunday as 0, so Monday gives 0, Wednesday 2 and Sunday 6. A day below 1
    // falls into the month before.
    const daysSinceMonday = (now.getDay() + 6) % 7;
    return new Date(now.getFullYear(), now.getMonth(), now.getDate() - daysSinceMonday);
  },
  month: (now) => new Date(now.getFullYear(), now.getMonth()),
};

const periodNames = {
  daily: { sr: 'dnevni', en: 'daily' },
  weekly: { sr: 'nedeljni', en: 'weekly' },
  month: { sr: 'mesečni', en: 'monthly' },
};
const typeNames = {
  deposite: { sr: 'limit za uplate', en: 'deposit limit' },
  betting: { sr: 'limit za klađenje', en: 'betting limit' },
  losses: { sr: 'limit za gubitke', en: 'loss limit' },
};

const nameOf = ({ type, period }: LimitRecord, language: 'sr' | 'en'): string =>
  `${periodNames[period][language]} ${typeNames[type][language]}`;

const limitReached = (limit: LimitRecord): Localised => ({
  sr: `Ova uplata prelazi Vaš ${nameOf(limit, 'sr')} od ${money(limit.amount)}.`,
  en: `This ${limit.type === 'deposite' ? 'deposit' : 'stake'} exceeds your ${nameOf(limit, 'en')} of ${money(limit.amount)}.`,
});

function limitSet(limit: LimitRecord): Localised {
  const { amount, next } = limit;
  // Without a waiting raise, the requested amount is already in force.
  if (!next) {
    return {
      sr: `Vaš ${nameOf(limit, 'sr')} je sada ${money(amount)}.`,
      en: `Your ${nameOf(limit, 'en')} is now ${money(amount)}.`,
    };
  }
  const { sr, en } = moment(next.from);
  return {
    sr: `Vaš ${nameOf(limit, 'sr')} ostaje ${money(amount)}. Biće ${money(next.amount)} od ${sr}.`,
    en: `Your ${nameOf(limit, 'en')} stays at ${money(amount)}. It will be ${money(next.amount)} from ${en}.`,
  };
}

const notPossible: Localised = {
  sr: `Limit može biti najviše ${money(highestLimit)}. Ništa nije promenjeno.`,
  en: `A limit can be at most ${money(highestLimit)}. Nothing was changed.`,
};
