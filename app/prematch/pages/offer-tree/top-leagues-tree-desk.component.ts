import { Component, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { LeagueOpeningService } from '../../state/league-opening.service';
import { OfferTreeService } from '../../state/offer-tree.service';
import { PromotedLeaguesService } from '../../state/promoted-leagues.service';
import { LeaguesNoteComponent } from './leagues-note.component';
import { TreeLeaguesComponent } from './tree-leagues.component';
import { TreeSectionComponent } from './tree-section.component';

/** The top leagues of all sports, as the operator has chosen them. */
@Component({
  selector: 'tq-top-leagues-tree-desk',
  templateUrl: './top-leagues-tree-desk.component.html',
  imports: [LeaguesNoteComponent, TranslatePipe, TreeLeaguesComponent, TreeSectionComponent],
})
export class TopLeaguesTreeDeskComponent {
  private readonly leagueOpeningService = inject(LeagueOpeningService);
  private readonly offerTreeService = inject(OfferTreeService);
  protected readonly leagues = inject(PromotedLeaguesService).topLeagues;

  readonly showAll = input(false);

  /** Closed when the address names a league in the sport tree, so that this tree has more room. */
  protected readonly isSectionOpen = linkedSignal<boolean, boolean>({
    source: () =>
      !this.offerTreeService.isRouteSelectionForLeague() &&
      !this.offerTreeService.isRouteSelectionForPromoLeagues(),
    computation: (hasRoom, former) => hasRoom && former?.value !== false,
  });

  constructor() {
    this.leagues.load();
  }

  protected selectTopLeague(league: OfferCategory): void {
    this.leagueOpeningService.chooseLeague(league, 'top');
  }
}
