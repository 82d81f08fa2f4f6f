import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  catchError,
  concatMap,
  EMPTY,
  map,
  merge,
  Observable,
  of,
  startWith,
  Subject,
  switchAll,
  switchMap,
  tap,
} from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { retryBriefly, retryUntilAnswered } from '../base/requests/retry-pause';
import { AuthStateService } from '../base/session/auth-state.service';
import { PlatformStorage } from '../base/storage/platform-storage';
import { Favorite, readFavorites, withFavorite } from './favorite';

const storageKey = 'favorites';

/** Stores the favourites: with the operator for players, in the browser for visitors. */
@Service()
export class FavoriteKeeperService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/offer/favorites`;
  private readonly authStateService = inject(AuthStateService);
  private readonly storage = inject(PlatformStorage);

  private readonly sessions = merge(of(undefined), this.authStateService.changes);
  private readonly toSave = new Subject<Favorite>();
  private readonly refused = new Subject<void>();
  /** Changes of the player that the operator has not confirmed yet. */
  private unsaved: Favorite[] = [];

  constructor() {
    // A new session drops changes that still wait, because they belong to another player.
    this.sessions
      .pipe(
        tap(() => (this.unsaved = [])),
        switchMap(() => this.toSave.pipe(concatMap((favorite) => this.send(favorite)))),
      )
      .subscribe();
  }

  /** Emits all favourites, now and whenever something other than `save` has changed them. */
  getFavorites(): Observable<Favorite[]> {
    // Begins with an empty list, so that the favourites of the last visitor or player disappear at once.
    const ofSession = this.sessions.pipe(map(() => this.read().pipe(startWith([]))));
    const changed = merge(this.refused, this.storage.changedElsewhere(storageKey));
    return merge(ofSession, changed.pipe(map(() => this.read()))).pipe(switchAll());
  }

  save(favorite: Favorite): void {
    if (this.authStateService.isAuthenticated()) {
      this.unsaved.push(favorite);
      this.toSave.next(favorite);
    } else {
      this.storage.write(storageKey, withFavorite(this.readStored(), favorite));
    }
  }

  private read(): Observable<Favorite[]> {
    if (!this.authStateService.isAuthenticated()) return of(this.readStored());
    return this.http.get<unknown>(this.address).pipe(
      retryUntilAnswered(),
      map((list) => this.unsaved.reduce(withFavorite, readFavorites(list))),
      // The stars stay as they are. The next session asks again.
      catchError((error: unknown) => {
        console.error('No favourites', error);
        return EMPTY;
      }),
    );
  }

  private send(favorite: Favorite): Observable<unknown> {
    return this.http.post(this.address, favorite).pipe(
      retryBriefly(),
      map(() => true),
      // When the operator refuses, the list is read again, and the star shows what
      // the operator has stored.
      catchError(() => of(false)),
      tap((isSaved) => {
        this.unsaved = this.unsaved.filter((other) => other !== favorite);
        if (!isSaved) this.refused.next();
      }),
    );
  }

  private readStored(): Favorite[] {
    return readFavorites(this.storage.read(storageKey));
  }
}
