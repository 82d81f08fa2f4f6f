import { TestBed } from '@angular/core/testing';
import { LoginHandlerService } from '../../account/login/login-handler.service';
import { AuthStateService } from '../../platform/account/auth-state.service';
import type { AccountPauseState } from '../../platform/account/player-records';
import { UserAccountPauseService } from '../../platform/account/user-account-pause.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { providePlatform } from '../../platform/testing';
import { TicketHelperService } from '../../platform/ticket/ticket-helper.service';
import { TicketService } from '../../platform/ticket/ticket.service';
import { TicketHandlerService } from '../handler/ticket-handler.service';
import { BetPlacingService } from './bet-placing.service';

interface Player {
  payin?: number | null;
  pause?: () => Promise<AccountPauseState | null>;
  registrationStatus?: number | null;
  loggedIn?: boolean;
}

function setUp({ payin = 20, pause, registrationStatus = null, loggedIn = true }: Player = {}) {
  const saveTicket = vi.fn();
  const ticketAlert = vi.fn();
  const openLoginModal = vi.fn();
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
    [TicketHelperService, { ticketAlert }],
    [LoginHandlerService, { openLoginModal }],
    [AuthStateService, { isAuthenticated: () => loggedIn }],
    [UserAccountPauseService, { isAccountPaused: pause ?? (async () => null) }],
    [UserInfoService, { getIUserInfo: async () => (loggedIn ? { registrationStatus } : null) }],
  ];
  TestBed.configureTestingModule({
    providers: [providePlatform(), ...fakes.map(([provide, useValue]) => ({ provide, useValue }))],
  });
  const service = TestBed.inject(BetPlacingService);
  const place = () => service.place(() => ({ useFreebet: true, useGift: false }));
  return { service, place, getBetKey, saveTicket, ticketAlert, openLoginModal };
}

describe('placing a bet', () => {
  it('sends one ticket for a double tap', async () => {
    const { service, place, saveTicket } = setUp();

    const taps = [place(), place()];
    expect(service.isBusy()).toBe(true);
    await Promise.all(taps);

    expect(saveTicket).toHaveBeenCalledExactlyOnceWith(
      ...[true, true, false, undefined, undefined, false, false],
    );
    expect(service.isBusy()).toBe(false);
  });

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
    const { service, place, saveTicket, ticketAlert, openLoginModal } = setUp(player);

    await place();

    expect(saveTicket).not.toHaveBeenCalled();
    expect(ticketAlert).toHaveBeenCalledTimes(alerts);
    expect(openLoginModal).toHaveBeenCalledTimes(logins);
    expect(service.isBusy()).toBe(false);
  });

  it('does not pay in cash when the chosen free bet goes during the checks', async () => {
    const { service, saveTicket, ticketAlert } = setUp();
    const choices = { useFreebet: true, useGift: false };

    const attempt = service.place(() => ({ ...choices }));
    choices.useFreebet = false;
    await attempt;

    expect(saveTicket).not.toHaveBeenCalled();
    expect(ticketAlert).toHaveBeenCalledOnce();
  });

  it.each(['bet', 'express ticket'])('sends no %s that changed during the checks', async (kind) => {
    const { service, place, getBetKey, saveTicket, ticketAlert } = setUp();

    const attempt = kind === 'bet' ? place() : service.saveExpressTicket();
    getBetKey.mockReturnValue('with one more pick');
    await attempt;

    expect(saveTicket).not.toHaveBeenCalled();
    expect(ticketAlert).toHaveBeenCalledOnce();
  });

  it('gives up a tap whose outcome nobody could tell, and sends nothing later', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const { service, place, saveTicket } = setUp();
    const listening = new Promise<void>((resolve) => setTimeout(resolve, 40_000));
    TestBed.inject(TicketHandlerService).whenListening = () => listening;

    void place();
    await vi.advanceTimersByTimeAsync(5000);
    expect([service.isBusy(), service.wasNotSent()]).toEqual([false, true]);
    await vi.advanceTimersByTimeAsync(60_000);
    expect(saveTicket).not.toHaveBeenCalled();

    await place();
    expect(saveTicket).toHaveBeenCalledOnce();
    expect(service.wasNotSent()).toBe(false);
  });

  it('can be tried again after a failure', async () => {
    const { service, place } = setUp({ pause: () => Promise.reject(new Error('down')) });

    await expect(place()).rejects.toThrow('down');
    expect(service.isBusy()).toBe(false);
  });
});
