import { Component, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import type { OfferNode } from '../../state/offer-node';
import { OfferTreeService } from '../../state/offer-tree.service';
import { PrematchDisplayService } from '../../state/prematch-display.service';
import { SportTreeService } from '../../state/sport-tree.service';
import { LeagueGroupTreeComponent } from './league-group-tree.component';
import { TreeSectionComponent } from './tree-section.component';

/**
 * The sports of the offer. A click on the name opens the sport; a click on the number
 * lists all its matches.
 */
@Component({
  selector: 'tq-sports-tree-desk',
  templateUrl: './sports-tree-desk.component.html',
  imports: [LeagueGroupTreeComponent, NotLoadedComponent, TranslatePipe, TreeSectionComponent],
})
export class SportsTreeDeskComponent {
  protected readonly offerTreeService = inject(OfferTreeService);
  private readonly sportTreeService = inject(SportTreeService);

  readonly showAll = input(false);

  protected readonly isSectionOpen = signal(true);

  constructor() {
    const { offerTreeService, sportTreeService } = this;
    // The tree also stands beside pages that do not load the sports themselves.
    if (this.getSports().length === 0) offerTreeService.loadSports();
    offerTreeService
      .getSportsAsObs()
      .pipe(takeUntilDestroyed())
      .subscribe(() => sportTreeService.selectSportOfAddress());
    offerTreeService
      .getUpdateOfferTreeAsObs()
      .pipe(takeUntilDestroyed())
      .subscribe((update) => this.expand(update?.sportId));
    inject(PrematchDisplayService)
      .getDisplayChangesOutsideOfferTreeObs()
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => sportTreeService.followDisplay());
    offerTreeService
      .getSelectedSportFromBreadcrumbsAsObs()
      .pipe(takeUntilDestroyed())
      .subscribe((name) => sportTreeService.selectSportByName(name));
    offerTreeService
      .getLeagueGroupFromBreadcrumbsAsObs()
      .pipe(takeUntilDestroyed())
      .subscribe((name) => sportTreeService.selectLeagueGroupByName(name));
  }

  protected getSports(): OfferNode[] {
    return this.offerTreeService.getSports();
  }

  protected toggleSport(sport: OfferNode): void {
    sport.expanded = !sport.expanded;
  }

  protected selectSport(sport: OfferNode): void {
    this.sportTreeService.selectSport(sport);
  }

  private expand(sportId: string | undefined): void {
    const sport = this.getSports().find(({ id }) => id === sportId);
    if (sport) sport.expanded = true;
  }
}
