import { HttpTestingController } from '@angular/common/http/testing';
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { LoginService } from '../../../platform/account/login.service';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { providePlatform } from '../../../platform/platform.fixture';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { UserPlayedTicketsService } from '../../../platform/ticket/user-played-tickets.service';
import { playedTicket } from '../ticket.fixture';
import { LoadTickets, UserPlayedTicketsComponent } from './user-played-tickets.component';

const { timeZone } = Intl.DateTimeFormat().resolvedOptions();

const ticketsNamed = (...codes: string[]): PlayedTicket[] =>
  codes.map((code) => playedTicket({ uuid: code, code }));

const logIn = (token: string) =>
  TestBed.inject(AuthStateService).start({ token, utkn: token, remembered: true });

const reload = () => TestBed.inject(UserPlayedTicketsService).reloadPlayedTickets();

async function showList(showTimeFilter: boolean) {
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      { provide: LoginService, useValue: { logout: () => undefined } },
      { provide: NavController, useValue: {} },
    ],
  });
  logIn('first');
  const loadTickets = signal<LoadTickets | null>(null);
  const fixture = TestBed.createComponent(UserPlayedTicketsComponent, {
    bindings: [
      inputBinding('showTimeFilter', () => showTimeFilter),
      inputBinding('loadTickets', loadTickets),
    ],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const http = TestBed.inject(HttpTestingController);
  return {
    element,
    loadTickets,
    http,
    settled: () => fixture.whenStable(),
    /** The only open request; older ones were cancelled. */
    request: () => http.match((request) => request.url.endsWith('/ticket/played')).at(-1)!,
    codes: () => [...element.querySelectorAll('.code')].map(({ textContent }) => textContent),
    press: (label: string) =>
      [...element.querySelectorAll('button')]
        .find((button) => (button.ariaLabel ?? button.textContent).includes(label))!
        .click(),
  };
}

const page = (tickets: PlayedTicket[], hasNext = false) => ({
  tickets,
  hasNext,
  hasPrevious: false,
  startIdNext: 'N',
  startIdPrevious: null,
});

describe('the list of played tickets', () => {
  afterEach(() => {
    delete GlobalConfig.icParams['useTicketHistory'];
    TestBed.inject(AuthStateService).end();
  });

  it('loads the newest ten by itself when the player cannot choose a period', async () => {
    const { request, codes, settled } = await showList(false);
    const many = Array.from({ length: 12 }, (_, place) => `T${place}`);

    const first = request();
    first.flush(page(ticketsNamed(...many)));
    await settled();

    expect(first.request.params.toString()).toBe(`page=1&timeZone=${timeZone}`);
    expect(codes()).toEqual(many.slice(0, 10));
  });

  it.each([
    { ticket: { ticketSubtype: 'SYSTEM', numOfMatches: 1 }, kind: 'ticket.system' },
    { ticket: { numOfMatches: 1 }, kind: 'ticket.single' },
    { ticket: { numOfMatches: 3, minTotalOdd: 2, maxTotalOdd: 9 }, kind: 'ticket.system' },
    { ticket: { numOfMatches: 3, minTotalOdd: 9, maxTotalOdd: 9 }, kind: 'ticket.combo' },
  ] as const)('names $ticket $kind', async ({ ticket, kind }) => {
    const { element, request, settled } = await showList(false);

    request().flush(page([playedTicket({ ticketSubtype: undefined, ...ticket })]));
    await settled();

    expect(element.textContent).toContain(kind);
  });

  it.each([
    { mode: 'false', queries: ['today=today&page=1', 'today=today&page=2'] },
    {
      mode: 'true',
      queries: [
        'day=today&ticketHistoryView=ALL',
        'day=today&ticketHistoryView=ALL&startId=N&previousNext=true',
      ],
    },
  ])('turns its pages, with a cursor: $mode', async ({ mode, queries }) => {
    GlobalConfig.icParams['useTicketHistory'] = mode;
    const { request, loadTickets, press, settled } = await showList(true);
    loadTickets.set({ load: true });
    await settled();
    const first = request();
    first.flush(page(ticketsNamed('T1'), true));
    await settled();
    press('played_ticket.older');

    const asked = [first, request()].map(({ request: { params } }) => params.toString());
    expect(asked).toEqual(queries.map((query) => `${query}&timeZone=${timeZone}`));
  });

  it('shows the tickets of the new day from midnight on', async () => {
    vi.useFakeTimers({ now: new Date(2026, 9, 14, 23, 59, 50), shouldAdvanceTime: true });
    const { request, loadTickets, element, settled } = await showList(true);
    loadTickets.set({ load: true });
    await settled();
    request().flush(page(ticketsNamed('T1')));
    await settled();
    expect(element.textContent).toContain('T1');

    await vi.advanceTimersByTimeAsync(11_000);
    request().flush(page([]));
    await settled();
    expect(element.textContent).not.toContain('T1');
    vi.useRealTimers();
  });

  it('shows the answer to the newest query only, and keeps its rows when one fails', async () => {
    const { request, codes, press, settled } = await showList(false);
    const overtaken = request();
    reload();
    expect(overtaken.cancelled).toBe(true);
    request().flush(page(ticketsNamed('T1')));
    await settled();

    reload();
    request().flush('', { status: 500, statusText: 'Out of order' });
    await settled();
    expect(codes()).toEqual(['T1']);

    press('global.try_again');
    request().flush(page(ticketsNamed('T2')));
    await settled();
    expect(codes()).toEqual(['T2']);
  });

  it('shows the next player nothing of the one before, even when his own list fails', async () => {
    const { request, codes, settled } = await showList(false);
    request().flush(page(ticketsNamed('T1')));

    logIn('second');
    const his = request();
    his.flush('', { status: 500, statusText: 'Out of order' });
    await settled();

    expect(his.request.headers.get('Authorization')).toBe('Bearer second');
    expect(codes()).toEqual([]);
  });

  it('removes the rows when the session of their player has ended', async () => {
    const { request, codes, settled } = await showList(false);
    request().flush(page(ticketsNamed('T1')));
    reload();
    request().flush('', { status: 401, statusText: 'No session' });
    await settled();

    expect(TestBed.inject(AuthStateService).isAuthenticated()).toBe(false);
    expect(codes()).toEqual([]);
  });
});
