import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { providePlatform } from '../../platform/platform.fixture';
import type { PlayedTicket } from '../../platform/ticket/played-ticket';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { KioskHandlerService } from '../../shared/kiosk/kiosk-handler.service';
import { FcmService } from '../../shared/push/fcm.service';
import { playedMatch, playedTicket } from '../played/ticket.fixture';
import { ResultsNotificationService } from './results-notification.service';

const flag = 'ovix2ResultsNotificationEnabled';
const noonOf = (day: number) => new Date(2030, 4, day, 12).getTime();
const matchOn = (day: number, code: number) => playedMatch({ code, kickOffTime: noonOf(day) });
const over = playedMatch({ code: 14, kickOffTime: noonOf(1), status: 2 });

const ticketOf = (...ticketStatusMatch: ReturnType<typeof playedMatch>[]): PlayedTicket =>
  playedTicket({ ticketStatusSystem: [{ id: 'fix', caption: '', hits: [], ticketStatusMatch }] });
const ticket = ticketOf(matchOn(1, 11), matchOn(1, 12), matchOn(2, 13));
const [match] = ticket.ticketStatusSystem[0].ticketStatusMatch;

function start(isTerminal = false) {
  TestBed.configureTestingModule({
    providers: [providePlatform(), { provide: DialogService, useValue: {} }],
  });
  if (isTerminal) TestBed.inject(KioskHandlerService).enableKioskMode();
  TestBed.inject(FcmService).setWebToken('token');
  const service = TestBed.inject(ResultsNotificationService);
  const http = TestBed.inject(HttpTestingController);
  return {
    service,
    stored: () => localStorage.getItem('res-notify'),
    request: () => vi.waitFor(() => http.expectOne(({ url }) => url.includes('push-topics'))),
    /** Waits until everything that follows from an answer has happened. */
    settled: () => new Promise((resolve) => setTimeout(resolve)),
  };
}

describe('ResultsNotificationService', () => {
  beforeEach(() => {
    // A little before noon, because the operator's clock goes on while a test runs.
    vi.useFakeTimers({ toFake: ['Date'], now: noonOf(1) - 500 });
    vi.stubGlobal('Notification', {
      permission: 'granted',
      requestPermission: () => Promise.resolve('granted'),
    });
    GlobalConfig.icParams[flag] = 'true';
    GlobalConfig.properties['firebase.web.apiKey'] = 'key';
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    localStorage.removeItem('res-notify');
    delete GlobalConfig.icParams[flag];
    delete GlobalConfig.properties['firebase.web.apiKey'];
  });

  it('follows the open matches of a ticket with one request, and remembers them by day', async () => {
    const { service, stored, request, settled } = start();
    const partlyOver = ticketOf(...ticket.ticketStatusSystem[0].ticketStatusMatch, over);
    service.subscribeAllTicketMatchesForNotifications(partlyOver);
    const sent = await request();
    const twoDays = 2 * 24 * 3600;
    expect(sent.request.body).toMatchObject({
      topics: { result_B_7_11: twoDays, result_B_7_12: twoDays, result_B_7_13: twoDays },
    });
    sent.flush({});
    await settled();

    expect(stored()).toBe('#2030-05-01;B,7,11;B,7,12#2030-05-02;B,7,13');
    expect(service.isFullTicketSubscribedForNotifications(partlyOver)).toBe(true);
    service.unsubscribeMatchForNotification(ticket, match);
    (await request()).flush({});
    await settled();
    expect(service.isFullTicketSubscribedForNotifications(ticket)).toBe(false);
  });

  it('is off on a terminal, where the next customer would get the messages', () => {
    expect(start().service.isResultsNotificationEnabled()).toBe(true);
    TestBed.resetTestingModule();
    expect(start(true).service.isResultsNotificationEnabled()).toBe(false);
  });

  it('follows each match for its own time on a phone', async () => {
    const { service, request } = start();
    const fcmService = TestBed.inject(FcmService);
    vi.spyOn(fcmService, 'isApplication').mockReturnValue(true);
    vi.spyOn(fcmService, 'getToken').mockReturnValue('phone');
    vi.spyOn(fcmService, 'subscribeTopik').mockResolvedValue(true);
    service.subscribeAllTicketMatchesForNotifications(ticket);

    const day = 24 * 3600;
    expect((await request()).request.body).toEqual({
      pushToken: 'phone',
      topics: { result_B_7_11: day, result_B_7_12: day, result_B_7_13: 2 * day },
    });
  });

  it('keeps only matches that were confirmed, and goes on after a failure', async () => {
    const { service, stored, request, settled } = start();
    service.subscribeAllTicketMatchesForNotifications(ticket);
    (await request()).flush('', { status: 503, statusText: 'Out of order' });
    await settled();
    expect(stored()).toBeNull();

    service.subscribeMatchForNotification(ticket, match);
    (await request()).flush({});
    await settled();
    expect(service.isMatchSubscribedForNotifications(ticket, match)).toBe(true);
  });

  it('forgets past days, soon after midnight and not before their messages have ended', async () => {
    localStorage.setItem('res-notify', '#2030-04-30;B,7,11;odd#2030-05-01;B,7,12');
    vi.setSystemTime(new Date(2030, 4, 1, 0, 0, 5));
    const { service, stored, request, settled } = start();
    service.initMatchMap();
    await settled();
    TestBed.inject(HttpTestingController).expectNone(({ url }) => url.includes('push-topics'));

    vi.setSystemTime(new Date(2030, 4, 1, 0, 0, 11));
    service.initMatchMap();
    (await request()).flush('', { status: 503, statusText: 'Out of order' });
    await settled();
    expect(stored()).toContain('2030-04-30');
    service.initMatchMap();
    const sent = await request();
    expect(sent.request.body).toMatchObject({ topics: ['result_B_7_11'] });
    sent.flush({});
    await settled();
    expect(stored()).toBe('#2030-05-01;B,7,12');
  });

  it('does nothing when the operator sends no results', async () => {
    GlobalConfig.icParams[flag] = 'false';
    localStorage.setItem('res-notify', '#2030-05-01;B,7,11');
    const { service, settled } = start();
    service.subscribeAllTicketMatchesForNotifications(ticket);
    await settled();
    TestBed.inject(HttpTestingController).verify();
    expect(service.isMatchSubscribedForNotifications(ticket, match)).toBe(false);
  });
});
