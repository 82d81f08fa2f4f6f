import { inject, Injector, runInInjectionContext, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { listOf } from '../../platform/base/configuration/settings';
import { CategoriesService } from '../../platform/offer/categories.service';
import type { OfferCategory } from '../../platform/offer/offer-records';
import { Loaded } from '../../shared/loaded';
import { filterOrLanguageChanges } from '../../shared/offer/filter-or-language-changes';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';

/** Leagues that the operator promotes: the top leagues, and the groups of leagues with promo tags. */
@Service()
export class PromotedLeaguesService {
  private readonly injector = inject(Injector);
  private readonly categoriesService = inject(CategoriesService);
  private readonly filterParamsService = inject(FilterParamsImplService);

  /** By promo tag. The top leagues have none. A list is made when a page asks for it, and only then loaded. */
  private readonly lists = new Map<string | undefined, Loaded<OfferCategory[]>>();

  /** The components that show the top leagues load this list when they are created. */
  get topLeagues(): Loaded<OfferCategory[]> {
    return this.getList();
  }

  /**
   * The groups of a promo tag, with their leagues in `children`. The components that show them load the
   * list when they are created.
   */
  getPromoGroups(tag: string): Loaded<OfferCategory[]> {
    return this.getList(tag);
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

  private getList(tag?: string): Loaded<OfferCategory[]> {
    const list =
      this.lists.get(tag) ??
      runInInjectionContext(
        this.injector,
        () => new Loaded(() => this.request(tag), filterOrLanguageChanges()),
      );
    this.lists.set(tag, list);
    return list;
  }

  private request(tag?: string): Observable<OfferCategory[]> {
    const filter = this.filterParamsService.getSelectedFilter();
    const reply = tag
      ? this.categoriesService.getCategoriesForPromoTag(tag, filter)
      : this.categoriesService.getTopCategories(filter);
    return reply.pipe(map((answer) => answer?.categories ?? []));
  }
}
