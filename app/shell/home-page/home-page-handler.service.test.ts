import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Observable, of, Subject } from 'rxjs';
import { UserInfoService } from '../../platform/account/user-info.service';
import { GlobalConfig, StartPage } from '../../platform/base/configuration/global-config';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { LobbyService } from '../../platform/casino/lobby.service';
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
      { provide: LobbyService, useValue: { getILobbiesInfo: () => lobbies } },
      { provide: ToolbarService, useValue: { findFirstLobbyImplementationAndOpen: openLobby } },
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

  it.each([
    { where: 'still waits', moves: false, opened: 1 },
    { where: 'has gone elsewhere', moves: true, opened: 0 },
  ])('opens a late lobby $opened times when the player $where', async ({ moves, opened }) => {
    const lobbies = new Subject();

    expect(start('VIRTUAL', lobbies).getRedirectRoute()).toBe('');
    if (moves) await TestBed.inject(Router).navigateByUrl('/results');
    lobbies.next(new Map());
    expect(openLobby).toHaveBeenCalledTimes(opened);
  });
});
