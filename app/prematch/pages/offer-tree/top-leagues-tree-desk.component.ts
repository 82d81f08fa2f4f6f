import { Component, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { whenNumbersAreOld } from '../../../shared/offer/when-numbers-are-old';
import { OfferChoiceService } from '../../state/offer-choice.service';
import type { OfferAddress } from '../../state/offer-place';
import { OfferPlaceService } from '../../state/offer-place.service';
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
  private readonly offerChoiceService = inject(OfferChoiceService);
  protected readonly leagues = inject(PromotedLeaguesService).topLeagues;

  readonly showAll = input(false);

  /** Closed when the visit begins with a league of another section, so that this one has more room. */
  protected readonly isSectionOpen = signal(this.hasRoom(inject(OfferPlaceService).getAddress()));

  constructor() {
    this.leagues.load();
    whenNumbersAreOld()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.leagues.renew());
  }

  protected selectTopLeague(league: OfferCategory): void {
    this.offerChoiceService.chooseLeague(league, 'top');
  }

  private hasRoom(address: OfferAddress | undefined): boolean {
    return address?.page !== 'list' || !address.words.leagueId || address.type === 'top';
  }
}
