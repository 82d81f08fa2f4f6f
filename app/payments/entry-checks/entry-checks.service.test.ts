import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { BlinkingService } from '../../platform/account/blinking.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { FinishRegistrationService } from '../../shared/player/finish-registration.service';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import { UserProfileService } from '../../shared/player/user-profile.service';
import { EntryChecksService } from './entry-checks.service';

interface Alert {
  subHeader: string;
  buttons: { handler(): void }[];
}

/** What a player meets on a payment page, in order; he presses each button. */
async function enter(
  player: object | null,
  { needsIdentity = false, hasBlinking = false, isDesktop = false } = {},
) {
  const met: string[] = [];
  const go = async (path: string) => void met.push(path);
  const parts = [
    [UserInfoService, { getIUserInfo: async () => player }],
    [ViewTypeService, { isViewTypeMobile: () => !isDesktop }],
    [UserProfileService, { checkAdministrationApproval: () => go('waits for approval') }],
    [LoginHandlerService, { logInToGoOn: () => go('login') }],
    [BlinkingService, { isBlinkingEnabled: () => hasBlinking }],
    [NavController, { navigateRoot: go, navigateForward: go }],
    [
      FinishRegistrationService,
      {
        goToFinishRegistration: async () => {
          met.push('registration');
          return { onDidDismiss: async () => undefined };
        },
      },
    ],
    [
      DialogService,
      {
        openAlert: async ({ subHeader, buttons: [button] }: Alert) => {
          met.push(subHeader);
          button.handler();
        },
      },
    ],
  ] as const;
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      ...parts.map(([provide, useValue]) => ({ provide, useValue })),
    ],
  });
  await TestBed.inject(EntryChecksService).check({ needsIdentity });
  await new Promise((done) => setTimeout(done));
  return met;
}

const finish = ['finish_registration.necessity', 'registration'];

it.each([
  { name: 'a complete player', player: { registrationStatus: null }, meets: [] },
  { name: 'nobody', player: null, meets: ['login'] },
  {
    name: 'after the first step',
    player: { registrationStatus: 1 },
    meets: [...finish, 'locale/user-bank'],
  },
  {
    name: 'after the first step, on the desktop',
    player: { registrationStatus: 1 },
    options: { isDesktop: true },
    meets: [...finish, 'locale/home'],
  },
  {
    name: 'after the first step, with an outside provider',
    player: { registrationStatus: 1 },
    options: { hasBlinking: true },
    meets: [...finish, 'locale/home'],
  },
  { name: 'not approved yet', player: { registrationStatus: 4 }, meets: ['waits for approval'] },
  {
    name: 'without a proven identity, paying in',
    player: { registrationStatus: null, documentStatus: 0 },
    meets: [],
  },
  {
    name: 'without a proven identity, paying out',
    player: { registrationStatus: null, documentStatus: 0 },
    options: { needsIdentity: true },
    meets: ['identity-verification.necessity', 'locale/profile-identity-verification'],
  },
])('$name meets $meets', async ({ player, options, meets }) => {
  expect(await enter(player, options)).toEqual(meets);
});
