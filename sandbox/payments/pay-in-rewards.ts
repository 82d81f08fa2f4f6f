import type { DatabaseSync } from 'node:sqlite';
import type { Accounts } from '../account/account-domain.ts';
import { toAmount } from '../account/balances.ts';
import type { Book, Movement } from '../account/ledger.ts';
import type { Clock } from '../server/clock.ts';
import { money } from '../server/localised.ts';

// In hundredths.
const leastPayIn = 500_00;
const mostDoubled = 5000_00;
const forInvitation = 300_00;

const welcomeTurnovers = 5;
const welcomeOdds = 1.5;
const friendsAMonth = 10;

const invitationSum = money(toAmount(forInvitation));
const title = { sr: 'Okupi ekipu', en: 'Gather the team' };

/** What a player has earned because somebody whom he had invited has paid in. */
interface Earned {
  player: string;
  invited: string;
  time: number;
}

/** What the promotions give for a player's first pay-in. */
export class PayInRewards {
  private readonly database: DatabaseSync;
  private readonly accounts: Accounts;
  private readonly clock: Clock;

  constructor(database: DatabaseSync, accounts: Accounts, clock: Clock) {
    this.database = database;
    this.accounts = accounts;
    this.clock = clock;
    database.exec(`CREATE TABLE IF NOT EXISTS waiting_rewards (
      invited TEXT PRIMARY KEY, player TEXT NOT NULL, time INTEGER NOT NULL) STRICT`);
  }

  /**
   * Books the rewards for a pay-in. Nothing happens for a later one. Call it before the pay-in is booked, in the
   * same `settle`.
   */
  reward({ player, amount }: Pick<Movement, 'player' | 'amount'>, book: Book): void {
    if (amount < leastPayIn) return;
    const payIns = this.accounts.ledger.payInsOf(player);
    if (payIns.some((earlier) => earlier.amount >= leastPayIn)) return;
    this.doublePayIn(player, Math.min(amount, mostDoubled), book);
    this.rewardInvitation(player, book);
  }

  /** Pays what players have earned during a break from play that is over now. */
  payWaiting(): void {
    const { breaks, ledger, players } = this.accounts;
    for (const earned of this.waiting()) {
      if (breaks.textFor(players.get(earned.player))) continue;
      ledger.settle((book) => {
        this.database.prepare('DELETE FROM waiting_rewards WHERE invited = ?').run(earned.invited);
        this.payFriend(earned, book);
      });
    }
  }

  private doublePayIn(player: string, amount: number, book: Book): void {
    const turnover = toAmount(amount) * welcomeTurnovers;
    book({ player, account: 'freebet', amount, type: 'BON' });
    this.accounts.bonuses.add(player, {
      bonusAmount: toAmount(amount),
      requiredTurnover: turnover,
      diff: turnover,
      expiryDate: null,
      minNumOfMatches: 1,
      minOddsPerTip: welcomeOdds,
      turnoversCasinoPercent: null,
      turnoversFreebetAccount: false,
      turnoversOnlineAccount: true,
    });
    const [bonus, stakes] = [money(toAmount(amount)), money(turnover)];
    this.accounts.notify(player, {
      notificationType: 'MARKETING',
      title: { sr: 'Bonus dobrodošlice', en: 'Welcome bonus' },
      body: {
        sr: `Na bonus račun je uplaćeno ${bonus}. Otključava se kada odigrate ukupno ${stakes}.`,
        en: `${bonus} is on your bonus account. It unlocks when you have staked a total of ${stakes}.`,
      },
    });
  }

  /** The player and the friend who has invited him get the same. */
  private rewardInvitation(player: string, book: Book): void {
    const { breaks, players } = this.accounts;
    const code = players.get(player).registration?.referralUserCode;
    const friend = code ? players.withCode(code) : null;
    if (!friend) return;
    book({ player, account: 'freebet', amount: forInvitation, type: 'BON' });
    this.accounts.notify(player, {
      title,
      body: {
        sr: `Došli ste na preporuku prijatelja: na bonus račun je uplaćeno ${invitationSum}.`,
        en: `A friend has invited you: ${invitationSum} is on your bonus account.`,
      },
    });

    const time = this.clock.now();
    if (this.countThisMonth(friend.uuid, time) >= friendsAMonth) return;
    const earned = { player: friend.uuid, invited: player, time };
    // Nothing may draw somebody back who takes a break.
    if (breaks.textFor(friend)) this.keep(earned);
    else this.payFriend(earned, book);
  }

  /** The friends for whom the player has earned a reward in the month of this time. */
  private countThisMonth(player: string, now: number): number {
    const today = new Date(now);
    const month = new Date(today.getFullYear(), today.getMonth()).getTime();
    const paid = this.accounts.ledger
      .movementsOf(player)
      .filter(({ details }) => details?.['invited'])
      // One that has waited for the end of a break counts for the month in which it was earned.
      .map(({ details, time }) => Number(details?.['earned'] ?? time));
    const waiting = this.waiting().filter((earned) => earned.player === player);
    return [...paid, ...waiting.map(({ time }) => time)].filter((time) => time >= month).length;
  }

  private payFriend({ player, invited, time }: Earned, book: Book): void {
    const details = { invited, earned: time };
    book({ player, account: 'freebet', amount: forInvitation, type: 'BON', details });
    this.accounts.notify(player, {
      title,
      body: {
        sr: `Prijatelj kog ste pozvali je uplatio novac: na Vaš bonus račun je uplaćeno ${invitationSum}.`,
        en: `A friend whom you have invited has paid in: ${invitationSum} is on your bonus account.`,
      },
    });
  }

  private keep({ player, invited, time }: Earned): void {
    this.database
      .prepare('INSERT INTO waiting_rewards (invited, player, time) VALUES (?, ?, ?)')
      .run(invited, player, time);
  }

  private waiting(): Earned[] {
    return this.database
      .prepare('SELECT player, invited, time FROM waiting_rewards ORDER BY time')
      .all() as unknown as Earned[];
  }
}
