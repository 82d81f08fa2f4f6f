import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { ReplaySubject } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { LobbyInfoMap } from '../casino/lobby-info';
import { LobbyService } from '../casino/lobby.service';
import { ToolbarItem, ToolbarRouteMap } from './toolbar-item';
import { ToolbarService } from './toolbar.service';

const lobbies: LobbyInfoMap = new Map([
  ['VIP', { code: 'VIP', name: 'VIP', implementationName: 'live' }],
  ['LIVE', { code: 'LIVE', name: 'Live', implementationName: 'live' }],
]);

const unavailable = { header: 'toolbar.unavailable', message: 'toolbar.unavailable_text' };

const slot = (item: Partial<ToolbarItem>): ToolbarItem => ({
  type: 'OTHER',
  caption: '',
  iconId: '',
  params: null,
  ...item,
});

describe('ToolbarService', () => {
  let toolbarService: ToolbarService;
  let events: unknown[];
  let loaded: ReplaySubject<LobbyInfoMap>;

  beforeEach(() => {
    loaded = new ReplaySubject(1);
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', children: [] }]),
        { provide: HttpClient, useValue: {} },
        { provide: DomainService, useValue: { getAddress: () => '' } },
        { provide: LobbyService, useValue: { getILobbiesInfo: () => loaded } },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
      ],
    });
    toolbarService = TestBed.inject(ToolbarService);
    toolbarService.init({ lobby: { live: 'sr/lobby-live' } } as ToolbarRouteMap);
    events = [];
    toolbarService.navigateObservable().subscribe((event) => events.push(event));
    toolbarService.getAlertSubject().subscribe((alert) => events.push(alert));
  });

  it.each<[string, Partial<ToolbarItem>, unknown]>([
    [
      'a lobby with its code, which the lobby page needs',
      { type: 'LOBBY', params: { LOBBY_CODE: 'VIP' } },
      'sr/lobby-live;lobbyCode=VIP',
    ],
    [
      'the address that the operator has written',
      { url: 'https://example.com/' },
      'https://example.com/',
    ],
    ['nowhere, and says so', { type: 'LOBBY', params: { LOBBY_CODE: 'POKER' } }, unavailable],
  ])('opens %s', (_, item, event) => {
    loaded.next(lobbies);
    toolbarService.processToolbarNavigation(slot(item));
    expect(events).toEqual([event]);
  });

  describe('before the lobbies have come', () => {
    const tap = (LOBBY_CODE: string) =>
      toolbarService.processToolbarNavigation(slot({ type: 'LOBBY', params: { LOBBY_CODE } }));

    it('opens the lobby that was tapped last, also when another page was still opening', async () => {
      const otherPage = TestBed.inject(Router).navigateByUrl('/results');
      for (const code of ['LIVE', 'VIP']) tap(code);
      await otherPage;
      expect(events).toEqual([]);
      loaded.next(lobbies);
      expect(events).toEqual(['sr/lobby-live;lobbyCode=VIP']);
    });

    it('forgets the lobby when the player goes elsewhere', async () => {
      tap('VIP');
      await TestBed.inject(Router).navigateByUrl('/results');
      loaded.next(lobbies);
      expect(events).toEqual([]);
    });

    it('says so when they do not come', () => {
      vi.useFakeTimers();
      tap('VIP');
      vi.advanceTimersByTime(8000);
      expect(events).toEqual([unavailable]);
    });
  });

  it('opens the start lobby at the address to which the start page leads', () => {
    toolbarService.findFirstLobbyImplementationAndOpen('live', lobbies);
    expect(events).toEqual(['sr/lobby-live']);
  });
});
