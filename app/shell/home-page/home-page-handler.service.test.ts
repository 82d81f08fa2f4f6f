import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Observable, of, Subject } from 'rxjs';
import { UserInfoService } from '../../platform/account/user-info.service';
import { GlobalConfig, StartPage } from '../../platform/base/configuration/global-config';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { RouterService } from '../../platform/start-up/router.service';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { AppNavigationRoutes, AppRouteMap } from '../../shared/routes/app-navigation-routes';
import { HomePageHandlerService } from './home-page-handler.service';

const openLobby = vi.fn();

function start(startPage: StartPage | undefined, lobbies: Observable<unknown>) {
  GlobalConfig.homePageConfig = startPage;
  openLobby.mockClear();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: AuthStateService, useValue: {} },
      { provide: UserInfoService, useValue: {} },
      {
        provide: ToolbarService,
        useValue: {
          awaitLobbies: () => lobbies,
          findFirstLobbyImplementationAndOpen: openLobby,
        },
      },
    ],
  });
  // All tests share the path templates, and another test may have left them in another language.
  const table = [{ path: '**', children: [] }];
  TestBed.inject(RouterService).setupRouter(table, AppNavigationRoutes, AppRouteMap, 'en');
  return TestBed.inject(HomePageHandlerService);
}

describe('the start page', () => {
  it.each<{ startPage?: StartPage; address: string; lobby?: string }>([
    { startPage: undefined, address: '/en/offer' },
    { startPage: 'LIVE', address: '/en/live-offer' },
    { startPage: 'TOURNAMENTS', address: '/en/tournaments' },
    { startPage: 'CASINO_SLOT', address: '/en/lobby-classic', lobby: 'classic' },
    { startPage: 'CASINO_LIVE', address: '/en/lobby-live', lobby: 'live' },
    { startPage: 'VIRTUAL', address: '/en/lobby-virtual', lobby: 'virtual' },
  ])('$startPage: $address', ({ startPage, address, lobby }) => {
    expect(start(startPage, of(new Map())).getRedirectRoute()).toBe(address);
    expect(openLobby.mock.calls.map(([implementation]: unknown[]) => implementation)).toEqual(
      lobby ? [lobby] : [],
    );
  });

  it('opens a lobby as soon as the lobbies have come', () => {
    const lobbies = new Subject();

    expect(start('VIRTUAL', lobbies).getRedirectRoute()).toBe('');
    lobbies.next(new Map());
    expect(openLobby).toHaveBeenCalledOnce();
  });
});
