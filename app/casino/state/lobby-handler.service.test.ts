import { TestBed } from '@angular/core/testing';
import { LobbyHandlerService } from './lobby-handler.service';

const slots = {
  lobbyCode: 'SLOTS',
  implementationName: 'classic',
  roomCode: null,
  roomLabel: null,
  tag: null,
};

describe('LobbyHandlerService', () => {
  afterEach(() => localStorage.clear());

  it.each([
    { name: 'first start', stored: null, state: null },
    { name: 'return to a lobby', stored: JSON.stringify(slots), state: slots },
    { name: 'return after the lobby was left', stored: 'null', state: null },
    { name: 'unreadable text', stored: '{"lobbyCode":', state: null },
  ])('$name', ({ stored, state }) => {
    if (stored !== null) localStorage.setItem('lobbyState', stored);
    expect(TestBed.inject(LobbyHandlerService).getLobbyStateSnapshotValue()).toEqual(state);
  });

  it('keeps each state for the next start and tells it once', () => {
    const service = TestBed.inject(LobbyHandlerService);
    const told: unknown[] = [];
    service.getLobbyStateObservable().subscribe((state) => told.push(state));

    service.setLobbyStateObservable(slots);
    expect(localStorage.getItem('lobbyState')).toBe(JSON.stringify(slots));
    service.setLobbyStateObservable(null);
    service.setLobbyStateObservable(null);
    expect(localStorage.getItem('lobbyState')).toBe('null');
    expect(told).toEqual([null, slots, null]);
  });
});
