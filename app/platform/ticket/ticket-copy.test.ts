import { TestBed } from '@angular/core/testing';
import { providePlatform } from '../platform.fixture';
import { OpenSlip } from './open-slip';
import type { PlayedTicket, PlayedTicketMatch } from './played-ticket';
import { TicketMessagesService } from './ticket-messages.service';
import { TicketService } from './ticket.service';

const soon = Date.now() + 3_600_000;

function playedMatch(code: number, change: Partial<PlayedTicketMatch> = {}): PlayedTicketMatch {
  const tip = {
    code: '10',
    caption: 'Under',
    groupName: 'Goals',
    special: '2.5',
    status: 0 as const,
  };
  return {
    code,
    sport: 'S',
    home: `Home ${code}`,
    away: 'Away',
    leagueName: 'League',
    kickOffTime: soon,
    status: 0,
    matchResults: { status: 'NOT_STARTED' },
    ticketStatusTipType: [{ ...tip, odd: 1.5, live: false }],
    ...change,
  };
}

function withLine(match: PlayedTicketMatch, special: string): PlayedTicketMatch {
  const tips = match.ticketStatusTipType.map((tip) => ({ ...tip, special }));
  return { ...match, ticketStatusTipType: tips };
}

/** A ticket with a fixed match and a system of the others. */
function playedTicket(fixed: PlayedTicketMatch, ...others: PlayedTicketMatch[]): PlayedTicket {
  const ticketStatusSystem = [
    { id: 'fix', caption: '1/1', hits: [1], ticketStatusMatch: [fixed] },
    { id: '1', caption: '2/3', hits: [2, 3], ticketStatusMatch: others },
  ];
  return { payIn: 300, ticketStatusSystem } as unknown as PlayedTicket;
}

describe('copying a played ticket', () => {
  beforeEach(() => {
    localStorage.clear();
    TestBed.configureTestingModule({ providers: providePlatform() });
  });

  it('takes over groups, hits, odds and stake', () => {
    const service = TestBed.inject(TicketService);

    service.copyTicketFromITicket(playedTicket(playedMatch(1), playedMatch(2), playedMatch(3)));

    const slip = service.getTicket();
    const groups = slip
      .getSystemsAsArray()
      .map(({ id, getMatchesAsArray }) => [id, ...getMatchesAsArray().map(({ code }) => code)]);
    expect(groups).toEqual([
      ['fix', 1],
      ['1', 2, 3],
    ]);
    expect([1, 2, 3].map((hit) => service.isHitSelected('1', hit))).toEqual([false, true, false]);
    expect(slip).toMatchObject({ payin: 300, maxOdd: 3.38 });
    expect(service.hasTipTypeForMatch(1, 10, '2.5')).toBe(true);
  });

  it.each([
    { ticket: 'a played ticket', banAuthId: undefined, payin: 20, isTold: true },
    { ticket: 'a changed ticket, which the player has accepted', banAuthId: 'refused', payin: 300 },
  ])('without a match that has begun has the stake $payin for $ticket', (given) => {
    const service = TestBed.inject(TicketService);
    const alert = vi.spyOn(TestBed.inject(TicketMessagesService), 'ticketAlert');
    const begun = playedMatch(4, { status: 1 });
    const ticket = playedTicket(playedMatch(1), playedMatch(2), begun);

    service.copyTicketFromITicket({ ...ticket, banAuthId: given.banAuthId });

    expect(
      service
        .getTicket()
        .getMatchesAsArray()
        .map(({ code }) => code),
    ).toEqual([1, 2]);
    expect(service.getTicket().payin).toBe(given.payin);
    expect(alert).toHaveBeenCalledTimes(given.isTold ? 1 : 0);
  });

  it.each([
    { obstacle: 'while the slip is locked', isLocked: true, group: '1', reason: 'ticket.locked' },
    { obstacle: 'for a group that no slip has', group: '20000', reason: 'ticket.not_copied' },
  ])(
    'tells "$reason" $obstacle, and leaves the slip alone',
    ({ isLocked = false, group, reason }) => {
      const alert = vi.spyOn(TestBed.inject(TicketMessagesService), 'ticketAlert');
      TestBed.inject(OpenSlip).lock(isLocked);
      const ticket = playedTicket(playedMatch(1), playedMatch(2));
      ticket.ticketStatusSystem[1].id = group;

      expect(TestBed.inject(TicketService).copyTicketFromITicket(ticket)).toBe(false);

      expect(alert).toHaveBeenCalledExactlyOnceWith(reason, 'warning');
      expect(TestBed.inject(OpenSlip).systems.size).toBe(0);
    },
  );

  it.each([
    { ticket: 'the changed form of a refused ticket', banAuthId: 'refused', paysWithFreeBet: true },
    { ticket: 'a played ticket', banAuthId: undefined, paysWithFreeBet: undefined },
  ])(
    'is paid with the free bet for $ticket: $paysWithFreeBet',
    ({ banAuthId, paysWithFreeBet }) => {
      const slip = TestBed.inject(OpenSlip);
      slip.edit((before) => ({ ...before, paysWithFreeBet: true }));

      const ticket = { ...playedTicket(playedMatch(1)), banAuthId };
      TestBed.inject(TicketService).copyTicketFromITicket(ticket);

      expect(slip.state.paysWithFreeBet).toBe(paysWithFreeBet);
    },
  );

  it.each([
    { onSlip: 'nothing', picked: [], isLoss: false },
    { onSlip: 'a part of the ticket', picked: [playedMatch(2)], isLoss: false },
    { onSlip: 'another match', picked: [playedMatch(2), playedMatch(3)], isLoss: true },
    { onSlip: 'another line', picked: [withLine(playedMatch(2), '3.5')], isLoss: true },
  ])('loses picks when the slip has $onSlip: $isLoss', ({ picked, isLoss }) => {
    const service = TestBed.inject(TicketService);
    const [first, ...others] = picked;
    if (first) service.copyTicketFromITicket(playedTicket(first, ...others));

    const ticket = playedTicket(playedMatch(1), playedMatch(2));
    expect(service.wouldLosePicks(ticket)).toBe(isLoss);
    TestBed.inject(OpenSlip).lock(true);
    expect(service.wouldLosePicks(ticket), 'a locked slip stays as it is').toBe(false);
  });

  it.each([
    { name: 'a coming match', match: {}, possible: true },
    { name: 'a match that has begun', match: { kickOffTime: 0 }, possible: false },
    { name: 'a match that was taken off', match: { deleted: true }, possible: false },
    { name: 'a finished match', match: { status: 2 }, possible: false },
  ])('is possible for $name: $possible', ({ match, possible }) => {
    const service = TestBed.inject(TicketService);
    expect(service.checkTicketForCopy(playedTicket(playedMatch(1, match)))).toBe(possible);
  });
});
