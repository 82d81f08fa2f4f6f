import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AuthStateService } from '../base/session/auth-state.service';
import { OperatorMessages, providePlatform } from '../platform.fixture';
import { BlinkingService } from './blinking.service';
import type { Gift, GiftsReply } from './gift-records';
import { GiftService } from './gift.service';
import { NotificationService } from './notification.service';
import { UserInfoService } from './user-info.service';

/** Loads the page while a player is logged in. */
function loadPage() {
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({ providers: providePlatform() });
  const authStateService = TestBed.inject(AuthStateService);
  const requests = TestBed.inject(HttpTestingController);
  return {
    authStateService,
    operator: TestBed.inject(OperatorMessages),
    answer: (path: string, reply: object | number) =>
      requests.expectOne((request) => request.url.endsWith(`/account/${path}`)).flush(reply),
  };
}

beforeEach(() => {
  localStorage.clear();
  localStorage.setItem('platform.session', '{"token":"T","utkn":"U","remembered":true}');
});

it('offers a promotional gift once in a login, and again in the next', () => {
  const reply: GiftsReply = {
    state: { count: 1, active: true },
    promotions: [{ uuid: 'spins' } as Gift],
  };
  const offered: string[] = [];
  const follow = () => {
    const page = loadPage();
    const giftService = TestBed.inject(GiftService);
    giftService.getGiftsPromoAsObservable().subscribe(({ uuid }) => offered.push(uuid));
    const load = () => {
      giftService.initGifts();
      page.answer('gifts/summary', reply);
    };
    load();
    return { ...page, giftService, load };
  };

  follow().load();
  const { authStateService, giftService, load } = follow();
  expect(offered).toEqual(['spins']);

  authStateService.end();
  expect(giftService.giftsState.count).toBe(0);
  authStateService.start({ token: 'T2', utkn: 'U2', remembered: true });
  load();
  expect(offered).toEqual(['spins', 'spins']);
});

it('counts notifications as they arrive, and reports each deposit once', () => {
  const { operator, answer, authStateService } = loadPage();
  const notificationService = TestBed.inject(NotificationService);
  const counts: number[] = [];
  const deposits: unknown[] = [];
  notificationService.getUnreadNotifications().subscribe((count) => counts.push(count));
  notificationService.getDepositMessages().subscribe(({ amount }) => deposits.push(amount));
  notificationService.initNotifications();

  operator.send('notification');
  answer('notifications/unread', 3);
  for (const depositUuid of ['a', 'a', 'b']) operator.send('deposit', { depositUuid, amount: 5 });
  authStateService.end();

  expect(counts).toEqual([0, 3, 0]);
  expect(deposits).toEqual([5, 5]);
});

it('marks notifications as read only after their list has come', async () => {
  const { answer } = loadPage();
  const notificationService = TestBed.inject(NotificationService);
  const counts: number[] = [];
  notificationService.getUnreadNotifications().subscribe((count) => counts.push(count));
  notificationService.recalculateUnreadNotification();
  answer('notifications/unread', 2);

  const list = notificationService.getAllNotifications();
  notificationService.clearNumberOfUnreadNotifications();
  const requests = TestBed.inject(HttpTestingController);
  requests.expectNone((request) => request.url.endsWith('/read'));
  answer('notifications', [{ title: 'Won', read: false }]);
  await list;
  await Promise.resolve();
  answer('notifications/read', {});
  answer('notifications/unread', 0);

  expect(counts).toEqual([0, 2, 0, 0]);
});

it('does not mark the notifications of the next player as read', async () => {
  const { answer, authStateService } = loadPage();
  const notificationService = TestBed.inject(NotificationService);
  const counts: number[] = [];
  notificationService.getUnreadNotifications().subscribe((count) => counts.push(count));
  const list = notificationService.getAllNotifications();
  notificationService.clearNumberOfUnreadNotifications();

  authStateService.start({ token: 'T2', utkn: 'U2', remembered: true });
  notificationService.recalculateUnreadNotification();
  answer('notifications/unread', 4);
  answer('notifications', []);
  await list;
  await Promise.resolve();

  const requests = TestBed.inject(HttpTestingController);
  requests.expectNone((request) => request.url.endsWith('/read'));
  expect(counts.at(-1)).toBe(4);
});

it('reports a finished identity check when the new record has arrived', () => {
  const { operator, answer } = loadPage();
  const told: string[] = [];
  TestBed.inject(UserInfoService)
    .getUserInfoSubs()
    .subscribe((player) => told.push(player?.uuid ?? 'nobody'));
  TestBed.inject(BlinkingService)
    .getBlinkingRegistrationStatusSubject()
    .subscribe((status) => told.push(status));

  answer('player', { userInfo: { uuid: 'mila', registrationStatus: 1 }, homePage: null });
  operator.send('registration-status');
  answer('player', { userInfo: { uuid: 'mila', registrationStatus: null }, homePage: null });

  expect(told).toEqual(['nobody', 'mila', 'mila', 'ICUSER_REG_STATUS_CHANGE']);
});
