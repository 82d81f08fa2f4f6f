/*
 * Sends slips through `TicketService` and answers the requests by hand, to check what the player
 * is told, when the slip is locked and which orders are remembered. `open` builds a fresh client
 * whose listeners write into one `events` list, so the order of announcements can be compared as a
 * whole. Resetting the test module and calling `open` again plays a reload of the page, because
 * `localStorage` survives it while the services do not. Other tabs are played by writing to
 * `localStorage` and dispatching the event that a browser would send. The cash-out tests at the
 * end use the same client without a slip.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { BalanceReadsService } from '../account/balance-reads.service';
import type { PlayerReply } from '../account/player-records';
import { UserInfoService } from '../account/user-info.service';
import { DataLayerDimensionsService } from '../base/outside/data-layer-dimensions.service';
import { providePlatform } from '../platform.fixture';
import { OpenSlip } from './open-slip';
import type { PlacementResult, TicketOrder } from './placement';
import { PrepayoutHelperService } from './prepayout-helper.service';
import { slipOf } from './slip.fixture';
import { SlipOddsService } from './slip-odds.service';
import { toStoredSlip } from './stored-slip';
import { TicketAuthHelperService } from './ticket-auth-helper.service';
import type { TicketAlert } from './ticket-messages.service';
import { TicketMessagesService } from './ticket-messages.service';
import { TicketSubmissionService } from './ticket-submission.service';
import { TicketService } from './ticket.service';
import { UserPlayedTicketsService } from './user-played-tickets.service';

const placed: PlacementResult = { outcome: 'placed', ticketUuid: 'T1', message: 'Placed' };

const sessionOver = { status: 401, statusText: 'Unauthorized' };

/**
 * The player is part of the key, so `pendingOrders` counts what is kept for ana and not what is
 * kept for boris.
 */
const pendingPlace = 'platform.money.ana.ticket.';

const pendingOrders = () => Object.keys(localStorage).filter((key) => key.startsWith(pendingPlace));

function logIn(uuid: string): void {
  TestBed.inject(UserInfoService).accept({ userInfo: { uuid }, homePage: null } as PlayerReply);
}

/**
 * Writes the record directly, as an earlier visit would have left it. `note` holds what has to be
 * remembered besides the id, such as the changed ticket that the player has accepted.
 */
function keepOrder(id: string, note: object = {}): void {
  localStorage.setItem(pendingPlace + id, JSON.stringify({ id, note }));
}

/** Places an order in another tab. */
function orderElsewhere(id: string): void {
  keepOrder(id);
  // A browser sends `storage` events to the other tabs and not to the one that wrote, so writing
  // alone would go unnoticed here.
  dispatchEvent(new StorageEvent('storage', { key: pendingPlace + id }));
}

function endElsewhere(id: string): void {
  // The missing key is the sign that the other tab is done with its order.
  localStorage.removeItem(pendingPlace + id);
  dispatchEvent(new StorageEvent('storage', { key: pendingPlace + id }));
}

/** Creates a client with two matches on the slip. `told` lists what it announces. */
function open({ withSlip = true, player = 'ana', seesAlerts = true } = {}) {
  // Needs fake timers, because the clock is moved further down. A test that calls `open` twice has
  // to reset the module in between, since `TestBed` cannot be configured again once something has
  // been injected.
  TestBed.configureTestingModule({ providers: providePlatform() });
  const http = TestBed.inject(HttpTestingController);
  const service = TestBed.inject(TicketService);
  const slip = TestBed.inject(OpenSlip);
  const alerts: TicketAlert[] = [];
  const events: string[] = [];
  // The suffix records whether the slip was locked at the moment of the event. A check after the
  // whole step could no longer tell, because lock and release happen within one call.
  const note = (text: string) =>
    events.push(service.saveTicketInProgress ? `${text} while saving` : text);

  TestBed.inject(TicketMessagesService)
    .ticketAlertSubscribe()
    .subscribe((alert) => {
      alerts.push(alert);
      note(alert.alertMark);
      // Plays a player who has read the message, after which the order is forgotten. Without this
      // call the order stays in `localStorage`, and the next client asks for its result again.
      if (seesAlerts) alert.seen?.();
    });
  service.loadingSubscribe().subscribe(({ status }) => note(status ? 'loading' : 'loaded'));
  service
    .resultNotificationSubscribe()
    .subscribe(({ currentTicketUuid }) => note(currentTicketUuid));
  TestBed.inject(DataLayerDimensionsService)
    .getDispatchedEvents()
    .subscribe(({ event }) => note(`tell of a ${event}`));
  service.navigateSubscribe().subscribe(({ type }) => note(type));
  TestBed.inject(UserPlayedTicketsService)
    .getReloadPlayedTicketsObservable()
    .subscribe(() => note('reload'));
  TestBed.inject(TicketAuthHelperService)
    .ticketAuthModalSubscribe()
    .subscribe(({ ticketUuid }) => note(`decide ${ticketUuid}`));
  // Comes after the subscriptions above, because the result of a kept order would otherwise be
  // announced to nobody.
  TestBed.inject(TicketSubmissionService).watchOrders();
  // A page needs a moment to load. By then, an order of the last page has reached the operator.
  vi.advanceTimersByTime(1000);
  // Orders are kept per player, so this login is what starts the questions about earlier ones.
  logIn(player);

  // Match 1 has a pick with code 11 and the odd 1.5, and later tests address it by these codes.
  // The stake is 100.
  if (withSlip) slip.change(() => slipOf(100, [1.5], [2]));
  // `match` also removes the requests that it returns from the controller's list. A second call
  // therefore gives what was sent since then, and index 0 can be the order at first and the
  // question about its result afterwards.
  const orders = () => http.match(({ url }) => url.includes('/ticket/orders/'));
  const save = () => service.saveTicket(false, false, false);
  return { service, slip, http, alerts, events, orders, save };
}

describe('a submitted slip', () => {
  beforeEach(() => {
    // An order or slip left by the test before would be taken for one of an earlier visit.
    localStorage.clear();
    vi.useFakeTimers();
  });
  afterEach(() => void vi.useRealTimers());

  it('is placed once, and announced in the order that screens expect', () => {
    const { service, slip, events, orders, save } = open();

    save();
    // The second save and the edits below meet a locked slip and have no effect: there is one
    // request, and the stake stays 100 instead of becoming 999.
    save();
    service.payInChange('999');
    service.removeTip(1, 11);
    service.newTicket();
    expect(service.getTicket()).toMatchObject({ payin: 100, noOfCombinations: 1 });

    const [order, ...others] = orders();
    expect(others).toEqual([]);
    expect(order.request.body).toMatchObject({ slip: { payin: 100 }, acceptOdds: false });
    order.flush(placed);

    // `loaded` still counts as saving, because the loading state is reset just before the lock is
    // released. From `T1` on the slip is free again.
    expect(events).toEqual([
      'loading while saving',
      'loaded while saving',
      'T1',
      'tell of a ticket',
      'reload',
      'success',
    ]);
    expect(slip.isLocked).toBe(false);
  });

  it.each([
    { result: placed, told: 'Placed' },
    { result: { outcome: 'refused', reason: 'other', message: 'No' }, told: 'ticket.log_in' },
  ])('shows $told when its session has ended and it was $result.outcome', (given) => {
    const { alerts, orders, save } = open();
    save();

    orders()[0].flush(null, sessionOver);
    // The 401 does not say what became of the order, so nothing is announced yet and a second
    // request asks for the result. If that is a refusal, its text "No" gives way to the request to
    // log in.
    expect(alerts).toEqual([]);
    orders()[0].flush(given.result);

    expect(alerts.map(({ message }) => message)).toEqual([given.told]);
    expect(pendingOrders()).toEqual([]);
  });

  it('has its result asked for at the next login when that needs a session', () => {
    const { alerts, orders, save } = open();
    save();
    // After a network error the order may or may not have arrived, so its result is asked for at
    // once. The 401 on that question ends the submission without an answer, and the order stays
    // stored for the next login.
    orders()[0].error(new ProgressEvent('error'));
    orders()[0].flush(null, sessionOver);
    expect(alerts.at(-1)?.message).toBe('ticket.result_unknown');
    TestBed.resetTestingModule();

    expect(open().orders()).toHaveLength(1);
  });

  it('does not come back after its player has left, and takes the same picks from nobody else', () => {
    const { slip, orders, save } = open();
    // Both players have the same picks stored under their own names. Once the order turns out to
    // be placed, the copy of ana has to go although she has logged out, while that of boris must
    // stay as it is.
    const waiting = JSON.stringify([toStoredSlip(slip.state)]);
    const places = ['ana', 'boris'].map((player) => `platform.slip-${player}`);
    for (const place of places) localStorage.setItem(place, waiting);
    save();
    TestBed.inject(UserInfoService).forget();

    orders()[0].flush(placed);

    expect(places.map((place) => localStorage.getItem(place))).toEqual([null, waiting]);
  });

  it('is not bought at the next login when the consent came after the session had ended', () => {
    // Plays a consent to the changed ticket T2 that was given but not yet answered. The 401 must
    // remove this record, because the next login would otherwise send the consent again and buy
    // the ticket.
    keepOrder('accepted', { changedTicket: 'T2' });
    const { alerts, http } = open({ withSlip: false });

    http.expectOne(({ url }) => url.endsWith('/reviews/T2')).flush(null, sessionOver);

    expect(alerts.at(-1)?.message).toBe('ticket.log_in');
    expect(pendingOrders()).toEqual([]);
  });

  it('has its result asked for after a reload of the page', () => {
    const before = open();
    before.save();
    const [order] = before.orders();
    TestBed.resetTestingModule();

    const { events, orders, service } = open({ withSlip: false });
    expect(service.saveTicketInProgress).toBe(true);
    const [question] = orders();
    // The question goes to the address of the first order plus `/result`. The id has thus survived
    // the reload, and the bet is not sent a second time.
    expect(question.request.url).toBe(`${order.request.url}/result`);
    question.flush(placed);

    expect(events.at(-1)).toBe('success');
    TestBed.resetTestingModule();
    expect(open().orders(), 'once is enough').toEqual([]);
  });

  // Picks and stake decide whether the slip is still the submitted bet, and odds do not: 1.4
  // instead of 1.5 is the same bet and ends in "success". With other picks or another stake the
  // result is told as "info", which leaves the open slip alone, even for a refusal.
  it.each([
    { now: 'the same bet', slip: slipOf(100, [1.4], [2]), result: placed, told: 'success' },
    { now: 'other picks', slip: slipOf(100, [1.5]), result: placed, told: 'info' },
    { now: 'another stake', slip: slipOf(500, [1.5], [2]), result: placed, told: 'info' },
    {
      now: 'other picks',
      slip: slipOf(100, [1.5]),
      told: 'info',
      result: { outcome: 'refused', reason: 'other', message: 'No' },
    },
  ])('is announced later as "$told" when $result.outcome and the slip has $now', (given) => {
    open().save();
    TestBed.resetTestingModule();
    const { slip, alerts, orders } = open({ withSlip: false });
    slip.change(() => given.slip);

    orders()[0].flush(given.result);

    expect(alerts.map(({ alertMark }) => alertMark)).toEqual([given.told]);
  });

  it('has its result shown after a reload when the player had not seen it, but only once', () => {
    const before = open({ seesAlerts: false });
    before.save();
    before.orders()[0].flush(placed);
    // The lock depends on the answer and not on the player having seen it. What remains until he
    // has seen it is the stored order.
    expect(before.service.saveTicketInProgress).toBe(false);
    TestBed.resetTestingModule();

    const { alerts, orders } = open({ withSlip: false });
    orders()[0].flush(placed);
    expect(alerts).toMatchObject([{ message: 'Placed', alertMark: 'success' }]);
    TestBed.resetTestingModule();

    expect(open().orders()).toEqual([]);
  });

  it('has its result asked for by its own player only', () => {
    open().save();
    TestBed.resetTestingModule();

    const { orders, service } = open({ player: 'boris' });
    expect(orders()).toEqual([]);
    logIn('ana');
    const [question] = orders();
    // The change of player has to end the running question and free the slip, or boris would wait
    // for a result that belongs to ana.
    logIn('boris');

    expect(question.cancelled).toBe(true);
    expect(service.saveTicketInProgress).toBe(false);
  });

  it('locks the other tabs, which ask for the result only when its own tab takes too long', () => {
    const { service, orders } = open();
    orderElsewhere('answered');
    expect(service.saveTicketInProgress).toBe(true);
    endElsewhere('answered');
    expect(service.saveTicketInProgress).toBe(false);

    orderElsewhere('closed');
    // An order of another tab is left to that tab for 20 seconds. At 19,999 ms there is no request
    // yet, and one millisecond later this tab asks itself.
    vi.advanceTimersByTime(19_999);
    expect(orders()).toEqual([]);
    vi.advanceTimersByTime(1);

    expect(orders()[0].request.url).toMatch(/orders\/closed\/result$/);
  });

  it.each([
    { now: 'is the saved one', slipNow: slipOf(100, [1.4], [2]), left: 0 },
    { now: 'has one more pick', slipNow: slipOf(100, [1.5], [2], [4]), left: 3 },
  ])('leaves $left picks after its express code when the slip $now', ({ slipNow, left }) => {
    const { service, slip, http } = open();
    service.saveExpressTicket();
    http.expectOne(({ url }) => url.endsWith('/express')).flush({ data: { code: 'X1' } });

    // The slip changes between the arrival of the code and the player's confirmation. With another
    // odd it is still the saved bet and is emptied, while an added pick makes it a new one that
    // keeps its 3 matches.
    slip.change(() => slipNow);
    TestBed.inject(TicketMessagesService).expressTicketAlertHandlerInvoke();

    expect(slip.getMatchesAsArray()).toHaveLength(left);
  });

  it('says that no answer comes, stays locked, and shows the result in the end', () => {
    const { alerts, events, orders, save } = open();
    save();

    // This is the whole of `patienceMs`. The message appears while the slip is still locked, and
    // its `until` fires when the answer arrives, so that the outdated text can be withdrawn.
    vi.advanceTimersByTime(25_000);
    expect(events.at(-1)).toBe('error while saving');
    const isOutdated = vi.fn();
    alerts[0].until?.subscribe(isOutdated);
    orders().at(-1)?.flush(placed);

    expect(isOutdated).toHaveBeenCalled();
    expect(events.at(-1)).toBe('success');
  });

  it('is sent with the accepted odd when the odd has changed since the tap', () => {
    const { orders, save } = open();
    // The new odd 1.1 has not been accepted, so the order must carry 1.5, the odd that the player
    // has agreed to.
    TestBed.inject(SlipOddsService).take([{ matchCode: 1, pickCode: 11, odd: 1.1 }]);

    save();

    expect((orders()[0].request.body as TicketOrder).slip.matches[0].picks[0].odd).toBe(1.5);
  });

  // `buttons` is left out where the alert has no buttons of its own or does not appear. Little
  // money gives two, "OK" and the way to pay in, and is the case that reads the balance again.
  // Changed odds show on the slip itself, so they raise an alert just in the pop-up case.
  it.each([
    { why: 'little money', result: { reason: 'balance' }, told: ['error'], buttons: 2, reads: 1 },
    { why: 'anything else', result: { reason: 'other' }, told: ['error'] },
    { why: 'changed odds', result: { reason: 'odds' }, told: [] },
    {
      why: 'changed odds, told in a pop-up',
      popup: true,
      result: { reason: 'odds' },
      told: ['error'],
    },
  ])('stays after a refusal for $why', ({ result, told, buttons, popup = false, reads = 0 }) => {
    const { service, alerts, orders } = open();
    const readBalance = vi.spyOn(TestBed.inject(BalanceReadsService), 'read');
    service.saveTicket(false, false, false, undefined, false, popup);
    const odds = result.reason === 'odds' ? [{ matchCode: 1, pickCode: 11, odd: 1.4 }] : [];

    orders()[0].flush({ outcome: 'refused', message: 'No', odds, ...result });

    expect(alerts.map(({ alertMark }) => alertMark)).toEqual(told);
    expect(alerts[0]?.alertButtons?.length).toBe(buttons);
    expect(service.getTicket().getMatchesAsArray()[0].tips[0].newOdd).toBe(odds[0]?.odd);
    expect(readBalance).toHaveBeenCalledTimes(reads);
  });

  it('that the operator has changed waits for the player', () => {
    const { service, events, orders, save } = open();
    const helper = TestBed.inject(TicketAuthHelperService);
    const decide = (ovixResponseStatus: 'OK' | 'ERROR', accepted: boolean) => {
      const data = { ovixResponseStatus, message: 'Text', data: { ticketUuid: 'T2', accepted } };
      // Empties the shared array instead of replacing it, because the listeners hold on to this
      // one. Each decision then returns its own events.
      events.length = 0;
      helper.ticketAuthModalHandlerInvoke({ dataReturned: { data }, isBetBuilder: false });
      return events;
    };
    save();
    orders()[0].flush({ outcome: 'changed', ticketUuid: 'T2', denied: false });
    expect(events.at(-1)).toBe('decide T2');
    expect(service.saveTicketInProgress).toBe(false);

    // Declining is silent, and a failed consent gives one error. A successful consent runs through
    // the same announcements as a directly placed ticket.
    expect(decide('OK', false)).toEqual([]);
    expect(decide('ERROR', true)).toEqual(['error']);
    expect(decide('OK', true)).toEqual(['T2', 'tell of a ticket', 'reload', 'success']);
  });

  it.each([
    {
      deed: 'has placed it',
      act: () => {
        // A stored slip without matches is what a tab leaves behind after placing the bet.
        localStorage.setItem('platform.slip', JSON.stringify(toStoredSlip(slipOf(100))));
        dispatchEvent(new StorageEvent('storage', { key: 'platform.slip' }));
      },
    },
    { deed: 'has sent it again', act: () => orderElsewhere('other') },
  ])('is not offered in its changed form when another tab $deed meanwhile', ({ act }) => {
    const { alerts, events, orders, save } = open();
    save();
    const [order] = orders();

    // Has to happen before the answer, because the check for another tab's bet is made when the
    // changed ticket arrives.
    act();
    order.flush({ outcome: 'changed', ticketUuid: 'T2', denied: false });

    expect(events).not.toContain('decide T2');
    expect(alerts).toMatchObject([{ message: 'ticket.change_overtaken' }]);
  });
});

describe('a cash-out', () => {
  beforeEach(() => {
    localStorage.clear();
    vi.useFakeTimers();
  });
  afterEach(() => void vi.useRealTimers());

  it.each([
    { status: 'OK', mark: 'info' },
    { status: 'ERROR', mark: 'error' },
  ])('shows "$status" after the caller has closed its dialog', async ({ status, mark }) => {
    const { http, events } = open({ withSlip: false });
    const request = {
      ticketUuid: 'T1',
      ticketCode: '',
      proposedCashout: 90,
      prepaymentToken: 'offer',
    };
    const done = TestBed.inject(PrepayoutHelperService)
      .submitPrePayoutAlertHandlerInvoke(request)
      .then(() => events.push('closed'));

    http
      .expectOne(({ url }) => url.endsWith('/ticket/cash-outs/offer'))
      .flush({ ovixResponseStatus: status, message: 'Text' });
    await done;
    // The reload and the message wait for a timer, so the caller's `then` comes first and "closed"
    // leads the list. The played tickets are read again after an error too.
    vi.runOnlyPendingTimers();

    expect(events).toEqual(['closed', 'reload', mark]);
  });
});
