import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input, linkedSignal } from '@angular/core';
import { ImageService } from '../../../platform/content/image.service';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { GroupRowComponent } from '../offer-tree/group-row.component';
import { LeagueRowComponent } from '../offer-tree/league-row.component';
import { LeaguesNoteComponent } from '../offer-tree/leagues-note.component';
import { TreeSectionComponent } from '../offer-tree/tree-section.component';
import { PromoGroups } from './promo-groups';

/** The leagues of a promo tag, as a section in the side tree of the desktop. */
@Component({
  selector: 'tq-promo-groups-container',
  templateUrl: './promo-groups-desk.component.html',
  imports: [
    GroupRowComponent,
    LeagueRowComponent,
    NgTemplateOutlet,
    LeaguesNoteComponent,
    TreeSectionComponent,
  ],
})
export class PromoGroupsDeskComponent extends PromoGroups {
  private readonly imageService = inject(ImageService);

  /** False while the side tree is a strip of icons. */
  readonly showAll = input(false);

  /** The section opens by itself only when the visit begins with one of its groups or leagues. */
  protected readonly isSectionOpen = linkedSignal<boolean, boolean>({
    source: () => this.categories().some(({ id }) => id === this.groupInAddress),
    computation: (isInAddress, former) => isInAddress || former?.value === true,
  });

  /** Only groups with one sport can be listed as a whole. A group with several sports just opens. */
  protected selectGroup(group: OfferCategory): void {
    const { offerChoiceService, promotedLeaguesService } = this;
    if (!promotedLeaguesService.hasOneSport(group)) {
      this.toggleCategoriesSection(group);
      return;
    }
    const opens = !offerChoiceService.isGroupChosen(group);
    offerChoiceService.chooseGroup(group);
    if (opens !== this.isCategorySectionOpen(group)) this.toggleCategoriesSection(group);
  }

  protected getImageSrc({ imgUrl }: OfferCategory): string {
    return this.imageService.getImageSportSrc(imgUrl);
  }
}
