import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import {
  formatCurrency,
  formatNumber,
  formatOdd,
} from '../../../platform/base/figures/number-format';
import { HIGHEST_SHOWN_ODD } from '../../../platform/ticket/bet-slip';
import {
  isOpenTicket,
  winsBonusMoney,
  type PlayedTicket,
} from '../../../platform/ticket/played-ticket';

/** One line among the amounts of a ticket. */
export interface TicketSum {
  /** Key of the text. Only the bonus has a fixed name, the same in every language. */
  label: string;
  /** Text in brackets after the label. */
  unit?: string | null;
  value: string;
  isStake?: true;
  /** This value is the upper end of a range. */
  isHighest?: boolean;
  isWin?: true;
  /** Even the best result may pay less than this value. */
  isLimit?: boolean;
  /** The win is paid as bonus money, not to the player's cash account. */
  isBonusMoney?: boolean;
  isPayinBonus?: true;
}

/** `pTicketStatusSort` of won, cashed-out and cancelled tickets, which always show what they have paid. */
const paid = [2, 3, 4];

/** Stakes, odds, bonus, tax and win. */
export function ticketSums(ticket: PlayedTicket): TicketSum[] {
  return [...stakeSums(ticket), ...extraSums(ticket), ...winSums(ticket)];
}

function stakeSums(ticket: PlayedTicket): TicketSum[] {
  const { minTotalOdd, maxTotalOdd, numOfCombinations, payIn, betBuilder } = ticket;
  const isSystem = numOfCombinations > 1;
  return given(
    minTotalOdd !== maxTotalOdd && { label: 'profile_min_odd', value: totalOdd(minTotalOdd) },
    isSystem && {
      label: 'profile_t_history.no_of_bets',
      value: String(numOfCombinations),
    },
    isSystem && {
      label: 'profile_t_history.stake_per_bet',
      value: formatCurrency(payIn / numOfCombinations),
      isStake: true,
    },
    {
      label: 'ticket.history-total-steak',
      unit: GlobalConfig.ccyForDisplay,
      value: formatNumber(payIn),
      isStake: true,
    },
    ticket.freeBet && {
      label: 'ticket.paid_with_bonus',
      value: formatCurrency(payIn),
      isStake: true,
    },
    ticket.paidWithGift && {
      label: 'ticket.paid_with_gift',
      value: formatCurrency(payIn),
      isStake: true,
    },
    {
      label: betBuilder ? 'profile_t_history.betBuilder_odd' : 'ticket.history-total-odd',
      value: totalOdd(maxTotalOdd),
      isHighest: minTotalOdd !== maxTotalOdd,
    },
  );
}

function extraSums(ticket: PlayedTicket): TicketSum[] {
  const { maxTotalBonus, maxTotalWin, maxTotalWinTax, payinBonus } = ticket;
  const { contestCode, winExtraType, hitOdd } = ticket;
  const percent = Math.round((maxTotalBonus / (maxTotalWin - maxTotalBonus)) * 100);
  return given(
    maxTotalBonus > 0 && {
      label: 'Bonus',
      unit: `${percent}%`,
      value: formatNumber(maxTotalBonus),
    },
    maxTotalWinTax > 0 && {
      label: 'profile_t_history.tax',
      unit: GlobalConfig.ccyForDisplay,
      value: `−${formatNumber(maxTotalWinTax)}`,
    },
    contestCode && { label: 'title.competition_contest', value: contestCode },
    contestCode && winExtraType && { label: 'profile_t_history.winExtraType', value: winExtraType },
    winExtraType === 'PB' &&
      hitOdd > 0 && { label: 'profile_t_history.hitOdd', value: formatOdd(hitOdd) },
    payinBonus > 0 && {
      label: 'profile_t_history.payin_bonus',
      value: formatCurrency(payinBonus),
      isPayinBonus: true,
    },
  );
}

function winSums(ticket: PlayedTicket): TicketSum[] {
  const { pTicketStatusSort, win, minTotalWin, maxTotalWin, possibleWin } = ticket;
  const { minPossibleWin = minTotalWin, mayPayLess } = ticket;
  const unit = GlobalConfig.ccyForDisplay;
  const winRow = { unit, isWin: true, isBonusMoney: winsBonusMoney(ticket) } as const;
  if (!isOpenTicket(ticket)) {
    const isShown = paid.includes(pTicketStatusSort) || win > 0;
    return given(
      isShown && { ...winRow, label: 'profile_t_history.win', value: formatNumber(win) },
    );
  }
  return given(
    maxTotalWin !== minTotalWin && {
      label: 'ticket.min_win',
      unit,
      value: formatNumber(minPossibleWin),
    },
    {
      ...winRow,
      label: 'ticket.history-possible-win',
      value: formatNumber(possibleWin),
      isLimit: mayPayLess,
    },
  );
}

function totalOdd(odd: number): string {
  return odd > HIGHEST_SHOWN_ODD ? `\u00a0> ${formatNumber(HIGHEST_SHOWN_ODD)}` : formatOdd(odd);
}

function given(...sums: (TicketSum | false | '' | null | undefined)[]): TicketSum[] {
  return sums.filter((sum) => Boolean(sum)) as TicketSum[];
}
