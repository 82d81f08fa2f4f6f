import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { EMPTY, merge, Observable, tap } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { ImageService } from '../../../platform/content/image.service';
import { firstScreenStands } from '../../../shared/after-first-screen';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { filterOrLanguageChanges } from '../../../shared/offer/filter-or-language-changes';
import { FilterParamsImplService } from '../../../shared/offer/filter-params-impl.service';
import { NoResultsComponent } from '../../../shared/offer/no-results.component';
import { compareFirst } from '../../../shared/offer/offer-order';
import { OfferSortService } from '../../../shared/offer/offer-sort.service';
import { whenNumbersAreOld } from '../../../shared/offer/when-numbers-are-old';
import { firstRowsOf } from '../../../shared/scrolling/first-rows';
import { OfferChoiceService } from '../../state/offer-choice.service';
import type { OfferNode } from '../../state/offer-node';
import { OfferTreeService } from '../../state/offer-tree.service';
import { PhoneLeagueRowComponent } from '../phone-tree/phone-league-row.component';
import { GroupRowComponent } from './group-row.component';
import { LeagueTreeComponent } from './league-tree.component';

/** The phone draws this many groups at a time. Its screen shows no more beside the leagues of the first one. */
const GROUPS_PER_FRAME = 4;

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
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly imageService = inject(ImageService);
  private readonly offerSortService = inject(OfferSortService);
  protected readonly offerTreeService = inject(OfferTreeService);
  protected readonly offerChoiceService = inject(OfferChoiceService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly sport = input<string>();
  /** Id of the group that the phone shows first and open, because the address names it. */
  readonly firstGroup = input<string>();
  readonly showAll = input(false);

  protected readonly sportNode = computed(() =>
    this.offerTreeService.getSports().find(({ id }) => id === this.sport()),
  );
  protected readonly groups = computed(() => {
    const groups = this.sportNode()?.children ?? [];
    const ids = groups.map(({ id }) => id);
    return this.offerSortService
      .sortCategoriesByFav([...groups], ids)
      .sort(compareFirst(({ id }) => id === this.firstGroup()));
  });
  /** The first group, once its leagues have come or have not been loaded. */
  protected readonly toldGroup = signal<OfferNode | undefined>(undefined);
  /**
   * On the phone the first group is open. Its leagues would push the groups below it away, just when the player
   * wants to tap one of them, so these groups come after the leagues.
   */
  protected readonly isFirstGroupFilled = computed(() => {
    const first = this.groups().at(0);
    return !first?.expanded || first.children.length > 0 || this.toldGroup() === first;
  });
  /** A sport has up to forty groups. At once, they would take a slow phone half a second. */
  private readonly drawn = firstRowsOf(
    () => undefined,
    () => (this.mayDrawAll() ? this.groups().length : 0),
    GROUPS_PER_FRAME,
  );
  private readonly mayDrawAll = computed(
    () =>
      this.viewTypeService.isViewTypeMobile() && firstScreenStands() && this.isFirstGroupFilled(),
  );
  protected readonly phoneGroups = computed(() =>
    this.groups().slice(0, this.isFirstGroupFilled() ? this.drawn() : 1),
  );
  /** The time filter leaves no match of the group in the address, so the phone begins with another one. */
  protected readonly isFirstGroupHidden = computed(() => {
    const id = this.firstGroup();
    const [first] = this.groups();
    const isMissing = !!id && !!first && first.id !== id;
    return isMissing && this.filterParamsService.isFiltered();
  });
  /** The time filter leaves no match of this sport. */
  protected readonly isNotOffered = computed(
    () => this.offerTreeService.getSports().length > 0 && !this.sportNode(),
  );

  /** Newer numbers leave the groups open or closed as the player wants them. */
  private opensFirstGroup = true;
  protected readonly level = new Loaded(
    () => this.loadGroups(),
    merge(toObservable(this.sportNode), filterOrLanguageChanges()).pipe(
      tap(() => (this.opensFirstGroup = true)),
    ),
  );

  constructor() {
    whenNumbersAreOld()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.level.renew());
  }

  protected getImageSrc(group: OfferNode): string {
    return this.imageService.getImageSportSrc(group.imgUrl);
  }

  /** Empty when the group was never loaded. */
  protected getFirstGroupName(): string {
    return this.offerTreeService.findGroup(this.sportNode()!, this.firstGroup()!)?.name ?? '';
  }

  protected toggleGroupLeague(group: OfferNode): void {
    group.expanded = !group.expanded;
  }

  private loadGroups(): Observable<void> {
    const sport = this.sportNode();
    if (!sport) return EMPTY;
    return this.offerTreeService.loadChildren(sport, sport).pipe(
      tap(() => {
        // On the phone the list would show only closed groups, so the first one is opened.
        const first = this.groups().at(0);
        const opensFirst = this.opensFirstGroup && this.viewTypeService.isViewTypeMobile();
        if (first && opensFirst) first.expanded = true;
        this.opensFirstGroup = false;
      }),
    );
  }
}
