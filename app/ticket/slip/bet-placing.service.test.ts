/*
 * Checks which taps lead to a sent ticket and what the player is told otherwise. The first group
 * surrounds the service with fakes and changes their answers between the tap and the end of the
 * checks. The second runs the real slip, ticket and order services against a stored pending order
 * and a fake backend, and decides by hand when results can be shown and when the player's record
 * arrives.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import type { AccountPauseState, PlayerReply } from '../../platform/account/player-records';
import { UserAccountPauseService } from '../../platform/account/user-account-pause.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { providePlatform } from '../../platform/platform.fixture';
import { OpenSlip } from '../../platform/ticket/open-slip';
import { slipOf } from '../../platform/ticket/slip.fixture';
import { TicketMessagesService } from '../../platform/ticket/ticket-messages.service';
import { TicketOrdersService } from '../../platform/ticket/ticket-orders.service';
import { TicketSubmissionService } from '../../platform/ticket/ticket-submission.service';
import { TicketService } from '../../platform/ticket/ticket.service';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import { TicketHandlerService } from '../handler/ticket-handler.service';
import { BetPlacingService } from './bet-placing.service';

/**
 * Omitted fields get the defaults of `setUp`, which describe a player whose bet goes through.
 * `null` is not replaced by a default, so `payin: null` really is an empty stake.
 */
interface Player {
  payin?: number | null;
  pause?: () => Promise<AccountPauseState | null>;
  registrationStatus?: number | null;
  loggedIn?: boolean;
}

function setUp({ payin = 20, pause, registrationStatus = null, loggedIn = true }: Player = {}) {
  const saveTicket = vi.fn();
  const ticketAlert = vi.fn();
  const logInToGoOn = vi.fn();
  // A mock, so that a test can change the key after the tap and thereby pretend that the slip was
  // edited.
  const getBetKey = vi.fn(() => 'as tapped');
  const fakes: [unknown, object][] = [
    [
      TicketService,
      {
        getTicket: () => ({ payin }),
        getAutoAcceptLiveOddChange: () => true,
        getBetKey,
        saveTicket,
        saveExpressTicket: saveTicket,
      },
    ],
    [TicketHandlerService, { whenListening: async () => undefined }],
    [TicketMessagesService, { ticketAlert }],
    [TicketOrdersService, { mayBePending: () => false }],
    [LoginHandlerService, { logInToGoOn }],
    [AuthStateService, { isAuthenticated: () => loggedIn, changes: NEVER }],
    [UserAccountPauseService, { isAccountPaused: pause ?? (async () => null) }],
    [UserInfoService, { getIUserInfo: async () => (loggedIn ? { registrationStatus } : null) }],
  ];
  // The fakes come after the platform's providers, because the last provider of a token wins.
  TestBed.configureTestingModule({
    providers: [providePlatform(), ...fakes.map(([provide, useValue]) => ({ provide, useValue }))],
  });
  const service = TestBed.inject(BetPlacingService);
  const place = () => service.place(() => ({ useFreebet: true, useGift: false }));
  return { service, place, getBetKey, saveTicket, ticketAlert, logInToGoOn };
}

describe('placing a bet', () => {
  it('sends one ticket for a double tap', async () => {
    const { service, place, saveTicket } = setUp();

    // The second call starts before the first has finished. It is turned away because `place` sets
    // the busy flag before its first `await`.
    const taps = [place(), place()];
    expect(service.isBusy()).toBe(true);
    await Promise.all(taps);

    // In order: free bet, accepted odd changes, two fixed values, gift, errors in a pop-up.
    expect(saveTicket).toHaveBeenCalledExactlyOnceWith(true, true, false, undefined, false, false);
    expect(service.isBusy()).toBe(false);
  });

  // Cases without `alerts` or `logins` expect none, so an unfinished registration must stop
  // silently.
  it.each<{ who: string; player: Player; alerts?: number; logins?: number }>([
    {
      who: 'a paused player',
      player: { pause: async () => ({ isPaused: true, message: 'Pauza' }) },
      alerts: 1,
    },
    { who: 'an unfinished registration', player: { registrationStatus: 1 } },
    { who: 'a visitor', player: { loggedIn: false }, logins: 1 },
    { who: 'a stake of nought', player: { payin: 0 }, alerts: 1 },
    { who: 'an empty stake field', player: { payin: null }, alerts: 1 },
  ])('stops for $who', async ({ player, alerts = 0, logins = 0 }) => {
    const { service, place, saveTicket, ticketAlert, logInToGoOn } = setUp(player);

    await place();

    expect(saveTicket).not.toHaveBeenCalled();
    expect(ticketAlert).toHaveBeenCalledTimes(alerts);
    expect(logInToGoOn).toHaveBeenCalledTimes(logins);
    expect(service.isBusy()).toBe(false);
  });

  it('does not pay in cash when the chosen free bet ends during the checks', async () => {
    const { service, saveTicket, ticketAlert } = setUp();
    const choices = { useFreebet: true, useGift: false };

    // Each call returns a copy. With one shared object, the choice remembered at the tap would
    // change too, and the lost free bet would go unnoticed.
    const attempt = service.place(() => ({ ...choices }));
    choices.useFreebet = false;
    await attempt;

    expect(saveTicket).not.toHaveBeenCalled();
    expect(ticketAlert).toHaveBeenCalledOnce();
  });

  it.each(['bet', 'express ticket'])('sends no %s that changed during the checks', async (kind) => {
    const { service, place, getBetKey, saveTicket, ticketAlert } = setUp();

    const attempt = kind === 'bet' ? place() : service.saveExpressTicket();
    // The key of the tap was already read during the call above, so this value meets just the
    // later comparison.
    getBetKey.mockReturnValue('with one more pick');
    await attempt;

    expect(saveTicket).not.toHaveBeenCalled();
    expect(ticketAlert).toHaveBeenCalledOnce();
  });

  it('drops a tap when nothing could show its result, and sends nothing later', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const { service, place, saveTicket } = setUp();
    // Resolves after 40 seconds, well beyond the 5 seconds that a tap waits.
    const listening = new Promise<void>((resolve) => setTimeout(resolve, 40_000));
    TestBed.inject(TicketHandlerService).whenListening = () => listening;

    void place();
    await vi.advanceTimersByTimeAsync(5000);
    expect([service.isBusy(), service.unsentText()]).toEqual([false, 'ticket.not_sent']);
    // Now 65 seconds have passed and the listener is ready, but the dropped tap must not come back
    // to life.
    await vi.advanceTimersByTimeAsync(60_000);
    expect(saveTicket).not.toHaveBeenCalled();

    // A new tap finds the listener ready, is sent, and clears the text left by the dropped one.
    await place();
    expect(saveTicket).toHaveBeenCalledOnce();
    expect(service.unsentText()).toBeUndefined();
  });

  it('shows no message of its own when an order was already pending at the tap', async () => {
    const { place, getBetKey, ticketAlert } = setUp();
    // `place` returns at once when the slip is locked, before it reads a key, so the change below
    // has nothing to be compared with.
    TestBed.inject(OpenSlip).lock(true);

    const attempt = place();
    getBetKey.mockReturnValue('emptied by the success');
    await attempt;

    expect(ticketAlert).not.toHaveBeenCalled();
  });

  it('can be tried again after a failure', async () => {
    const { service, place } = setUp({ pause: () => Promise.reject(new Error('down')) });

    // The error reaches the caller, while `finally` still frees the button.
    await expect(place()).rejects.toThrow('down');
    expect(service.isBusy()).toBe(false);
  });
});

describe('a tap after a reload that lost the answer to an order', () => {
  /** The slip is still full, nothing shows results yet, and the player's record is still loading. */
  function reload() {
    localStorage.clear();
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    TestBed.configureTestingModule({ providers: providePlatform() });
    vi.spyOn(TestBed.inject(AuthStateService), 'isAuthenticated').mockReturnValue(true);
    const slip = TestBed.inject(OpenSlip);
    const ticketService = TestBed.inject(TicketService);
    slip.change(() => slipOf(100, [1.5], [2]));
    // The note holds the key of the bet on the slip, so the slip must be filled first.
    const pending = { id: 'lost', note: { bet: ticketService.getBetKey() } };
    // `ana` and `lost` must match the player's `uuid` in `reply` and the order in the result
    // address.
    localStorage.setItem('platform.money.ana.ticket.lost', JSON.stringify(pending));

    const told: string[] = [];
    let listen = () => undefined as void;
    // Stands in for the part that shows results. It subscribes before the orders are watched, so
    // no message is missed, and a success empties the slip.
    const listening = new Promise<void>((resolve) => (listen = resolve)).then(() => {
      TestBed.inject(TicketMessagesService)
        .ticketAlertSubscribe()
        .subscribe(({ message, alertMark }) => {
          told.push(message);
          if (alertMark === 'success') ticketService.newTicket();
        });
      TestBed.inject(TicketSubmissionService).watchOrders();
    });
    TestBed.inject(TicketHandlerService).whenListening = () => listening;

    const service = TestBed.inject(BetPlacingService);
    // `match` also removes what it finds, so a later call returns just the requests made since.
    const requests = (part: string) =>
      TestBed.inject(HttpTestingController).match(({ url }) => url.includes(part));
    const reply = { userInfo: { uuid: 'ana', registrationStatus: null }, homePage: null };
    const know = () => TestBed.inject(UserInfoService).accept(reply as PlayerReply);
    const tap = () => service.place(() => ({ useFreebet: false, useGift: false }));
    return { service, told, requests, listen, know, tap };
  }

  it.each([
    { outcome: 'placed', message: 'Placed' },
    { outcome: 'refused', reason: 'other', message: 'Not placed' },
  ])('is answered by "$message" alone', async (result) => {
    const { told, requests, listen, know, tap } = reload();

    // The tap first waits for the listener, then for the pause answer and the player's record. The
    // order's result arrives in between.
    const attempt = tap();
    listen();
    await vi.advanceTimersByTimeAsync(0);
    know();
    requests('/orders/lost/result')[0].flush(result);
    requests('/pause')[0].flush(null);
    await attempt;

    // One message and no further order request. After "Placed" the slip is empty and its key
    // differs, yet no warning about a changed bet may follow.
    expect([told, requests('/orders/')]).toEqual([[result.message], []]);
  });

  it.each([true, false])('never says "not paid" on a guess (player known: %s)', async (isKnown) => {
    const { service, listen, know, tap } = reload();
    if (isKnown) know();

    void tap();
    await vi.advanceTimersByTimeAsync(5000);
    // The stored order may have been paid, so the text must admit doubt whether or not the
    // player's record has arrived.
    expect(service.unsentText()).toBe('ticket.result_unknown');

    listen();
    know();
    await vi.advanceTimersByTimeAsync(0);
    // The pending order is now being followed and its result will answer the tap, so the doubtful
    // text goes away.
    expect(service.unsentText()).toBeUndefined();
  });
});
