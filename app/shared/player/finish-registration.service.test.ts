import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { EMPTY, of } from 'rxjs';
import type { BlinkingStatus } from '../../platform/account/blinking-status';
import { BlinkingService } from '../../platform/account/blinking.service';
import type { UserInfo } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { DialogService } from '../dialogs/dialog.service';
import { CustomModalOptions, ModalsHelperService } from '../dialogs/modals-helper.service';
import { InAppBrowserService } from '../links/in-app-browser.service';
import { NavService } from '../links/nav.service';
import { FinishRegistrationService } from './finish-registration.service';
import { PlayerDialogsToken } from './player-dialogs';

interface Situation {
  registrationStatus: number | null;
  blinking?: BlinkingStatus;
  showRegistration?: boolean;
  isMobile?: boolean;
  encodesWayBack?: boolean;
}

const toProvider: BlinkingStatus = {
  ovixResponseStatus: 'OK',
  message: '',
  data: { status: 'NEW', url: 'https://identity.example/?id=5' },
};

const loadDialog = () => Promise.resolve(class {});

async function finish(situation: Situation): Promise<string[]> {
  const { registrationStatus, blinking, showRegistration, isMobile, encodesWayBack } = situation;
  const seen: string[] = [];
  GlobalConfig.icParams['showRegistration'] = String(showRegistration ?? false);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: UserInfoService, useValue: {} },
      {
        provide: PlayerDialogsToken,
        useValue: {
          finishRegistration: loadDialog,
          wayOfRegistration: loadDialog,
          blinkingRegistration: loadDialog,
        },
      },
      { provide: ViewTypeService, useValue: { isViewTypeMobile: () => isMobile } },
      {
        provide: BlinkingService,
        useValue: {
          isBlinkingEnabled: () => blinking !== undefined,
          initRegistrationBlinking: () => of(blinking),
          getBlinkingRegistrationStatusSubject: () => EMPTY,
        },
      },
      {
        provide: DialogService,
        useValue: { openAlert: ({ message }: { message: string }) => seen.push(message) },
      },
      {
        provide: ModalsHelperService,
        useValue: {
          setLoadingModal: () => undefined,
          closeCurrentModal: () => undefined,
          openCustomModal: async ({ cssClass }: CustomModalOptions) => {
            seen.push(cssClass!);
            return { onDidDismiss: () => Promise.resolve() };
          },
        },
      },
      {
        provide: InAppBrowserService,
        useValue: { openExternalLinkInDefaultBrowser: (url: string) => seen.push(url) },
      },
      {
        provide: NavService,
        useValue: { getCurrentWebRedirectionUrl: () => 'https://client.example/sr?a=1&b=2' },
      },
    ],
  });
  const service = TestBed.inject(FinishRegistrationService);
  const tap = () =>
    service.goToFinishRegistration({ registrationStatus } as UserInfo, { encodesWayBack });
  // A double tap opens everything once.
  await Promise.all([tap(), tap()]);
  return seen;
}

it.each<[string, Situation, string]>([
  [
    'tells who has finished',
    { registrationStatus: null, blinking: toProvider },
    'alert.finished_registration',
  ],
  ['opens the form', { registrationStatus: 1 }, 'custom-modal finish-registration--modal'],
  [
    'lets choose between form and provider',
    { registrationStatus: 1, blinking: toProvider, showRegistration: true },
    'custom-modal custom-modal--finish-reg',
  ],
  [
    'shows a code for the phone on the desktop',
    { registrationStatus: 1, blinking: toProvider },
    'blinking-reg--modal',
  ],
  [
    'leads a phone to the provider, with the way back as it is',
    { registrationStatus: 1, blinking: toProvider, isMobile: true },
    'https://identity.example/?id=5&redirectURL=https://client.example/sr?a=1&b=2&params=status',
  ],
  [
    'encodes the way back to a payment page',
    { registrationStatus: 1, blinking: toProvider, isMobile: true, encodesWayBack: true },
    'https://identity.example/?id=5&redirectURL=https%3A%2F%2Fclient.example%2Fsr%3Fa%3D1%26b%3D2&params=status',
  ],
  [
    'asks for patience while the provider checks',
    { registrationStatus: 1, blinking: { ...toProvider, data: { status: 'PENDING' } } },
    'blinking_in_progress',
  ],
  [
    'shows why the provider refuses',
    {
      registrationStatus: 1,
      blinking: { ovixResponseStatus: 'ERROR', message: 'Try again tomorrow' },
    },
    'Try again tomorrow',
  ],
  [
    'says that the provider does not answer',
    { registrationStatus: 1, blinking: { ovixResponseStatus: 'ERROR', message: '' } },
    'account.no_answer',
  ],
])('%s', async (_, situation, shown) => {
  expect(await finish(situation)).toEqual([shown]);
});
