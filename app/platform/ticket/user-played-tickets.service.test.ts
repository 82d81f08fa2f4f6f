/*
 * Tests when a followed ticket is requested again without a message, and that one reload covers
 * both a message and the client's own answer. Time is faked and starts at `now` in each case, so
 * the service's timers run only when a case advances them. Requests are answered by hand, and
 * operator messages are sent through the fixture. The configuration map is static, so it is
 * emptied after each case.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../base/configuration/global-config';
import { OperatorMessages, providePlatform } from '../platform.fixture';
import { UserPlayedTicketsService } from './user-played-tickets.service';

const now = Date.UTC(2030, 4, 3, 20);
const [running, ended] = [1, 2];

beforeEach(() => void vi.useFakeTimers({ now }));
afterEach(() => {
  vi.useRealTimers();
  GlobalConfig.parameterValueMap = {};
});

// The second row begins 1000 ms after the answer but before the tick at 2000 ms, so it passes only
// if the kick-off is compared at the tick. The last row has a running match and a price, yet a
// ticket that is no longer open is not asked for.
it.each([
  { name: 'days before the kick-off', begins: now + 1e8, asks: false },
  { name: 'once a match has begun', begins: now + 1000, asks: true },
  { name: 'during a match', begins: now - 1000, status: running, asks: true },
  { name: 'after the matches', begins: now - 1e7, status: ended, asks: false },
  { name: 'while its price follows the odds', begins: now + 1e8, hasCashOut: true, asks: true },
  { name: 'after it has lost', begins: now - 1000, hasCashOut: true, isLost: true, asks: false },
])('asks again for an open ticket $name: $asks', (example) => {
  const { begins: kickOffTime, status = 0, hasCashOut, isLost, asks } = example;
  const cashOut = { B_PREPAYMENT_TIMEOUT_FOR_SAME_TICKET: { value: 120 } };
  GlobalConfig.parameterValueMap = hasCashOut ? cashOut : {};
  TestBed.configureTestingModule({ providers: providePlatform() });
  const requests = TestBed.inject(HttpTestingController);
  // `match` also takes the requests it finds off the open list, so each call counts only those
  // sent since the call before.
  const asked = () => requests.match(({ url }) => url.endsWith('/ticket/played/T-1'));
  const following = TestBed.inject(UserPlayedTicketsService).followTicket('T-1').subscribe();

  const result = isLost
    ? { status: -1, pTicketStatusSort: 1 }
    : { status: 0, pTicketStatusSort: 0 };
  const ticketStatusSystem = [{ ticketStatusMatch: [{ kickOffTime, status }] }];
  asked()[0].flush({ ITicket: { ...result, ticketStatusSystem } });
  vi.advanceTimersByTime(2000);
  expect(asked()).toHaveLength(asks ? 1 : 0);

  // A tick that was filtered out has not won the race between timer and reloads, so a message
  // still triggers the request, after its wait of 200 ms.
  if (!asks) {
    TestBed.inject(OperatorMessages).send('tickets');
    vi.advanceTimersByTime(200);
    expect(asked(), 'after a message').toHaveLength(1);
  }
  following.unsubscribe();
});

it.each([
  { name: 'of another device', own: false },
  { name: 'that this one has placed, for message and answer together', own: true },
])('reloads the lists once for a ticket $name', ({ own }) => {
  TestBed.configureTestingModule({ providers: providePlatform() });
  const service = TestBed.inject(UserPlayedTicketsService);
  const reloaded = vi.fn();
  const listening = service.getReloadPlayedTicketsObservable().subscribe(reloaded);

  // The own reload at 50 ms cancels the wait that the message began, which would have ended at 200
  // ms. Without an own reload, that wait runs out and emits. The remaining 1000 ms would reveal a
  // second emission.
  TestBed.inject(OperatorMessages).send('tickets');
  vi.advanceTimersByTime(50);
  if (own) service.reloadPlayedTickets();
  vi.advanceTimersByTime(1000);

  expect(reloaded).toHaveBeenCalledOnce();
  listening.unsubscribe();
});
