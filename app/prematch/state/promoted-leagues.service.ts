import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { listOf } from '../../platform/base/configuration/settings';
import { CategoriesService } from '../../platform/offer/categories.service';
import type { OfferCategory } from '../../platform/offer/offer-records';
import { filterOrLanguageChanges } from '../../shared/offer/filter-or-language-changes';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';
import { LoadedList } from '../../shared/offer/loaded-list';

/** Leagues that the operator promotes: the top leagues, and the groups of leagues with promo tags. */
@Service()
export class PromotedLeaguesService {
  private readonly categoriesService = inject(CategoriesService);
  private readonly filterParamsService = inject(FilterParamsImplService);

  private readonly changes = filterOrLanguageChanges();
  private readonly promoGroups = new Map<string, LoadedList<OfferCategory>>();

  /** The components that show the top leagues load this list when they are created. */
  readonly topLeagues = new LoadedList(
    () =>
      this.categoriesService
        .getTopCategories(this.filterParamsService.getSelectedFilter())
        .pipe(map((reply) => reply?.categories ?? [])),
    this.changes,
  );

  /**
   * The groups of a promo tag, with their leagues in `children`. The components that show them load the
   * list when they are created.
   */
  getPromoGroups(tag: string): LoadedList<OfferCategory> {
    const list = this.promoGroups.get(tag) ?? this.createPromoGroups(tag);
    this.promoGroups.set(tag, list);
    return list;
  }

  /** The tags of the operator, in display order. */
  getPromoTags(): string[] {
    return listOf('OVIX_PREMATCH_PROMO_TAGS');
  }

  /** For a page that needs the name of a promo group and does not show the groups themselves. */
  loadPromoGroups(): void {
    for (const tag of this.getPromoTags()) this.getPromoGroups(tag).load();
  }

  /** Undefined while the groups of its tag are not loaded. */
  findPromoGroup(id: string): OfferCategory | undefined {
    return this.getPromoTags()
      .flatMap((tag) => this.getPromoGroups(tag).get() ?? [])
      .find((group) => group.id === id);
  }

  /** Only a group whose leagues all belong to one sport can be chosen as a whole. */
  hasOneSport({ children = [] }: OfferCategory): boolean {
    return new Set(children.map(({ url }) => url)).size === 1;
  }

  private createPromoGroups(tag: string): LoadedList<OfferCategory> {
    return new LoadedList(
      () =>
        this.categoriesService
          .getCategoriesForPromoTag(tag, this.filterParamsService.getSelectedFilter())
          .pipe(map((reply) => reply?.categories ?? [])),
      this.changes,
    );
  }
}
