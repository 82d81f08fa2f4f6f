import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, Subject } from 'rxjs';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import type { CasinoGame } from '../../platform/casino/casino-game';
import type { GameStartState } from '../../platform/casino/game-start';
import { GameplayService } from '../../platform/casino/gameplay.service';
import { LobbyService } from '../../platform/casino/lobby.service';
import { CasinoGameExternalImageService } from '../../platform/content/casino-game-external-image.service';
import { PreviousRouteService } from '../../platform/start-up/previous-route.service';
import { WayBackService } from '../../shared/links/way-back.service';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { JackpotNotificationsService } from '../jackpots/jackpot-notifications.service';
import { GameLaunchService } from '../launch/game-launch.service';
import { LobbyHandlerService } from '../state/lobby-handler.service';
import { LobbyNavigationService } from '../state/lobby-navigation.service';
import { RealFullScreenService } from '../state/real-full-screen.service';
import { CasinoGameWrapperComponent } from './casino-game-wrapper.component';

const game = {
  gid: 7,
  provider: 'KETTLE',
  demoAvailable: true,
  type: { value: 'slot' },
} as CasinoGame;

/** The page of a game. What it tells: the obstacle, whether it is slow, and whether it was left. */
function open(isLoggedIn: boolean, way: { demo?: boolean } = { demo: false }) {
  const session = signal(isLoggedIn);
  const ended = new Subject<void>();
  const calls: string[] = [];
  const starts = new Subject<{ state?: GameStartState }>();
  const leaveFor = vi.fn();
  const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(GameplayService, {
        navigateObservable: () => starts,
        loginAndStartProvider: (isForFun: boolean) =>
          calls.push(isForFun ? 'start for fun' : 'start'),
        cancelStart: () => calls.push('cancel'),
      }),
      provide(AuthStateService, { isAuthenticated: session, ended }),
      provide(ViewTypeService, { isViewTypeMobile: () => false, isViewTypeDesktop: () => true }),
      provide(LobbyService, { getILobbiesInfo: () => EMPTY }),
      provide(LobbyHandlerService, { getLobbyStateSnapshotValue: () => null }),
      provide(RealFullScreenService, { updateDisplayFullScreen: () => undefined }),
      provide(ScriptLoaderService, { loadSportradarCasinoGamePreview: () => undefined }),
      provide(JackpotNotificationsService, { getJackpotWinEventObservable: () => EMPTY }),
      provide(PreviousRouteService, {}),
      provide(WayBackService, { leaveFor }),
      provide(UtilsService, { isFullScreen: () => null }),
      ...[GameLaunchService, LobbyNavigationService, CasinoGameExternalImageService].map((token) =>
        provide(token, {}),
      ),
    ],
  });
  TestBed.overrideComponent(CasinoGameWrapperComponent, {
    set: { template: '{{ obstacle() }} {{ isSlow() }}', imports: [], styleUrl: undefined },
  });
  const fixture = TestBed.createComponent(CasinoGameWrapperComponent);
  fixture.componentRef.setInput('game', game);
  fixture.componentRef.setInput('demo', way.demo);
  const shown = async (afterMs = 0) => {
    await vi.advanceTimersByTimeAsync(afterMs);
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).textContent.trim();
  };
  return { session, ended, starts, calls, leaveFor, shown };
}

beforeEach(() => vi.useFakeTimers());

it('tells that the game needs a login, for as long as it does', async () => {
  const { starts, leaveFor, shown } = open(false);
  await shown();
  expect(await shown(60_000)).toBe('needs-login false');
  starts.next({});
  expect(await shown()).toBe('needs-login false');
  expect(leaveFor).not.toHaveBeenCalled();

  TestBed.resetTestingModule();
  const other = open(false);
  await other.shown();
  other.session.set(true);
  expect(await other.shown()).toBe('false');
});

it.each([
  { way: 'by its address', demo: undefined, starts: ['start for fun', 'start'] },
  { way: 'for fun', demo: true, starts: ['start for fun'] },
])('that a visitor has opened $way begins as $starts when he logs in', async (given) => {
  const { session, calls, shown } = open(false, { demo: given.demo });
  await shown();
  session.set(true);
  await shown();
  expect(calls).toEqual(given.starts);
});

it('offers the way back when the start gets no answer', async () => {
  const { shown } = open(true);
  await shown();
  expect(await shown(5000)).toBe('false');
  expect(await shown(6000)).toBe('true');
});

it.each([
  { name: 'that runs', isRunning: true },
  { name: 'that is about to start', isRunning: false },
])(
  'ends a game $name, and starts it anew, when the next player takes over in the same moment',
  async ({ isRunning }) => {
    const { session, ended, starts, calls, shown } = open(true);
    await shown();
    const state = { url: 'https://games.example/7', provider: 'KETTLE', gameType: 'slot' };
    if (isRunning) starts.next({ state });
    await shown();

    session.set(false);
    ended.next();
    session.set(true);
    await shown();
    expect(calls).toEqual(['start', 'cancel', 'start']);
  },
);
