import {
  matchesOf,
  winsBonusMoney,
  type PlayedTicket,
} from '../../app/platform/ticket/played-ticket.ts';
import type { Content } from '../server/api.ts';
import { inLanguage, money, type Localised } from '../server/localised.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';

const stateNames: Localised[] = [
  { sr: 'Aktivan', en: 'Open' },
  { sr: 'Gubitan', en: 'Lost' },
  { sr: 'Dobitan', en: 'Won' },
  { sr: 'Isplaćen', en: 'Cashed out' },
  { sr: 'Storniran', en: 'Cancelled' },
  { sr: 'Odbijen', en: 'Refused' },
];

const toBonusAccount: Localised = { sr: ' na bonus račun', en: ' to the bonus account' };

/** Plays the operator's public page about a ticket. Shared links and QR codes lead to it. */
export function publicTicketPage(ticket: PlayedTicket, language: string): Content {
  const picks = matchesOf(ticket).map(({ home, away, ticketStatusTipType }) => {
    const tips = ticketStatusTipType.map(({ groupName, caption, specialDisplay, live, odd }) => {
      const line = specialDisplay && !live ? ` (${specialDisplay})` : '';
      return `${groupName}: ${caption}${line} • ${odd.toFixed(2)}`;
    });
    return `<article><h2>${escape(`${home} - ${away}`)}</h2><p>${escape(tips.join(', '))}</p></article>`;
  });
  const state = inLanguage(stateNames[ticket.pTicketStatusSort], language);
  const win = ticket.status === 0 ? ticket.possibleWin : ticket.win;
  const upTo = ticket.mayPayLess ? `${inLanguage({ sr: 'do', en: 'up to' }, language)} ` : '';
  const account = win > 0 && winsBonusMoney(ticket) ? inLanguage(toBonusAccount, language) : '';
  const amounts = `${state}, ${money(ticket.payIn)} → ${upTo}${money(win)}${account}`;
  return standInPage(ticket.code, `<p>${escape(amounts)}</p>${picks.join('')}`);
}

export const prizeContestPage = (): Content =>
  standInPage('Prize contest', '<p>Here a partner registers players for a prize contest.</p>');
