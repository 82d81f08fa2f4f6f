import { Component, computed, inject, input } from '@angular/core';
import { translate } from '@ngx-translate/core';
import { toLocalDay } from '../../../platform/base/figures/local-time';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import { getMatchName } from '../../../platform/offer/display-text';
import { readLeagueToken } from '../../../platform/offer/league-token';
import type { ResultMatch } from '../../../platform/results/result-match';
import { LeagueFlagComponent } from '../../../shared/league-flag/league-flag.component';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { OfferSortType } from '../../../shared/offer/offer-sort-type';
import { ResultsHelperService, ResultsSort } from '../../state/results-helper.service';

/** More letters do not fit beside the flag. */
const LEAGUE_LETTERS = 5;

/** The left end of a result row: the time, which stands inside this element, the league and the star. */
@Component({
  selector: 'tq-result-row-start',
  template: `
    <div class="when">
      <ng-content />
      @if (league(); as league) {
        <span class="league">
          @if (league.flagToken; as token) {
            <tq-league-flag [token]="token" [sport]="match().sport" [showDefault]="false" />
          }
          {{ league.name }}
        </span>
      }
    </div>
    @if (hasFavorites) {
      <button
        type="button"
        class="star"
        [id]="starId()"
        [class.selected]="isFavorite()"
        [attr.aria-label]="starName() + ': ' + getMatchName(match())"
        [attr.aria-pressed]="isFavorite()"
        (click)="toggleFavorite()"
      >
        <i class="icon-favorite" aria-hidden="true"></i>
      </button>
    }
  `,
  imports: [LeagueFlagComponent],
})
export class ResultRowStartComponent {
  private readonly favoriteService = inject(FavoriteService);
  private readonly resultsHelperService = inject(ResultsHelperService);
  protected readonly hasFavorites = hasOfferFavorites();

  readonly match = input.required<ResultMatch>();
  readonly starId = input.required<string>();

  protected readonly starName = translate('match.favorite');
  protected readonly getMatchName = getMatchName;
  /** In a list by leagues, the league stands above its rows. Favourites have no such list. */
  private readonly isLeagueAbove = computed(
    () =>
      this.resultsHelperService.getSortAsValue() === OfferSortType.LEAGUE &&
      this.resultsHelperService.getResultsSortAsValue() !== ResultsSort.FAV,
  );
  protected readonly league = computed(() => {
    if (this.isLeagueAbove()) return undefined;
    const { leagueShort, leagueName, leagueToken, leagueGroupToken } = this.match();
    const hasFlag = readLeagueToken(leagueGroupToken).groupId !== '0';
    const hasOwnFlag = readLeagueToken(leagueToken).flagId !== '';
    return {
      name: (leagueShort.trim() || leagueName).slice(0, LEAGUE_LETTERS),
      flagToken: hasFlag && (hasOwnFlag ? leagueToken : leagueGroupToken),
    };
  });
  private readonly id = computed(() => String(this.match().id));
  private readonly isLiveFavorite = computed(() =>
    this.favoriteService.getLMFavoriteSet().has(this.id()),
  );
  private readonly isMatchFavorite = computed(() =>
    this.favoriteService.getMatchFavoriteSet().has(this.id()),
  );
  protected readonly isFavorite = computed(() => this.isMatchFavorite() || this.isLiveFavorite());

  /** A match can be a favourite of the live section, too. One tap on its star then removes both. */
  protected toggleFavorite(): void {
    const { kickOffTime } = this.match();
    const day = toLocalDay(kickOffTime);
    const isLiveFavorite = this.isLiveFavorite();
    if (this.isMatchFavorite() || !isLiveFavorite) {
      this.favoriteService.addOrRemoveMatchFavorite(day, this.id());
    }
    if (isLiveFavorite) this.favoriteService.addOrRemoveLiveMatchFavorite(day, this.id());
  }
}
