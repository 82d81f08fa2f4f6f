import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { of, Subject } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { LobbyInfoMap } from '../casino/lobby-info';
import { LobbyService } from '../casino/lobby.service';
import { ToolbarItem, ToolbarRouteMap } from './toolbar-item';
import { ToolbarService } from './toolbar.service';

const lobbies: LobbyInfoMap = new Map([
  ['VIP', { code: 'VIP', name: 'VIP', implementationName: 'live' }],
  ['LIVE', { code: 'LIVE', name: 'Live', implementationName: 'live' }],
]);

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

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpClient, useValue: {} },
        { provide: DomainService, useValue: { getAddress: () => '' } },
        { provide: LobbyService, useValue: { getILobbiesInfo: () => of(lobbies) } },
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
    [
      'nowhere, and says so',
      { type: 'LOBBY', params: { LOBBY_CODE: 'POKER' } },
      { header: 'toolbar.unavailable', message: 'toolbar.unavailable_text' },
    ],
  ])('opens %s', (_, item, event) => {
    toolbarService.processToolbarNavigation(slot(item));
    expect(events).toEqual([event]);
  });

  it('opens the lobby that is chosen last before the lobbies have come', () => {
    const coming = new Subject<LobbyInfoMap>();
    vi.spyOn(TestBed.inject(LobbyService), 'getILobbiesInfo').mockReturnValue(coming);
    for (const LOBBY_CODE of ['LIVE', 'VIP']) {
      toolbarService.processToolbarNavigation(slot({ type: 'LOBBY', params: { LOBBY_CODE } }));
    }
    expect(events).toEqual([]);
    coming.next(lobbies);
    expect(events).toEqual(['sr/lobby-live;lobbyCode=VIP']);
  });

  it('opens the start lobby at the address to which the start page leads', () => {
    toolbarService.findFirstLobbyImplementationAndOpen('live', lobbies);
    expect(events).toEqual(['sr/lobby-live']);
  });
});
