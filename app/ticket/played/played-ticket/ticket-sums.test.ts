import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { playedTicket } from '../ticket.fixture';
import { ticketSums } from './ticket-sums';

const stake = 'ticket.history-total-steak (RSD): 100.00';
const odd = 'ticket.history-total-odd: 1.85';
const possibleWin = 'ticket.history-possible-win (RSD): 185.00';
const possibleBonus = 'ticket.history-possible-win as bonus (RSD): 185.00';

function linesOf(fields: Partial<PlayedTicket>): string[] {
  return ticketSums(playedTicket(fields)).map(
    ({ label, unit, value, isBonusMoney }) =>
      `${label}${isBonusMoney ? ' as bonus' : ''}${unit ? ` (${unit})` : ''}: ${value}`,
  );
}

describe('the sums of a ticket', () => {
  beforeEach(() => (GlobalConfig.ccyForDisplay = 'RSD'));
  afterEach(() => (GlobalConfig.ccyForDisplay = null));

  it.each<{ name: string; fields: Partial<PlayedTicket>; lines: string[] }>([
    { name: 'an open single', fields: {}, lines: [stake, odd, possibleWin] },
    {
      name: 'a system with a range of odds and wins',
      fields: { numOfCombinations: 4, minTotalOdd: 1.2, minTotalWin: 30 },
      lines: [
        'profile_min_odd: 1.20',
        'profile_t_history.no_of_bets: 4',
        'profile_t_history.stake_per_bet: 25.00\u00a0RSD',
        stake,
        odd,
        'ticket.min_win (RSD): 30.00',
        possibleWin,
      ],
    },
    {
      name: 'a lowest win after tax, like the possible one',
      fields: { minTotalWin: 160, minPossibleWin: 148 },
      lines: [stake, odd, 'ticket.min_win (RSD): 148.00', possibleWin],
    },
    {
      name: 'a free bet',
      fields: { freeBet: true },
      lines: [stake, 'ticket.paid_with_bonus: 100.00\u00a0RSD', odd, possibleBonus],
    },
    {
      name: 'a gift',
      fields: { paidWithGift: true },
      lines: [stake, 'ticket.paid_with_gift: 100.00\u00a0RSD', odd, possibleBonus],
    },
    {
      name: 'bonus and tax',
      fields: { maxTotalBonus: 10, maxTotalWin: 210, minTotalWin: 210, maxTotalWinTax: 2.5 },
      lines: [stake, odd, 'Bonus (5%): 10.00', 'profile_t_history.tax (RSD): −2.50', possibleWin],
    },
    {
      name: 'a competition with an extra win',
      fields: { contestCode: 'C1', winExtraType: 'PB', hitOdd: 1.5, payinBonus: 50 },
      lines: [
        stake,
        odd,
        'title.competition_contest: C1',
        'profile_t_history.winExtraType: PB',
        'profile_t_history.hitOdd: 1.50',
        'profile_t_history.payin_bonus: 50.00\u00a0RSD',
        possibleWin,
      ],
    },
    {
      name: 'a won ticket',
      fields: { pTicketStatusSort: 2, win: 185 },
      lines: [stake, odd, 'profile_t_history.win (RSD): 185.00'],
    },
    { name: 'a lost ticket', fields: { pTicketStatusSort: 1 }, lines: [stake, odd] },
    {
      name: 'a refused ticket',
      fields: { status: -1, pTicketStatusSort: 5 },
      lines: [stake, odd],
    },
    {
      name: 'an open ticket in a state of another operator',
      fields: { pTicketStatusSort: 6 },
      lines: [stake, odd, possibleWin],
    },
    {
      name: 'an odd beyond all measure',
      fields: { minTotalOdd: 2_000_000, maxTotalOdd: 2_000_000 },
      lines: [stake, 'ticket.history-total-odd: \u00a0> 1,000,000.00', possibleWin],
    },
  ])('tell of $name', ({ fields, lines }) => {
    expect(linesOf(fields)).toEqual(lines);
  });
});
