import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { of, Subject } from 'rxjs';
import { BlinkingService } from '../../../platform/account/blinking.service';
import type { GiftState } from '../../../platform/account/gift-records';
import { GiftService } from '../../../platform/account/gift.service';
import { NotificationService } from '../../../platform/account/notification.service';
import { UserAccountPauseService } from '../../../platform/account/user-account-pause.service';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { ScriptLoaderService } from '../../../platform/base/outside/script-loader.service';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { PreviousRouteService } from '../../../platform/start-up/previous-route.service';
import { FinishRegistrationService } from '../../../shared/player/finish-registration.service';
import { UserProfileService } from '../../../shared/player/user-profile.service';
import { UserProfileOptionsComponent } from './user-profile-options.component';

interface World {
  mobile?: boolean;
  /** Name of the list beside the account pages; not set in the popover. */
  type?: string;
  registrationStatus?: number | null;
  blinking?: boolean;
  paused?: boolean;
  gifts?: GiftState;
  unread?: number;
  icParams?: Record<string, string>;
  address?: string;
}

async function showOptions(world: World) {
  const dismiss = vi.fn();
  const navigateForward = vi.fn<(path: string) => void>();
  const checkAdministrationApproval = vi.fn();
  const goToFinishRegistration = vi.fn();
  const pauseChanges = new Subject<void>();
  const { registrationStatus = null, gifts = { count: 0, active: false } } = world;
  GlobalConfig.icParams = world.icParams ?? {};
  const fakes = new Map<unknown, object>([
    [IonModalToken, { dismiss }],
    [NavController, { navigateForward }],
    [BlinkingService, { isBlinkingEnabled: () => world.blinking ?? false }],
    [FinishRegistrationService, { goToFinishRegistration }],
    [GiftService, { giftsState: gifts }],
    [NotificationService, { getUnreadNotifications: () => of(world.unread ?? 0) }],
    [
      UserAccountPauseService,
      { pauseChanges, isAccountPaused: async () => ({ isPaused: world.paused }) },
    ],
    [UserInfoService, { getUserInfoSubs: () => of({ registrationStatus }) }],
    [UserProfileService, { getFTNotificationsAsObs: () => of(0), checkAdministrationApproval }],
    [PreviousRouteService, { getCurrentUrl: () => world.address ?? '/' }],
    [ViewTypeService, { isViewTypeMobile: () => world.mobile ?? false }],
    [ScriptLoaderService, { hasFastTrackInbox: () => false }],
  ]);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService({ lang: 'en' }),
      ...[...fakes].map(([provide, useValue]) => ({ provide, useValue })),
    ],
  });
  const fixture = TestBed.createComponent(UserProfileOptionsComponent);
  fixture.componentRef.setInput('isProfileDetails', world.type !== undefined);
  fixture.componentRef.setInput('type', world.type ?? '');
  await fixture.whenStable();
  const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  /** The player's pause begins or ends while he sees the options. */
  const changePause = (paused: boolean) => {
    world.paused = paused;
    pauseChanges.next();
  };
  return {
    buttons,
    changePause,
    dismiss,
    navigateForward,
    checkAdministrationApproval,
    goToFinishRegistration,
  };
}

describe('UserProfileOptionsComponent', () => {
  beforeEach(() => {
    GlobalConfig.parameterValueMap = { OVIX_ENABLE_PAYOUT_BETTING_SHOP: { value: true } };
  });
  afterEach(() => {
    GlobalConfig.icParams = {};
    GlobalConfig.parameterValueMap = {};
  });

  const phoneList = [
    'pio-profile-bank--deposit',
    'pio-profile-history',
    'pio-account-notifications',
    'pio-profile-user-account',
    'pio-profile-settings',
  ];

  it.each<World & { name: string; options: string[] }>([
    { name: 'the phone', mobile: true, options: phoneList },
    { name: 'the phone beside a page', mobile: true, type: 'profile-bank', options: phoneList },
    {
      name: 'the popover on the desktop',
      options: ['pio-account-user-details', 'profile_menu.played_tickets'],
    },
    { name: 'a desktop page without list', type: 'other', options: [] },
    {
      name: 'a player without extras',
      type: 'user-account',
      options: [
        'pio-account-user-details',
        'pio-account-identity',
        'profile_menu.limits',
        'pio-account-notifications',
      ],
    },
    {
      name: 'a player before the second step',
      type: 'user-account',
      registrationStatus: 1,
      icParams: { self_exclude_enable: 'true' },
      options: ['pio-account-user-details', 'profile_menu.limits', 'pio-account-notifications'],
    },
    {
      name: 'a player with everything',
      type: 'user-account',
      unread: 3,
      gifts: { count: 2, active: true },
      icParams: { self_exclude_enable: 'true', showReferrals: 'true', mlmPromoSlug: 'invite' },
      options: [
        'pio-account-user-details',
        'pio-account-identity',
        'profile_menu.limits',
        'self_excluded.title',
        'pio-account-notifications 3',
        'gather_the_team global.new',
        'gifts.title',
      ],
    },
    {
      name: 'a player on a break, without what invites to play',
      mobile: true,
      paused: true,
      icParams: { showReferrals: 'true', mlmPromoSlug: 'invite' },
      options: phoneList,
    },
  ])('lists the options of $name', async ({ options, ...world }) => {
    const { buttons } = await showOptions(world);

    const shown = buttons.map((button) =>
      [...button.querySelectorAll('span')].map((span) => span.textContent.trim()).join(' '),
    );
    expect(shown).toEqual(options);
  });

  it.each([
    { registrationStatus: null, leadsTo: 'locale/user-bank' },
    { registrationStatus: 1, leadsTo: 'locale/user-finish-registration' },
    { registrationStatus: 1, blinking: true, leadsTo: 'choice of the way' },
    { registrationStatus: 4, blinking: true, leadsTo: 'approval alert' },
  ])('leads from the bank to $leadsTo', async ({ leadsTo, ...world }) => {
    const options = await showOptions({ mobile: true, ...world });

    options.buttons[0].click();

    const ways = [
      ...options.navigateForward.mock.calls.flat(),
      ...options.goToFinishRegistration.mock.calls.map(() => 'choice of the way'),
      ...options.checkAdministrationApproval.mock.calls.map(() => 'approval alert'),
    ];
    expect(ways).toEqual([leadsTo]);
    expect(options.dismiss).toHaveBeenCalledOnce();
  });

  it.each([
    { name: 'to the promotion about it', promotion: 'invite', ways: ['/locale/promo/invite-en'] },
    { name: 'nowhere without a promotion, as it is not there', promotion: '', ways: [] },
  ])('leads from the invitation of friends $name', async ({ promotion, ways }) => {
    const icParams = { showReferrals: 'true', mlmPromoSlug: promotion };
    const { buttons, navigateForward } = await showOptions({ mobile: true, icParams });

    buttons.find(({ textContent }) => textContent.includes('gather_the_team'))?.click();

    expect(navigateForward.mock.calls.flat()).toEqual(ways);
  });

  it('bars a player from paying in, and from nothing else, until his pause ends', async () => {
    const { buttons, changePause } = await showOptions({ type: 'profile-bank', paused: true });
    const barred = () => buttons.map((button) => button.disabled);
    expect(barred()).toEqual([true, false, false]);

    changePause(false);

    await vi.waitFor(() => expect(barred()).toEqual([false, false, false]));
  });

  it.each([
    { address: '/locale/bank-payin', marked: 0 },
    { address: '/locale/bank-payin/card-payment/success?id=7', marked: 0 },
    { address: '/locale/bank-payout/payout-atm', marked: 1 },
    { address: '/locale/bank-history/transactions', marked: 2 },
    { address: '/locale/profile-details', marked: -1 },
  ])('marks the entry of $address', async ({ address, marked }) => {
    const { buttons } = await showOptions({ type: 'profile-bank', address });

    expect(buttons.map((button) => button.ariaCurrent === 'page')).toEqual(
      [0, 1, 2].map((entry) => entry === marked),
    );
  });
});
