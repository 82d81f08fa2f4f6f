/*
 * Tests TicketEventsService with faked dialogs, loading indicators, view type and navigation,
 * while the ticket services behind it are injected as they are, apart from newTicket. listen()
 * builds a fresh setup, starts the service and returns its logs. Dialogs, indicators and the
 * emptying of the slip are written to one shared list, so a test can check their order; navigation
 * has its own list. Timers are faked, so a test has to await settled() before it reads anything
 * that the service does after an await.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { PlayerReply } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { OperatorMessages, providePlatform } from '../../platform/platform.fixture';
import { OpenSlip } from '../../platform/ticket/open-slip';
import { slipOf } from '../../platform/ticket/slip.fixture';
import { TicketMessagesService } from '../../platform/ticket/ticket-messages.service';
import { TicketSubmissionService } from '../../platform/ticket/ticket-submission.service';
import { TicketService } from '../../platform/ticket/ticket.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { WayBackService } from '../../shared/links/way-back.service';
import { TicketEventsService } from './ticket-events.service';

/**
 * Waits for the dialogs that are still loading: after the end of this file they
 * would break the next tests.
 */
const screens: unknown[] = [];
afterAll(() => Promise.all(screens));

function listen({ isPhone = true, payin = 0 } = {}) {
  const prepare = vi.fn(async () => undefined);
  const events: string[] = [];
  const visits: string[] = [];
  const openDialog = async ({ component, componentProps }: Record<string, unknown>) => {
    // The service may pass a promise of a lazily imported component here, and that is what
    // afterAll waits for.
    screens.push(component);
    const { buttons = [] } = (componentProps ?? {}) as { buttons?: { text: string }[] };
    events.push(`dialog ${buttons.map(({ text }) => text).join()}`);
    // Resolves at once and without data, so to the service each dialog looks closed without an
    // answer.
    return { onDidDismiss: async () => ({}) };
  };
  // Opening an indicator takes some time, and the answer may arrive earlier.
  const openLoading = async ({ message }: { message: string }) => {
    await new Promise((resolve) => setTimeout(resolve, 20));
    events.push(`busy ${message}`);
    return { dismiss: async () => events.push(`free ${message}`) };
  };
  // The fakes have just the methods that these tests reach. With the empty MenuController, a menu
  // event would throw.
  const fakes: [unknown, object][] = [
    [DialogService, { prepare, openDialog, openLoading }],
    [MenuController, {}],
    [ViewTypeService, { isViewTypeMobile: () => isPhone, getViewTypeValueForFeature: () => '' }],
    [NavController, { navigateForward: (path: string) => visits.push(path) }],
    [WayBackService, { goBack: () => visits.push('back') }],
  ];
  // Angular uses the last provider of a token, so the fakes must come after providePlatform() to
  // win over it.
  TestBed.configureTestingModule({
    providers: [providePlatform(), ...fakes.map(([provide, useValue]) => ({ provide, useValue }))],
  });
  // Replaced before listen() runs. The call is only noted, and the slip keeps its content.
  const newTicket = vi
    .spyOn(TestBed.inject(TicketService), 'newTicket')
    .mockImplementation(() => void events.push('emptied'));
  // The slip must be filled before listen(), which looks at it once to decide whether the dialog
  // code is loaded now or after the first screen.
  if (payin) TestBed.inject(OpenSlip).change(() => slipOf(payin, [1.5]));
  TestBed.inject(TicketEventsService).listen();
  return { prepare, events, visits, newTicket };
}

/**
 * 100 ms leave room for two indicators that open one after the other, 20 ms each.
 */
const settled = () => vi.advanceTimersByTimeAsync(100);

describe('TicketEventsService', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('empties the slip before it shows a success, and for no other message', async () => {
    const { events, newTicket } = listen();
    const alerts = TestBed.inject(TicketMessagesService);

    alerts.announce({ message: 'Placed', alertMark: 'success' });
    await settled();
    // No alertButtons were given, so the service falls back to a single OK.
    expect(events).toEqual(['emptied', 'dialog OK']);

    alerts.announce({ message: 'Paid', alertMark: 'info', alertButtons: [] });
    await settled();
    // An empty array is truthy and does not fall back to OK. The dialog opens without buttons, and
    // nothing follows the word.
    expect(events.at(-1)).toBe('dialog ');
    expect(newTicket).toHaveBeenCalledOnce();
  });

  it.each([
    { slip: 'an empty slip', payin: 0, fetches: 0 },
    { slip: 'a slip that can be placed', payin: 100, fetches: 1 },
  ])('with $slip, loads the code of pop-ups at once: $fetches times', ({ payin, fetches }) => {
    localStorage.clear();
    onTestFinished(() => localStorage.clear());

    // No timer is advanced: with a filled slip, prepare must have been called by the time listen()
    // returns.
    expect(listen({ payin }).prepare).toHaveBeenCalledTimes(fetches);
  });

  it('leaves no indicator behind a fast answer', async () => {
    const { events } = listen();
    const { loading } = TestBed.inject(TicketSubmissionService);

    loading.next({ status: true, message: 'one' });
    loading.next({ status: true, message: 'two' });
    loading.next({ status: false, message: '' });
    await settled();
    // The events queue up: "one" opens at 20 ms, "two" at 40 ms, and only then does the closing
    // event take the newest indicator, "two". Handled at once, it would have found no indicator,
    // and both would have stayed open.
    expect(events).toEqual(['busy one', 'busy two', 'free two']);

    loading.next({ status: false, message: '' });
    loading.next({ status: false, message: '' });
    await settled();
    // The first event closes the remaining "one". The second finds an empty list and does nothing.
    expect(events.slice(3)).toEqual(['free one']);
  });

  it("does not touch another tab's order when a changed ticket closes unanswered", async () => {
    listen();
    const player = { userInfo: { uuid: 'ana' }, homePage: null } as PlayerReply;
    TestBed.inject(UserInfoService).accept(player);
    const key = 'platform.money.ana.ticket.other';
    localStorage.setItem(key, '{"id":"other","note":{}}');
    onTestFinished(() => [localStorage, sessionStorage].forEach((storage) => storage.clear()));
    // Browsers send a storage event only to the other tabs, never to the one that wrote, so it is
    // dispatched by hand.
    dispatchEvent(new StorageEvent('storage', { key }));

    const changed = { ticketUuid: 'T2', denied: false, isBetBuilder: false };
    TestBed.inject(TicketSubmissionService).changedTickets.next(changed);
    await settled();

    // The dialog closed without data, so showChangedTicket returns before it passes a reply on.
    TestBed.inject(HttpTestingController).expectNone(({ url }) => url.includes('/orders/'));
    expect(TestBed.inject(TicketService).saveTicketInProgress).toBe(true);
  });

  it.each([
    { isPhone: true, visits: ['back', '/sr/promo'] },
    { isPhone: false, visits: ['/sr/promo'] },
  ])('goes back only where the slip is a page (phone: $isPhone)', ({ isPhone, visits }) => {
    const told = listen({ isPhone });
    const operator = TestBed.inject(OperatorMessages);

    operator.send('ticket-event', { stream: 'back', payload: 'back' });
    // Dropped by the filter on both devices, because only the payload "back" counts.
    operator.send('ticket-event', { stream: 'back', payload: 'forth' });
    const forward = { type: 'forward', route: '/sr/promo' };
    operator.send('ticket-event', { stream: 'navigate', payload: forward });

    expect(told.visits).toEqual(visits);
  });
});
