import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, merge, Observable, of, Subject, switchMap, takeUntil } from 'rxjs';
import type { ThemeRequest } from '../account/account-requests';
import { DomainService } from '../base/configuration/domain.service';
import { retryUntilAnswered } from '../base/requests/retry-pause';
import { AuthStateService } from '../base/session/auth-state.service';
import { StateValue } from '../base/state/state-value';
import { PlatformStorage } from '../base/storage/platform-storage';
import { readTheme, showTheme, themeKey } from './theme';

/** The player's theme: true is light. */
@Service()
export class FaceService {
  private readonly storage = inject(PlatformStorage);
  private readonly http = inject(HttpClient);
  private readonly authStateService = inject(AuthStateService);
  private readonly address = `${inject(DomainService).getAddress()}/account/theme`;
  private readonly theme = new StateValue(readTheme(this.storage));

  private readonly choices = new Subject<boolean>();

  constructor() {
    // Without a theme here, the player may have left the page before the answer after his login.
    const isKnown = typeof this.storage.read(themeKey) === 'boolean';
    merge(isKnown ? EMPTY : of(null), this.authStateService.changes)
      .pipe(
        // What the player chooses meanwhile is newer than the answer.
        switchMap(() => this.ownChoice().pipe(takeUntil(this.choices))),
        takeUntilDestroyed(),
      )
      .subscribe(({ light }) => {
        if (light !== null) this.keep(light);
      });
    this.choices
      .pipe(
        switchMap((light) => this.store(light)),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  get backgroundTheme(): boolean {
    return this.theme.get();
  }

  /**
   * Emits only when the theme changes, because card fields of outside providers are
   * built again for each value.
   */
  getBackgroundThemeFavSubject(): Observable<boolean> {
    return this.theme.changes;
  }

  /**
   * Sets the theme, although the name suggests a toggle. For a logged-in player the choice is
   * used on all his devices.
   */
  addOrRemoveBackgroundThemeFavorite(light: boolean): void {
    this.keep(light);
    this.choices.next(light);
  }

  /** Shows a theme without storing it as the player's choice. */
  updateMobileFace(light: boolean): void {
    showTheme(light);
  }

  private keep(light: boolean): void {
    this.storage.write(themeKey, light);
    if (light !== this.theme.get()) this.theme.publish(light);
  }

  private store(light: boolean): Observable<unknown> {
    if (!this.authStateService.isAuthenticated()) return EMPTY;
    return this.http.post(this.address, { light } satisfies ThemeRequest).pipe(
      retryUntilAnswered(),
      catchError(() => EMPTY),
      takeUntil(this.authStateService.ended),
    );
  }

  /** The theme that the player has chosen on any device; null when he has not chosen one. */
  private ownChoice(): Observable<{ light: boolean | null }> {
    if (!this.authStateService.isAuthenticated()) return EMPTY;
    // When the request fails, the theme stays as it is. That is not worth a message.
    return this.http.get<{ light: boolean | null }>(this.address).pipe(catchError(() => EMPTY));
  }
}
