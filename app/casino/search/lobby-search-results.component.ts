import { Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, map, merge } from 'rxjs';
import { toUrlSegment } from '../../platform/base/page/url-segment';
import type { LobbyGame } from '../../platform/casino/lobby';
import { LobbyHelperService } from '../../platform/casino/lobby-helper.service';
import { CasinoGameExternalImageService } from '../../platform/content/casino-game-external-image.service';
import { LocalAnalyticsService } from '../../shared/analytics/local-analytics.service';
import { isCovered } from '../../shared/page-base/is-covered';
import { firstRowsOf } from '../../shared/scrolling/first-rows';
import { MoreRowsComponent } from '../../shared/scrolling/more-rows.component';
import { isLongEnough } from '../../shared/search/match-searches';
import { LobbyGamesComponent } from '../lobby/lobby-games.component';
import { LobbySearchService } from '../state/lobby-search.service';

/** The games of a lobby whose names contain what the player has typed. */
@Component({
  selector: 'tq-lobby-search-results',
  templateUrl: './lobby-search-results.component.html',
  styleUrl: './lobby-search-results.component.css',
  imports: [LobbyGamesComponent, MoreRowsComponent, TranslatePipe],
})
export class LobbySearchResultsComponent {
  private readonly lobbyHelperService = inject(LobbyHelperService);
  private readonly lobbySearchService = inject(LobbySearchService);
  private readonly localAnalyticsService = inject(LocalAnalyticsService);
  private readonly casinoImages = inject(CasinoGameExternalImageService);

  /** All games of the lobby. */
  readonly games = input.required<LobbyGame[]>();
  readonly lobbyImplementation = input('');
  /** Number of tiles that are added at a time. */
  readonly step = input.required<number>();

  private readonly isCovered = isCovered();
  /** Other lobbies may wait below this one, and the search serves them all. */
  protected readonly term = toSignal(
    merge(
      this.lobbySearchService.getLobbySearchAsObs().pipe(filter(() => !this.isCovered())),
      this.lobbySearchService.getSearchSelectedAsObs().pipe(
        filter((isOpen) => !isOpen),
        map(() => ''),
      ),
    ),
    { initialValue: this.lobbySearchService.getLobbySearch() },
  );
  private readonly searched = computed(() =>
    this.games().map((game) => ({ game, name: toUrlSegment(game.casinoGame.gameName) })),
  );
  private readonly found = computed(() => {
    if (!this.term()) return [];
    const wanted = toUrlSegment(this.term());
    const matches = this.searched().filter(({ name }) => name.includes(wanted));
    return matches.map(({ game }) => game).sort(this.lobbyHelperService.casinoGameSorter);
  });
  protected readonly shownGames = computed(() =>
    this.found().filter((game) => this.casinoImages.mayHavePicture(game)),
  );
  protected readonly shown = firstRowsOf(this.term, () => this.step());

  constructor() {
    this.lobbySearchService
      .getLobbySearchAsObs()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.report());
    this.localAnalyticsService
      .getClickedSearchDataChangeSubjectAsObservable()
      .pipe(takeUntilDestroyed())
      .subscribe((game) => this.report(game));
  }

  private report(chosenGame?: string): void {
    if (this.isCovered() || !isLongEnough(this.term())) return;
    this.localAnalyticsService.sendClickedSearchDataChange(
      this.found().length,
      this.term(),
      'casino',
      chosenGame,
    );
  }
}
