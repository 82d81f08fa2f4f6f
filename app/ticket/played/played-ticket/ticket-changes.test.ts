import type { PlayedTicket, PlayedTicketMatch } from '../../../platform/ticket/played-ticket';
import { playedMatch, playedTicket, playedTip } from '../ticket.fixture';
import { compareTickets } from './ticket-changes';

function ticketOf(matches: PlayedTicketMatch[], fields: Partial<PlayedTicket> = {}): PlayedTicket {
  const system = { id: 'fix', caption: '', hits: [matches.length], ticketStatusMatch: matches };
  return playedTicket({ ticketStatusSystem: [system], ...fields });
}

const total = playedTip({ code: '10', special: '2.5', odd: 1.9 });
const matchWith = (...tips: ReturnType<typeof playedTip>[]) =>
  playedMatch({ ticketStatusTipType: tips });
const other = playedMatch({ code: 2000 });
const submitted = ticketOf([matchWith(total), other]);

describe('a ticket that the operator has changed', () => {
  it.each([
    { name: 'nothing', changed: submitted, notes: [] },
    {
      name: 'an odd',
      changed: ticketOf([matchWith({ ...total, odd: 1.85 }), other]),
      notes: ['odd_change'],
    },
    {
      name: 'a line',
      changed: ticketOf([matchWith({ ...total, special: '3.5' }), other]),
      notes: ['special_change'],
    },
    {
      name: 'the line of a live pick, whose text tells it',
      changed: ticketOf([matchWith({ ...total, special: '3.5', live: true }), other]),
      notes: [],
    },
    {
      name: 'the stake',
      changed: { ...submitted, payIn: 50 },
      notes: ['payin_change'],
    },
    {
      name: 'a match less',
      changed: ticketOf([matchWith(total), { ...other, deleted: true }]),
      notes: ['match_size_change'],
    },
    {
      name: 'a pick that was not there before',
      changed: ticketOf([matchWith(total, playedTip({ code: '99', odd: 5 })), other]),
      notes: [],
    },
  ])('says what is new: $name', ({ changed, notes }) => {
    const keys = notes.map((note) => `ticket.authTicket.${note}`);
    expect(compareTickets(submitted, changed).notes).toEqual(keys);
  });
});
