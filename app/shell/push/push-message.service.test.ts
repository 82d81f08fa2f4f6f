import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { UserInfoService } from '../../platform/account/user-info.service';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { installPhoneShell } from '../../platform/native/phone-shell.fixture';
import { providePlatform } from '../../platform/platform.fixture';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { InAppBrowserService } from '../../shared/links/in-app-browser.service';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import type { PushNotificationData } from '../../shared/push/push-data';
import { startPush } from './start-push';

/** The app on a phone with push messages. `opened` tells what the player gets to see. */
async function startPhone(player: { uuid: string } | null = { uuid: 'mila' }) {
  const shell = installPhoneShell({ platform: 'android' });
  const opened: string[] = [];
  const note =
    (what: string) =>
    async (address: unknown): Promise<void> =>
      void opened.push(`${what} ${String(address)}`);
  const live = { showInLive: true, liveStatus: 'RUNNING' };
  const matches = { 7: { ...live, bettingAllowed: true }, 8: { ...live, bettingAllowed: false } };
  const openToast = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      provideRouter([]),
      { provide: UserInfoService, useValue: { getIUserInfo: async () => player } },
      {
        provide: LiveMessageProcessorService,
        useValue: { getLiveHeader: (code: 7 | 8) => matches[code] },
      },
      {
        provide: LoginHandlerService,
        useValue: { openTicketNotificationModal: note('ticket') },
      },
      {
        provide: InAppBrowserService,
        useValue: {
          openExternalLinkInDefaultBrowser: note('browser'),
          openExternalLinkInModal: note('dialog'),
        },
      },
      { provide: DialogService, useValue: { openToast } },
      {
        provide: NavController,
        useValue: { navigateForward: note('page'), navigateRoot: note('root') },
      },
    ],
  });
  vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockImplementation(async (address) => {
    await note('inside')(address);
    return true;
  });
  await startPush(TestBed.inject(Injector));
  const tap = (data?: PushNotificationData, actionId = 'tap') =>
    shell.emit('PushNotifications.pushNotificationActionPerformed', {
      actionId,
      notification: { data },
    });
  return { shell, opened, openToast, tap };
}

const link = 'https://example.com/a';
const ticket = { notificationType: 'BET', ticketUuid: 'T', userUuid: 'mila' } as const;

it.each<[string, PushNotificationData, string[]]>([
  ['a deep link alone', { ...ticket, deep_link: '/sr/uzivo?a=1' }, ['inside /sr/uzivo?a=1']],
  [
    'a running match',
    { notificationType: 'MATCH_RESULTS', matchCode: '7' },
    ['page /live-match/7'],
  ],
  [
    'a match without bets',
    { notificationType: 'MATCH_RESULTS', matchCode: '8' },
    ['page /results'],
  ],
  ['his ticket', ticket, ['ticket T']],
  ["another player's ticket", { ...ticket, userUuid: 'ana' }, []],
  ['marketing', { notificationType: 'MARKETING', link }, [`dialog ${link}`]],
  ['a browser page', { notificationType: 'MARKETING', link, view: 'browser' }, [`browser ${link}`]],
  [
    'a page here',
    { notificationType: 'MARKETING', link: '/sr/promo', view: 'app' },
    ['inside /sr/promo'],
  ],
  ['marketing without a link', { notificationType: 'MARKETING' }, []],
  ['a script', { notificationType: 'MARKETING', link: 'javascript:alert(1)' }, []],
])('a tap opens %s', async (_, data, expected) => {
  const { tap, opened } = await startPhone();
  tap(data, 'dismiss');
  tap();
  tap(data);
  await vi.waitFor(() => expect(opened).toEqual(expected));
});

it('leads to the login when nobody is logged in', async () => {
  const { tap, opened } = await startPhone(null);
  tap(ticket);
  await vi.waitFor(() => expect(opened).toEqual([expect.stringMatching(/^root .*\/T\/mila$/)]));
});

it('shows marketing as a toast, on an iPhone with the texts from its own place', async () => {
  const { shell, openToast } = await startPhone();
  const texts = { title: 'Derby', body: '<b>Now</b>' };
  shell.emit('PushNotifications.pushNotificationReceived', {
    data: { notificationType: 'MARKETING', aps: { alert: texts } },
  });
  await vi.waitFor(() =>
    expect(openToast).toHaveBeenCalledWith(
      expect.objectContaining({ header: 'Derby', message: '<b>Now</b>', buttons: [] }),
    ),
  );
});
