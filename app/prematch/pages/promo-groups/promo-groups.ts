import { computed, Directive, inject, input, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { OfferSortService } from '../../../shared/offer/offer-sort.service';
import { whenNumbersAreOld } from '../../../shared/offer/when-numbers-are-old';
import { OfferChoiceService } from '../../state/offer-choice.service';
import { OfferPlaceService } from '../../state/offer-place.service';
import { PromotedLeaguesService } from '../../state/promoted-leagues.service';
import { toggled } from '../toggled';

/** The leagues that the operator has marked with one promo tag, in groups. */
@Directive()
export abstract class PromoGroups implements OnInit {
  private readonly translationsService = inject(TranslationsService);
  private readonly offerSortService = inject(OfferSortService);
  protected readonly offerChoiceService = inject(OfferChoiceService);
  protected readonly promotedLeaguesService = inject(PromotedLeaguesService);

  readonly tag = input.required<string>();

  protected readonly list = computed(() => this.promotedLeaguesService.getPromoGroups(this.tag()));
  protected readonly categories = computed(() => {
    const groups = (this.list().get() ?? []).filter(({ children }) => children?.length);
    const ids = groups.map(({ id }) => id);
    return this.offerSortService.sortCategoriesByFav(groups, ids);
  });
  protected readonly tagName = computed(() => this.translationsService.getPromoTagName(this.tag()));
  /** The group that the address names when the list is created. It is open. */
  protected readonly groupInAddress = inject(OfferPlaceService).getAddress()?.words.groupId ?? '';
  private readonly openGroups = signal<ReadonlySet<string>>(new Set([this.groupInAddress]));

  constructor() {
    whenNumbersAreOld()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.list().renew());
  }

  ngOnInit(): void {
    this.list().load();
    this.translationsService.initializePromoTags();
  }

  protected isCategorySectionOpen({ id }: OfferCategory): boolean {
    return this.openGroups().has(id);
  }

  protected toggleCategoriesSection({ id }: OfferCategory): void {
    this.openGroups.update((open) => toggled(open, id));
  }
}
