import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { ImageService } from '../../../platform/start-up/image.service';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { ViewTypeService } from '../../../platform/start-up/view-type.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { OfferSortService } from '../../state/offer-sort.service';
import { OfferTreeService } from '../../state/offer-tree.service';
import { PrematchDisplayService } from '../../state/prematch-display.service';
import { PromotedLeaguesService } from '../../state/promoted-leagues.service';
import { LeagueRowComponent } from '../offer-tree/league-row.component';
import { TreeSectionComponent } from '../offer-tree/tree-section.component';
import { PhoneLeagueRowComponent } from '../phone-tree/phone-league-row.component';
import { PhoneSectionComponent } from '../phone-tree/phone-section.component';

/** The leagues that the operator has put together under a promo tag, in groups. */
@Component({
  selector: 'tq-promo-groups-container',
  templateUrl: './promo-groups-container.component.html',
  styleUrl: './promo-groups-container.component.css',
  imports: [
    IonSpinner,
    LeagueRowComponent,
    NgTemplateOutlet,
    NotLoadedComponent,
    PhoneLeagueRowComponent,
    PhoneSectionComponent,
    TranslatePipe,
    TreeSectionComponent,
  ],
})
export class PromoGroupsContainerComponent implements OnInit {
  private readonly favoriteService = inject(FavoriteService);
  private readonly imageService = inject(ImageService);
  private readonly translationsService = inject(TranslationsService);
  private readonly offerSortService = inject(OfferSortService);
  private readonly offerTreeService = inject(OfferTreeService);
  private readonly prematchDisplayService = inject(PrematchDisplayService);
  protected readonly promotedLeaguesService = inject(PromotedLeaguesService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly tag = input.required<string>();
  /** False while the desktop's side tree is a strip of icons. */
  readonly showAll = input(false);

  protected readonly list = computed(() => this.promotedLeaguesService.getPromoGroups(this.tag()));
  protected readonly categories = computed(() => {
    const groups = (this.list().get() ?? []).filter(({ children }) => children?.length);
    const ids = groups.map(({ id }) => id);
    return this.offerSortService.sortCategoriesByFav(groups, ids);
  });
  protected readonly tagName = computed(
    () => this.translationsService.promoTagMap.get(this.tag()) ?? this.tag(),
  );
  private readonly openGroups = signal<ReadonlySet<string>>(new Set());
  /** On the desktop the section opens by itself only for a league of the address. */
  protected readonly isSectionOpen = linkedSignal<boolean, boolean>({
    source: () => this.offerTreeService.isRouteSelectionForPromoLeagues(),
    computation: (isInAddress, former) =>
      isInAddress || (former?.value ?? this.viewTypeService.isViewTypeMobile()),
  });

  ngOnInit(): void {
    this.list().load();
  }

  protected isCategorySectionOpen({ id }: OfferCategory): boolean {
    return this.openGroups().has(id);
  }

  protected toggleCategoriesSection({ id }: OfferCategory): void {
    this.openGroups.update((open) => {
      const others = new Set(open);
      return others.delete(id) ? others : others.add(id);
    });
  }

  /** A group with leagues of several sports cannot be on display as a whole: it only opens. */
  protected selectGroup(group: OfferCategory): void {
    const { promotedLeaguesService } = this;
    if (!promotedLeaguesService.hasOneSport(group)) {
      this.toggleCategoriesSection(group);
      return;
    }
    const opens = !promotedLeaguesService.isGroupChosen(group);
    promotedLeaguesService.choosePromoGroup(group);
    if (opens !== this.isCategorySectionOpen(group)) this.toggleCategoriesSection(group);
  }

  protected isSelected({ id }: OfferCategory): boolean {
    return this.prematchDisplayService.isLeagueChosen(id);
  }

  protected isFavorite({ type, id }: OfferCategory): boolean {
    const { leagueGroupFavoriteSet, leagueFavoriteSet } = this.favoriteService;
    return (type === 'GROUP' ? leagueGroupFavoriteSet : leagueFavoriteSet).has(id);
  }

  protected updateFav({ type, id }: OfferCategory): void {
    if (type === 'GROUP') this.favoriteService.addOrRemoveLeagueGroupFavorite(id);
    else this.favoriteService.addOrRemoveLeagueFavorite(id);
  }

  protected getImageSrc({ imgUrl, url }: OfferCategory): string {
    return this.imageService.getImageSportSrc(imgUrl, url);
  }
}
