import { Component, computed, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { map } from 'rxjs';
import type { BetPickGroup } from '../../../platform/offer/offer-records';
import { PrematchService } from '../../../platform/offer/prematch.service';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { filterOrLanguageChanges } from '../../../shared/offer/filter-or-language-changes';
import { FilterParamsImplService } from '../../../shared/offer/filter-params-impl.service';
import { ListRenewalService } from '../../../shared/offer/list-renewal.service';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { BetPickGroupsService } from '../../state/bet-pick-groups.service';
import { HighlightType } from '../../state/highlight-type';
import type { OfferNode } from '../../state/offer-node';
import { BetPickGroupFilterMobComponent } from '../../../shared/odds/bet-pick-group-filter-mob.component';
import { MarketColumnsService } from '../../../shared/odds/market-columns.service';
import { MatchTopComponent } from '../match-row/match-top.component';

const ROWS_PER_STEP = 20;

/** The matches of an open league on its page. */
@Component({
  selector: 'tq-prematch-top',
  templateUrl: './prematch-top.component.html',
  styleUrl: './prematch-top.component.css',
  imports: [
    BetPickGroupFilterMobComponent,
    MatchTopComponent,
    MoreRowsComponent,
    NotLoadedComponent,
  ],
})
export class PrematchTopComponent implements OnInit {
  private readonly prematchService = inject(PrematchService);
  private readonly translateService = inject(TranslateService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly betPickGroupsService = inject(BetPickGroupsService);
  private readonly marketColumnsService = inject(MarketColumnsService);

  readonly league = input.required<OfferNode>();
  /** Decides which market groups are shown. */
  readonly componentType = input<HighlightType>();

  private readonly hasOwnGroups = computed(
    () => this.componentType() === HighlightType.BPGS_FOR_MULTIPLE_SPORTS,
  );
  protected readonly groups = computed(() =>
    this.hasOwnGroups()
      ? this.betPickGroupsService.getBpgForSport(this.league().url)
      : this.betPickGroupsService.getAllBpgsPMTop(),
  );
  private readonly ownChoice = linkedSignal<BetPickGroup[], BetPickGroup[]>({
    source: this.groups,
    computation: () => [],
  });
  protected readonly selectedBpgs = computed(() =>
    this.hasOwnGroups()
      ? this.marketColumnsService.fill(this.ownChoice(), this.groups())
      : this.betPickGroupsService.getSelectedBpgsPMTop(),
  );

  protected readonly matches = new Loaded(
    () =>
      this.prematchService
        .getLeagueOffer(
          this.translateService.getCurrentLang() ?? '',
          this.league().url.toUpperCase(),
          this.league().id,
          this.filterParamsService.getSelectedFilter(),
        )
        .pipe(map(({ esMatches = [] }) => esMatches)),
    filterOrLanguageChanges(),
  );
  protected readonly loadStep = signal(ROWS_PER_STEP);
  protected readonly shownMatches = computed(() => this.matches.get()?.slice(0, this.loadStep()));
  /** As many as matches will come, so that these push no other open league away. */
  protected readonly waitingRows = computed(() =>
    Array<undefined>(Math.min(this.league().count, ROWS_PER_STEP)),
  );

  protected readonly ROWS_PER_STEP = ROWS_PER_STEP;

  constructor() {
    inject(ListRenewalService).renew(this.matches, () => this.matches.get());
  }

  ngOnInit(): void {
    this.matches.load();
  }

  /** The chosen market groups are also used in all other lists. */
  protected changeSelectedBpgs(groups: BetPickGroup[]): void {
    this.ownChoice.set(groups);
    this.betPickGroupsService.updateSelectedBpgsPMTop(groups);
  }
}
