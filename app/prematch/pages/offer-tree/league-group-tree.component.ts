import { Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, merge, skip, startWith, switchMap } from 'rxjs';
import { ImageService } from '../../../platform/start-up/image.service';
import { FilterParamsImplService } from '../../state/filter-params-impl.service';
import type { OfferNode } from '../../state/offer-node';
import { OfferSortService } from '../../state/offer-sort.service';
import { OfferTreeService } from '../../state/offer-tree.service';
import { SportTreeService } from '../../state/sport-tree.service';
import { LeagueTreeComponent } from './league-tree.component';

/** The league groups of a sport, each with its leagues once it is opened. */
@Component({
  selector: 'tq-league-group-tree',
  templateUrl: './league-group-tree.component.html',
  imports: [LeagueTreeComponent, TranslatePipe],
})
export class LeagueGroupTreeComponent {
  private readonly imageService = inject(ImageService);
  private readonly offerSortService = inject(OfferSortService);
  private readonly offerTreeService = inject(OfferTreeService);
  private readonly sportTreeService = inject(SportTreeService);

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

  constructor() {
    const changes = merge(
      inject(FilterParamsImplService).getTimeFilterObs().pipe(skip(1)),
      inject(TranslateService).onLangChange,
    );
    toObservable(this.sportNode)
      .pipe(
        switchMap((sport) =>
          sport
            ? changes.pipe(
                startWith(undefined),
                switchMap(() => this.load(sport)),
              )
            : EMPTY,
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  protected getImageSrc(group: OfferNode): string {
    return this.imageService.getImageSportSrc(group.imgUrl, group.url);
  }

  protected toggleGroupLeague(group: OfferNode): void {
    group.expanded = !group.expanded;
  }

  protected selectGroupLeague(group: OfferNode): void {
    this.sportTreeService.selectLeagueGroup(group.url, group);
  }

  private load(sport: OfferNode) {
    return this.sportTreeService.loadLeagueGroups(sport).pipe(
      catchError((error: unknown) => {
        console.error(error);
        return EMPTY;
      }),
    );
  }
}
