import { Component, computed, inject, input } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { ImageService } from '../../../platform/start-up/image.service';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { CategoryService } from '../../state/category.service';
import type { OfferNode } from '../../state/offer-node';
import { OfferSortService } from '../../state/offer-sort.service';
import { OfferTreeService } from '../../state/offer-tree.service';
import { SportTreeService } from '../../state/sport-tree.service';
import { NoResultsComponent } from '../offer-filters/no-results.component';
import { PhoneLeagueRowComponent } from '../phone-tree/phone-league-row.component';
import { GroupRowComponent } from './group-row.component';
import { LeagueTreeComponent } from './league-tree.component';
import { TreeLevel } from './tree-level';

/** The league groups of a sport, each with its leagues once it is opened. */
@Component({
  selector: 'tq-league-group-tree',
  templateUrl: './league-group-tree.component.html',
  imports: [
    GroupRowComponent,
    LeagueTreeComponent,
    NoResultsComponent,
    NotLoadedComponent,
    PhoneLeagueRowComponent,
  ],
})
export class LeagueGroupTreeComponent {
  private readonly categoryService = inject(CategoryService);
  private readonly imageService = inject(ImageService);
  private readonly offerSortService = inject(OfferSortService);
  protected readonly offerTreeService = inject(OfferTreeService);
  private readonly sportTreeService = inject(SportTreeService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly sport = input<string>();
  readonly showAll = input(false);

  protected readonly sportNode = computed(() =>
    this.offerTreeService.getSports().find(({ id }) => id === this.sport()),
  );
  protected readonly groups = computed(() => {
    const groups = this.sportNode()?.children ?? [];
    return this.offerSortService.sortCategoriesByFav(
      [...groups],
      groups.map(({ id }) => id),
    );
  });
  /** The time filter leaves no match of this sport. */
  protected readonly isNotOffered = computed(
    () => this.offerTreeService.getSports().length > 0 && !this.sportNode(),
  );

  protected readonly level = new TreeLevel(this.sportNode, (sport) => this.load(sport));

  protected getImageSrc(group: OfferNode): string {
    return this.imageService.getImageSportSrc(group.imgUrl, group.url);
  }

  protected toggleGroupLeague(group: OfferNode): void {
    group.expanded = !group.expanded;
  }

  protected selectGroupLeague(group: OfferNode): void {
    this.sportTreeService.selectLeagueGroup(group.url, group);
  }

  private load(sport: OfferNode): Observable<void> {
    return this.sportTreeService.loadLeagueGroups(sport).pipe(
      tap(() => {
        // On the phone the list would show only closed groups, so the first one is opened.
        if (this.viewTypeService.isViewTypeMobile()) {
          this.categoryService.expandFirstCategory(this.groups());
        }
      }),
    );
  }
}
