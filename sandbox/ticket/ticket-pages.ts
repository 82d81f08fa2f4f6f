import type { PlayedTicket } from '../../app/platform/ticket/played-ticket.ts';
import type { Content } from '../server/api.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';
import { money } from './refusals.ts';

const stateNames = ['Open', 'Lost', 'Won', 'Cashed out', 'Cancelled', 'Refused'];

/** Stands in for the operator's public page about a ticket, which share links and QR codes lead to. */
export function publicTicketPage(ticket: PlayedTicket): Content {
  const picks = ticket.ticketStatusSystem.flatMap(({ ticketStatusMatch }) =>
    ticketStatusMatch.map(({ home, away, ticketStatusTipType }) => {
      const tips = ticketStatusTipType.map(
        ({ groupName, caption, odd }) => `${groupName}: ${caption} ${odd.toFixed(2)}`,
      );
      return `<article><h2>${escape(`${home} - ${away}`)}</h2><p>${escape(tips.join(', '))}</p></article>`;
    }),
  );
  const amounts = `${stateNames[ticket.pTicketStatusSort]}, ${money(ticket.payIn)} → ${money(ticket.possibleWin)}`;
  return standInPage(ticket.code, `<p>${escape(amounts)}</p>${picks.join('')}`);
}

export const prizeContestPage = (): Content =>
  standInPage('Prize contest', '<p>Here a partner registers players for a prize contest.</p>');
