/*
 * Plays a visit to a game page, the leaving and the return, and checks that the return waits for a
 * fresh lookup. Two subjects stand for the address and the answer of the lobby, so the test
 * decides when each arrives. The page is cut down to one word for its state, which is read after
 * each step.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { Subject } from 'rxjs';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import { HomeNavigationToken } from '../../platform/base/page/home-navigation';
import type { CasinoGame } from '../../platform/casino/casino-game';
import { LobbyService } from '../../platform/casino/lobby.service';
import { TableLimitsService } from '../../platform/casino/table-limits.service';
import { NativeBridge } from '../../platform/native/native-bridge';
import { MetaService } from '../../platform/start-up/meta.service';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { LobbyGameViewComponent } from './lobby-game-view.component';

it('lets a game to which the player comes back start only with the new answer', async () => {
  // Plain subjects keep nothing for late subscribers: the second lookup gets no answer until
  // `answer` is called again.
  const addresses = new Subject();
  const answers = new Subject<Partial<CasinoGame>>();
  const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(ActivatedRoute, { paramMap: addresses }),
      provide(LobbyService, { getGameByGid: () => answers }),
      provide(MetaService, { nameChoice: () => undefined }),
      provide(UtilsService, { isApplication: () => false }),
      ...[HomeNavigationToken, NativeBridge, ScriptLoaderService, TableLimitsService].map((token) =>
        provide(token, {}),
      ),
    ],
  });
  // One word takes the place of the real template, so the game wrapper and what it injects are not
  // needed.
  TestBed.overrideComponent(LobbyGameViewComponent, {
    set: {
      template: "{{ isShown() ? (found() ? 'game' : 'wait') : 'hidden' }}",
      imports: [],
      styleUrl: undefined,
    },
  });
  // The component subscribes to the address while it is created, so this has to come before the
  // first `open`, whose address would otherwise be lost.
  const fixture = TestBed.createComponent(LobbyGameViewComponent);
  const shown = async () => {
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).textContent;
  };
  const open = () => {
    addresses.next(convertToParamMap({ gameId: '7', gameName: 'sky-rush' }));
    fixture.componentInstance.ionViewWillEnter();
  };
  // The name has to match the `sky-rush` of the address. The empty `limits` array is truthy, so
  // the lookup does not turn to the table limits, which are an empty object here.
  const answer = () => answers.next({ gid: 7, gameName: 'Sky Rush', limits: [] });

  open();
  answer();
  expect(await shown()).toBe('game');
  fixture.componentInstance.ionViewWillLeave();
  expect(await shown()).toBe('hidden');

  open();
  // `found` would still hold the first answer here if each lookup did not begin with undefined.
  expect(await shown()).toBe('wait');
  answer();
  expect(await shown()).toBe('game');
});
