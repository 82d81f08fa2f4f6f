import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { ImageService } from '../../../platform/start-up/image.service';
import { LeagueOpeningService } from '../../state/league-opening.service';
import { OfferTreeService } from '../../state/offer-tree.service';
import { PrematchDisplayService } from '../../state/prematch-display.service';
import { PromotedLeaguesService } from '../../state/promoted-leagues.service';
import { LeagueRowComponent } from './league-row.component';
import { TreeSectionComponent } from './tree-section.component';

/** The leagues that the operator puts first, of all sports. */
@Component({
  selector: 'tq-top-leagues-tree-desk',
  templateUrl: './top-leagues-tree-desk.component.html',
  imports: [LeagueRowComponent, NgTemplateOutlet, TranslatePipe, TreeSectionComponent],
})
export class TopLeaguesTreeDeskComponent {
  private readonly imageService = inject(ImageService);
  private readonly leagueOpeningService = inject(LeagueOpeningService);
  private readonly offerTreeService = inject(OfferTreeService);
  private readonly prematchDisplayService = inject(PrematchDisplayService);
  private readonly topLeagues = inject(PromotedLeaguesService).topLeagues;

  readonly showAll = input(false);

  /** Makes room for the sport tree when the address names a league there. */
  protected readonly isSectionOpen = linkedSignal<boolean, boolean>({
    source: () =>
      !this.offerTreeService.isRouteSelectionForLeague() &&
      !this.offerTreeService.isRouteSelectionForPromoLeagues(),
    computation: (hasRoom, former) => hasRoom && former?.value !== false,
  });

  constructor() {
    this.topLeagues.load();
  }

  protected getLeagues(): OfferCategory[] {
    return this.topLeagues.get() ?? [];
  }

  protected isSelected({ id }: OfferCategory): boolean {
    return this.prematchDisplayService.isLeagueChosen(id);
  }

  protected selectTopLeague(league: OfferCategory): void {
    this.leagueOpeningService.chooseLeague(league, 'top');
  }

  /** Leagues without a group have no flag. */
  protected getImageSrc({ imgUrl, url }: OfferCategory): string {
    const [, , groupId = '0', flag] = imgUrl.split('#');
    return groupId === '0' ? '' : this.imageService.getImageSportSrc(flag, url);
  }
}
