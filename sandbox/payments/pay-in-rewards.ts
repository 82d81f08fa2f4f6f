import type { Accounts } from '../account/account-domain.ts';
import { toAmount } from '../account/balances.ts';
import type { Book, Movement } from '../account/ledger.ts';
import { money } from '../server/localised.ts';

// In hundredths.
const leastPayIn = 500_00;
const mostDoubled = 5000_00;
const forInvitation = 300_00;

const welcomeTurnovers = 5;
const welcomeOdds = 1.5;
const friendsAMonth = 10;

/**
 * Books what the promotions give for a player's first pay-in. Nothing happens for a later one. Call it before the
 * pay-in is booked, in the same `settle`.
 */
export function rewardPayIn(
  accounts: Accounts,
  { player, amount }: Pick<Movement, 'player' | 'amount'>,
  now: number,
  book: Book,
): void {
  if (amount < leastPayIn) return;
  if (accounts.ledger.payInsOf(player).some((earlier) => earlier.amount >= leastPayIn)) return;
  doublePayIn(accounts, player, Math.min(amount, mostDoubled), book);
  rewardInvitation(accounts, player, now, book);
}

function doublePayIn(accounts: Accounts, player: string, amount: number, book: Book): void {
  const turnover = toAmount(amount) * welcomeTurnovers;
  book({ player, account: 'freebet', amount, type: 'BON' });
  accounts.bonuses.add(player, {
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
  accounts.notify(player, {
    title: { sr: 'Bonus dobrodošlice', en: 'Welcome bonus' },
    body: {
      sr: `Na bonus račun je uplaćeno ${bonus}. Otključava se kada odigrate ukupno ${stakes}.`,
      en: `${bonus} is on your bonus account. It unlocks when you have staked a total of ${stakes}.`,
    },
  });
}

/** The player and the friend who has invited him get the same. */
function rewardInvitation(accounts: Accounts, player: string, now: number, book: Book): void {
  const { breaks, ledger, players } = accounts;
  const code = players.get(player).registration?.referralUserCode;
  const friend = code ? players.withCode(code) : null;
  if (!friend) return;
  const movement = { account: 'freebet', amount: forInvitation, type: 'BON' } as const;
  const sum = money(toAmount(forInvitation));
  const title = { sr: 'Okupi ekipu', en: 'Gather the team' };
  book({ ...movement, player });
  accounts.notify(player, {
    title,
    body: {
      sr: `Došli ste na preporuku prijatelja: na bonus račun je uplaćeno ${sum}.`,
      en: `A friend has invited you: ${sum} is on your bonus account.`,
    },
  });

  const today = new Date(now);
  const month = new Date(today.getFullYear(), today.getMonth()).getTime();
  const rewarded = ledger
    .movementsOf(friend.uuid)
    .filter(({ details, time }) => details?.['invited'] && time >= month);
  // Nothing may draw somebody back who takes a break.
  if (rewarded.length >= friendsAMonth || breaks.textFor(friend)) return;
  book({ ...movement, player: friend.uuid, details: { invited: player } });
  accounts.notify(friend.uuid, {
    title,
    body: {
      sr: `Prijatelj kog ste pozvali je uplatio novac: na Vaš bonus račun je uplaćeno ${sum}.`,
      en: `A friend whom you have invited has paid in: ${sum} is on your bonus account.`,
    },
  });
}
