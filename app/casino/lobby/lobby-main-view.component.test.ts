/*
 * Plays one order of events by hand: the player leaves, the lobbies arrive, and he comes back. The
 * stored place is read from `LobbyHandlerService` after each half, first expected empty and then
 * naming the lobby.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { BehaviorSubject, ReplaySubject } from 'rxjs';
import type { LobbyInfoMap } from '../../platform/casino/lobby-info';
import { LobbyService } from '../../platform/casino/lobby.service';
import { BreadcrumbsService } from '../../shared/breadcrumbs/breadcrumbs.service';
import { LobbyHandlerService } from '../state/lobby-handler.service';
import { LobbyMainViewComponent } from './lobby-main-view.component';

it('puts a player who leaves before the lobbies are known into none, until he comes back', () => {
  const paramMap = new BehaviorSubject(convertToParamMap({}));
  // Unlike the `BehaviorSubject` above, it holds no value at first, so the test decides when the
  // lobbies become known.
  const lobbies = new ReplaySubject<LobbyInfoMap>(1);
  const snapshot = { data: { implementationName: 'live' }, paramMap: paramMap.value };
  TestBed.configureTestingModule({
    providers: [
      { provide: ActivatedRoute, useValue: { paramMap, snapshot } },
      { provide: LobbyService, useValue: { getILobbiesInfo: () => lobbies } },
      { provide: BreadcrumbsService, useValue: {} },
    ],
  });
  TestBed.overrideComponent(LobbyMainViewComponent, { set: { template: '', imports: [] } });
  const page = TestBed.createComponent(LobbyMainViewComponent).componentInstance;
  // A function, so that each `expect` reads the state anew.
  const place = () => TestBed.inject(LobbyHandlerService).getLobbyStateSnapshotValue()?.lobbyCode;

  page.ionViewWillLeave();
  lobbies.next(new Map([['LIVE', { code: 'LIVE', name: '', implementationName: 'live' }]]));
  expect(place()).toBeUndefined();

  paramMap.next(convertToParamMap({}));
  page.ionViewWillEnter();
  expect(place()).toBe('LIVE');
});
