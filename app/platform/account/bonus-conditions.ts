import type { Account, FreeBetBonus } from './balance-records.ts';

/** What decides whether the stake of a ticket counts towards a bonus. */
export interface StakedTicket {
  account: Account;
  matches: number;
  lowestOdd: number;
}

/** The account whose stakes count towards the bonus; null when those of both do. */
export function countingAccount(bonus: FreeBetBonus): Account | null {
  const { turnoversFreebetAccount, turnoversOnlineAccount } = bonus;
  if (Boolean(turnoversFreebetAccount) === Boolean(turnoversOnlineAccount)) return null;
  return turnoversFreebetAccount ? 'freebet' : 'cash';
}

/** Matches and odds are only asked of tickets that have to be paid in cash. */
export function countsForBonus(bonus: FreeBetBonus, ticket: StakedTicket): boolean {
  const account = countingAccount(bonus);
  if (account !== 'cash') return account === null || account === ticket.account;
  return (
    ticket.account === 'cash' &&
    ticket.matches >= Number(bonus.minNumOfMatches) &&
    ticket.lowestOdd >= Number(bonus.minOddsPerTip)
  );
}
