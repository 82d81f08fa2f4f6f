import { Component, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { whenNumbersAreOld } from '../../../shared/offer/when-numbers-are-old';
import { OfferChoiceService } from '../../state/offer-choice.service';
import type { OfferNode } from '../../state/offer-node';
import { OfferTreeService } from '../../state/offer-tree.service';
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
  protected readonly offerChoiceService = inject(OfferChoiceService);
  protected readonly offerTreeService = inject(OfferTreeService);

  readonly showAll = input(false);

  protected readonly isSectionOpen = signal(true);

  constructor() {
    // The tree also stands beside pages that do not load the sports themselves.
    if (this.offerTreeService.getSports().length === 0) this.offerTreeService.loadSports();
    whenNumbersAreOld()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.offerTreeService.renewSports());
  }

  protected toggleSport(sport: OfferNode): void {
    sport.expanded = !sport.expanded;
  }
}
