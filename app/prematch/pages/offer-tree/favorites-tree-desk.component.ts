import { Component, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { whenNumbersAreOld } from '../../../shared/offer/when-numbers-are-old';
import { FavoritesHelperService } from '../../state/favorites-helper.service';
import { OfferChoiceService } from '../../state/offer-choice.service';
import { PrematchFavoritesService } from '../../state/prematch-favorites.service';
import { NoFavoritesComponent } from '../favorites/no-favorites.component';
import { TreeLeaguesComponent } from './tree-leagues.component';
import { TreeSectionComponent } from './tree-section.component';

/** The player's favourite leagues in the side tree, with a link to his favourite matches. */
@Component({
  selector: 'tq-prematch-favorites',
  templateUrl: './favorites-tree-desk.component.html',
  imports: [
    NoFavoritesComponent,
    NotLoadedComponent,
    TranslatePipe,
    TreeLeaguesComponent,
    TreeSectionComponent,
  ],
})
export class FavoritesTreeDeskComponent {
  private readonly favoritesHelperService = inject(FavoritesHelperService);
  private readonly offerChoiceService = inject(OfferChoiceService);
  protected readonly favorites = inject(PrematchFavoritesService);

  readonly showAll = input(false);

  protected readonly isSectionOpen = signal(false);

  constructor() {
    whenNumbersAreOld()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.favorites.leagueList.renew());
  }

  protected areMatchesShown(): boolean {
    return this.favoritesHelperService.areShown();
  }

  protected openLeague(league: OfferCategory): void {
    this.offerChoiceService.chooseLeague(league);
  }
}
