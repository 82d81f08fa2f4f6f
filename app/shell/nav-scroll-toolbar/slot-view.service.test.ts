import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { UserInfoService } from '../../platform/account/user-info.service';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { ImageService } from '../../platform/content/image.service';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { PlatformService } from '../../shared/platform-checks/platform.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { ShownPageService } from '../shown-page/shown-page.service';
import { SlotViewService } from './slot-view.service';

const { LOBBY_LIVE, OFFER } = AppNavigationRoutes;

afterEach(() => (GlobalConfig.homePageConfig = undefined));

it.each([
  { who: 'a visitor', isPlayer: false, isIos: false, marked: OFFER },
  { who: 'a player who starts in the casino', isPlayer: true, isIos: false, marked: LOBBY_LIVE },
  { who: 'the same player in the app for iOS', isPlayer: true, isIos: true, marked: OFFER },
])('on the login page, $who finds $marked marked', ({ isPlayer, isIos, marked }) => {
  const player = new BehaviorSubject<object | null>(null);
  const provide = (provide: unknown, useValue = {}) => ({ provide, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(ImageService),
      provide(ToolbarService),
      provide(UserInfoService, { getUserInfoSubs: () => player }),
      provide(AuthStateService, { isAuthenticated: () => isPlayer }),
      provide(PlatformService, { isIosApplication: () => isIos }),
      provide(ShownPageService, { page: () => ({ address: '/sr/prijava', origin: 'LOGIN' }) }),
    ],
  });
  const slots = [OFFER, LOBBY_LIVE].map((url) => ({
    type: url === OFFER ? 'DEFAULT' : 'LOBBY',
    caption: '',
    iconId: '',
    params: null,
    url,
  }));
  const service = TestBed.inject(SlotViewService);
  service.markedPage();
  // After a login in another tab, the start page comes later than the session.
  GlobalConfig.homePageConfig = 'CASINO_LIVE';
  player.next({});
  const found = slots.filter((slot) => service.checkIfSelected(slot, slots));
  expect(found.map(({ url }) => url)).toEqual([marked]);
});
