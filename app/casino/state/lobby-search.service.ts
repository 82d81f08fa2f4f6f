import { inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import {
  debounce,
  distinctUntilChanged,
  filter,
  map,
  Observable,
  skip,
  startWith,
  Subject,
  timer,
} from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { LobbyHandlerService } from './lobby-handler.service';

/** While the player types, no search begins. */
const quietMs = 500;

/**
 * The search for games: whether its box is open, and what the player types there. It ends when he leaves the lobby;
 * a game that he has opened from there still belongs to it.
 */
@Service()
export class LobbySearchService {
  private readonly searchSelected = new StateValue(false);
  private readonly terms = new Subject<string>();
  private term = '';

  constructor() {
    const lobbyHandlerService = inject(LobbyHandlerService);
    const lobbyCode = () => lobbyHandlerService.getLobbyStateSnapshotValue()?.lobbyCode;
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationEnd),
        map(lobbyCode),
        startWith(lobbyCode()),
        distinctUntilChanged(),
        skip(1),
      )
      .subscribe(() => this.publishSearchSelected(false));
  }

  getSearchSelected(): boolean {
    return this.searchSelected.get();
  }

  getSearchSelectedAsObs(): Observable<boolean> {
    return this.searchSelected.changes;
  }

  /** Opens or closes the search. It takes the new state, since Enter and the lost focus behind it both close it. */
  publishSearchSelected(isSelected: boolean): void {
    if (isSelected === this.getSearchSelected()) return;
    this.searchSelected.publish(isSelected);
    if (!isSelected) this.updateLobbySearch('');
  }

  /** What the player has typed. The desktop needs it when he comes back from a game: the lobby is then built anew. */
  getLobbySearch(): string {
    return this.term;
  }

  updateLobbySearch(term: string): void {
    this.term = term;
    this.terms.next(term);
  }

  /** Each term once, after a pause in typing. An empty one ends the search at once. */
  getLobbySearchAsObs(): Observable<string> {
    return this.terms.pipe(
      debounce((term) => timer(term === '' ? 0 : quietMs)),
      distinctUntilChanged(),
    );
  }
}
