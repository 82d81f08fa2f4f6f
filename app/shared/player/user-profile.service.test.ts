/*
 * Checks how UserProfileService reads the stored balance choice, where the button of the approval
 * alert leads, and which answers about a withdrawal request count. setUp() replaces the dialog and
 * user services with stubs and creates the service. That creation already reads localStorage, so a
 * test stores its value first.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { AlertOptions } from '@ionic/core';
import { firstValueFrom, Subject } from 'rxjs';
import type { ActiveWithdrawalRequest } from '../../platform/account/balance-records';
import { BalanceService } from '../../platform/account/balance.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { UserService } from '../../platform/account/user.service';
import { providePlatform } from '../../platform/platform.fixture';
import { DialogService } from '../dialogs/dialog.service';
import { UserProfileService } from './user-profile.service';

function setUp({ registrationStatus = null as number | null } = {}) {
  /** The answers about the withdrawal request, in the order of the questions. */
  const answers: Subject<ActiveWithdrawalRequest | null>[] = [];
  const openAlert = vi.fn<(options: AlertOptions) => void>();
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      provideRouter([]),
      { provide: DialogService, useValue: { openAlert } },
      {
        provide: UserInfoService,
        useValue: { getIUserInfo: async () => ({ registrationStatus }) },
      },
      {
        provide: UserService,
        useValue: {
          // Each question gets a Subject of its own, so a test can answer the questions in any
          // order, or leave one open.
          getActiveWithdrawalRequest: () => {
            answers.push(new Subject());
            return answers.at(-1)!;
          },
        },
      },
    ],
  });
  return { service: TestBed.inject(UserProfileService), openAlert, answers };
}

describe('UserProfileService', () => {
  afterEach(() => localStorage.clear());

  it.each([
    { stored: null, shows: true, keeps: 'true' },
    { stored: '', shows: true, keeps: 'true' },
    { stored: 'true', shows: true, keeps: 'true' },
    { stored: 'false', shows: false, keeps: 'false' },
    { stored: 'maybe', shows: false, keeps: 'false' },
  ])('reads the stored choice $stored as $shows', async ({ stored, shows, keeps }) => {
    // null leaves the key unset, which differs from storing an empty string. Both count as shown,
    // while 'maybe' is neither empty nor 'true', so it hides the balance and is written back as
    // 'false'.
    if (stored !== null) localStorage.setItem('showBalance', stored);
    const { service } = setUp();

    service.refreshShowBalance();

    expect(await firstValueFrom(service.getShowBalanceObservable())).toBe(shows);
    expect(localStorage.getItem('showBalance')).toBe(keeps);
  });

  it.each([
    { registrationStatus: null, goHome: true, target: undefined },
    { registrationStatus: 1, goHome: true, target: undefined },
    { registrationStatus: 4, goHome: true, target: 'locale/home' },
    { registrationStatus: 4, goHome: false, target: '' },
  ])(
    'sends status $registrationStatus to $target',
    async ({ registrationStatus, goHome, target }) => {
      const { service, openAlert } = setUp({ registrationStatus });
      const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);

      await service.checkAdministrationApproval(goHome);
      // For the statuses null and 1 no alert opens, so there is no button to press and navigate
      // has no last call: the target is undefined. With status 4 the handler runs, and goHome
      // decides between the home route and ''.
      const button = openAlert.mock.lastCall?.[0].buttons?.[0];
      if (typeof button === 'object') void button.handler?.(undefined);

      expect(navigate.mock.lastCall?.[0]).toBe(target);
    },
  );

  it('forgets an older answer about the withdrawal, and asks again when the money has moved', () => {
    const { service, answers } = setUp();
    const shown: unknown[] = [];
    service
      .getActiveWithdrawalRequestAsObservable()
      .subscribe((update) => shown.push(update?.data?.amount));
    const move = (reserved: number) =>
      TestBed.inject(BalanceService).updateInternetBalance({ balance: 0, reserved });

    service.initActiveWithdrawalRequestUpdate();
    service.initActiveWithdrawalRequestUpdate('PAYOUT_ATM');
    // The second question has replaced the first, so the late null from answers[0] is dropped and
    // 500 stays. A reserved amount of 500 equals the shown one and asks nothing, which leaves two
    // questions. The leading undefined is the state before any answer.
    answers[1].next({ amount: 500 });
    answers[0].next(null);
    move(500);
    expect([shown, answers.length]).toEqual([[undefined, 500], 2]);

    // Now 0 differs from the shown 500, so the service asks a third time by itself, and the null
    // answer clears the request.
    move(0);
    answers[2].next(null);
    expect(shown).toEqual([undefined, 500, undefined]);
  });
});
