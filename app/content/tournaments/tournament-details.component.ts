/*
 * Loads the tournament named in the address and hands it to the template through signals. A call
 * of load, the timer, a change of language and a change from AuthStateService meet in one stream,
 * and each of them starts a new request for the current id. The answer passes through request,
 * where loadState follows it, to show, which fills the signals and reports the name. The time of
 * the latest request feeds back into the timer, so a request of whatever cause puts off the next
 * timed one.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import {
  catchError,
  distinctUntilChanged,
  map,
  merge,
  NEVER,
  Observable,
  of,
  startWith,
  Subject,
  switchMap,
  tap,
  throwError,
  timer,
} from 'rxjs';
import { textOf } from '../../platform/base/configuration/settings';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import type { CasinoGame } from '../../platform/casino/casino-game';
import type { Tournament } from '../../platform/casino/tournament';
import { TournamentService } from '../../platform/casino/tournament.service';
import { BreadcrumbsService } from '../../shared/breadcrumbs/breadcrumbs.service';
import { LoadState } from '../../shared/load-state';
import { NotLoadedComponent } from '../../shared/not-loaded/not-loaded.component';
import { TournamentGamesComponent } from './tournament-games.component';
import { TournamentRoundComponent } from './tournament-round.component';
import { TournamentComponent } from './tournament.component';

const REFRESH_MS = 300_000;

/** One tournament with its games and rounds. While the page is shown, it is loaded again every five minutes. */
@Component({
  selector: 'tq-tournament-details',
  templateUrl: './tournament-details.component.html',
  styleUrl: './tournament-details.component.css',
  host: { '[class.desktop]': 'isDesktop()' },
  imports: [
    NotLoadedComponent,
    TournamentComponent,
    TournamentGamesComponent,
    TournamentRoundComponent,
    TranslatePipe,
  ],
})
export class TournamentDetailsComponent {
  private readonly tournamentService = inject(TournamentService);
  private readonly viewTypeService = inject(ViewTypeService);
  protected readonly breadcrumbsService = inject(BreadcrumbsService);

  /** False while another page covers this one. */
  readonly isShown = input.required<boolean>();
  readonly setTournamentName = output<string>();

  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  protected readonly loadState = new LoadState();
  /** null when the operator has no such tournament. */
  protected readonly tournamentData = signal<Tournament | null | undefined>(undefined);
  protected readonly casinoGames = signal<CasinoGame[]>([]);
  private readonly loads = new Subject<void>();
  /**
   * Set when a request starts, not when it ends, so the wait for the next one also runs after a
   * failure.
   */
  private readonly requestedAt = signal(0);

  constructor() {
    // Requested at 12:00, the next load is due at 12:05. Hiding the page at 12:02 drops the timer.
    // Shown again at 12:03 it waits for 12:05, but shown at 12:20 it finds the time past and fires
    // at once.
    const dueAt = computed(() => (this.isShown() ? this.requestedAt() + REFRESH_MS : undefined));
    const loads = merge(
      this.loads,
      toObservable(dueAt).pipe(switchMap((due) => (due ? timer(new Date(due)) : NEVER))),
      inject(TranslateService).onLangChange,
      // The player's own place in the rankings comes with the tournament.
      inject(AuthStateService).changes,
    );
    // The outer switchMap drops the triggers and the open request of the former id. The inner one
    // drops a request that a newer trigger overtakes, so a late answer cannot replace a newer one.
    // startWith makes the first request for an id without waiting for a trigger.
    inject(ActivatedRoute)
      .paramMap.pipe(
        map((params) => params.get('tournamentId') ?? ''),
        // The page stack repeats the address when the player comes back.
        distinctUntilChanged(),
        tap(() => this.tournamentData.set(undefined)),
        switchMap((id) =>
          loads.pipe(
            startWith(undefined),
            switchMap(() => this.request(id)),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((tournament) => void this.show(tournament));
  }

  load(): void {
    this.loads.next();
  }

  private request(id: string): Observable<Tournament | null> {
    this.requestedAt.set(Date.now());
    const viewType = this.viewTypeService.getViewTypeValue();
    // A 404 becomes null before loadState sees it, so it counts as an answer and not as a failed
    // load. Other errors are passed on to loadState.
    return this.loadState.watch(
      this.tournamentService
        .getITournamentWithRoundData(viewType, id)
        .pipe(
          catchError((error: unknown) =>
            error instanceof HttpErrorResponse && error.status === 404
              ? of(null)
              : throwError(() => error),
          ),
        ),
    );
  }

  /**
   * The tournament is set first, because the check after the wait compares with it. The games
   * appear without their limits and are replaced once those have come. With null, the name and the
   * games stay as they were.
   */
  private async show(tournament: Tournament | null): Promise<void> {
    this.tournamentData.set(tournament);
    if (!tournament) return;
    this.setTournamentName.emit(tournament.translatedName);
    const { casinoGames, casinoGamesMap } = this.tournamentService.populateTournamentCasinoGames(
      tournament.casinoGames,
    );
    this.casinoGames.set(casinoGames);
    if (!textOf('vivoGamesOperatorId')) return;
    const limited = await this.tournamentService.setTournamentVivoLimits(casinoGamesMap);
    // The tournament may have been loaded again in the meantime.
    if (this.tournamentData() === tournament) this.casinoGames.set(limited);
  }
}
