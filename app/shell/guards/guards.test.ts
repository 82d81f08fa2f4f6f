import { TestBed } from '@angular/core/testing';
import {
  ActivatedRouteSnapshot,
  CanActivateFn,
  convertToParamMap,
  provideRouter,
  RedirectCommand,
  RouterStateSnapshot,
  UrlTree,
} from '@angular/router';
import { AuthenticatedGuard } from '../../platform/account/authenticated.guard';
import { BankPayinGuard } from '../../platform/account/bank-payin.guard';
import { UserAccountPauseService } from '../../platform/account/user-account-pause.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { DomainService } from '../../platform/base/configuration/domain.service';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { MobileViewGuard } from '../../platform/start-up/mobile-view.guard';
import { InAppBrowserService } from '../../shared/links/in-app-browser.service';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { PushMessagesToken } from '../../shared/push-messages';
import { HomePageHandlerService } from '../home-page/home-page-handler.service';
import { HomeRedirectGuard } from './home-redirect.guard';
import { IosExternalCasinoGuard } from './ios-external-casino.guard';
import { SelfExcludeGuard } from './self-exclude.guard';
import { TransferGuard } from './transfer.guard';

interface World {
  /** null when nobody is logged in. */
  player?: { registrationStatus: number | null; selfExcluded?: boolean } | null;
  paused?: boolean;
  icParams?: Record<string, string>;
  mobile?: boolean;
  iosApp?: boolean;
  startPage?: string;
}

const finished = { registrationStatus: null };

const activateAccount = vi.fn();
const openOutside = vi.fn();

/** What the guard answers: true, false or the address it leads to. */
async function ask(guard: CanActivateFn, world: World, address = '/'): Promise<string | boolean> {
  const { player = null, startPage = '' } = world;
  const isAuthenticated = () => player !== null;
  Object.assign(GlobalConfig, { icParams: world.icParams ?? {} });
  const fakes = new Map<unknown, object>([
    [AuthStateService, { isAuthenticated, getToken: () => 'a&b', getUtkn: () => 'u/1' }],
    [UserInfoService, { getIUserInfo: async () => player }],
    [UserAccountPauseService, { isAccountPaused: async () => ({ isPaused: world.paused }) }],
    [ViewTypeService, { isViewTypeMobile: () => world.mobile }],
    [UtilsService, { isNative: () => world.iosApp, isPlatformIos: () => world.iosApp }],
    [DomainService, { getOvix2Address: () => 'https://web.example/' }],
    [InAppBrowserService, { openExternalLinkInDefaultBrowser: openOutside }],
    [
      HomePageHandlerService,
      { isAuthenticated, activateAccount, getRedirectRoute: () => startPage },
    ],
  ]);
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: PushMessagesToken, useValue: null },
      ...[...fakes].map(([provide, useValue]) => ({ provide, useValue })),
    ],
  });
  const query = Object.fromEntries(new URL(address, 'https://client.example').searchParams);
  const route = { queryParamMap: convertToParamMap(query) } as ActivatedRouteSnapshot;
  const answer = await TestBed.runInInjectionContext(() =>
    guard(route, { url: address } as RouterStateSnapshot),
  );
  const redirect = answer instanceof RedirectCommand ? answer.redirectTo : answer;
  return redirect instanceof UrlTree ? redirect.toString() : redirect === true;
}

describe('guards', () => {
  beforeEach(() => vi.clearAllMocks());

  it.each<{ name: string; guard: CanActivateFn; world: World; answer: string | boolean }>([
    { name: 'visitor', guard: AuthenticatedGuard, world: {}, answer: '/locale/login' },
    { name: 'player', guard: AuthenticatedGuard, world: { player: finished }, answer: true },
    { name: 'desktop', guard: MobileViewGuard, world: { mobile: false }, answer: '/locale/home' },
    {
      name: 'desktop with transfers',
      guard: TransferGuard,
      world: { mobile: false },
      answer: '/locale/bank-payout',
    },
    { name: 'phone', guard: MobileViewGuard, world: { mobile: true }, answer: true },
    {
      name: 'unfinished player who pays in',
      guard: BankPayinGuard,
      world: { player: { registrationStatus: 1 } },
      answer: true,
    },
    {
      name: 'paused player who pays in',
      guard: BankPayinGuard,
      world: { player: finished, paused: true },
      answer: '/locale/home',
    },
    {
      name: 'self-excluded player who pays in',
      guard: BankPayinGuard,
      world: { player: { ...finished, selfExcluded: true } },
      answer: '/locale/home',
    },
    {
      name: 'player who excludes himself',
      guard: SelfExcludeGuard,
      world: { player: finished, icParams: { self_exclude_enable: 'true' } },
      answer: true,
    },
    {
      name: 'unfinished player who excludes himself',
      guard: SelfExcludeGuard,
      world: { player: { registrationStatus: 1 }, icParams: { self_exclude_enable: 'true' } },
      answer: false,
    },
    {
      name: 'self-exclusion switched off',
      guard: SelfExcludeGuard,
      world: { player: finished },
      answer: false,
    },
    {
      name: 'visitor at home',
      guard: HomeRedirectGuard,
      world: { startPage: '/sr/uzivo' },
      answer: true,
    },
    {
      name: 'player at home',
      guard: HomeRedirectGuard,
      world: { player: finished, startPage: '/sr/uzivo' },
      answer: '/sr/uzivo',
    },
    {
      name: 'player whose start page is not known yet',
      guard: HomeRedirectGuard,
      world: { player: finished },
      answer: true,
    },
  ])('$name: $answer', async ({ guard, world, answer }) => {
    expect(await ask(guard, world)).toBe(answer);
  });

  it('activates an account only with both values of the mail', async () => {
    const world = { startPage: '/sr/ponuda' };

    expect(await ask(HomeRedirectGuard, world, '/sr?id=7')).toBe(true);
    expect(activateAccount).not.toHaveBeenCalled();
    TestBed.resetTestingModule();
    expect(await ask(HomeRedirectGuard, world, '/sr?id=7&em=x')).toBe('/sr/ponuda');
    expect(activateAccount).toHaveBeenCalledExactlyOnceWith('7', 'x');
  });

  it.each([
    { name: 'browser', iosApp: false, player: null, opened: null },
    { name: 'iOS visitor', iosApp: true, player: null, opened: '' },
    { name: 'iOS player', iosApp: true, player: finished, opened: '?token=a%26b&utkn=u%2F1' },
  ])('a casino page for $name', async ({ iosApp, player, opened }) => {
    const world = { iosApp, player, icParams: { iosExternalOpenning: 'true' } };

    expect(await ask(IosExternalCasinoGuard, world, '/sr/lobby-classic')).toBe(opened === null);
    if (opened === null) expect(openOutside).not.toHaveBeenCalled();
    else {
      expect(openOutside).toHaveBeenCalledExactlyOnceWith(
        `https://web.example/sr/lobby-classic${opened}`,
      );
    }
  });
});
