import { TestBed } from '@angular/core/testing';
import { LobbyHandlerService } from './lobby-handler.service';
import { LobbySearchService } from './lobby-search.service';

beforeEach(() => {
  vi.useFakeTimers();
  const useValue = { getLobbyStateSnapshotValue: () => null };
  TestBed.configureTestingModule({ providers: [{ provide: LobbyHandlerService, useValue }] });
});
afterEach(() => vi.useRealTimers());

function listen() {
  const service = TestBed.inject(LobbySearchService);
  const terms: string[] = [];
  service.getLobbySearchAsObs().subscribe((term) => terms.push(term));
  const type = (text: string, ms: number) => {
    service.updateLobbySearch(text);
    vi.advanceTimersByTime(ms);
  };
  return { service, terms, type };
}

it('searches once for a word that is typed quickly', () => {
  const { terms, type } = listen();

  for (const text of ['l', 'li', 'lin']) type(text, 499);
  expect(terms).toEqual([]);
  type('line', 500);
  // A letter taken away and typed again is the same search.
  type('lin', 100);
  type('line', 500);

  expect(terms).toEqual(['line']);
});

it('finds the same word again after the search was closed in between', () => {
  const { service, terms, type } = listen();
  service.publishSearchSelected(true);
  type('line', 500);

  service.publishSearchSelected(false);
  service.publishSearchSelected(false);
  vi.advanceTimersByTime(0);
  expect(service.getSearchSelected()).toBe(false);
  service.publishSearchSelected(true);
  type('line', 500);

  expect(terms).toEqual(['line', '', 'line']);
});
