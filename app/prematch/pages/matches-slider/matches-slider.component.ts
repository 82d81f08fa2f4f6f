import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { type Params, RouterLink } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { EMPTY, forkJoin, map, Observable } from 'rxjs';
import { ownAnnex } from '../../../platform/offer/filter-params';
import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { PrematchService } from '../../../platform/offer/prematch.service';
import { firstScreenStands } from '../../../shared/after-first-screen';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { filterOrLanguageChanges } from '../../../shared/offer/filter-or-language-changes';
import { FilterParamsImplService } from '../../../shared/offer/filter-params-impl.service';
import { ListRenewalService } from '../../../shared/offer/list-renewal.service';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { firstRowsOf } from '../../../shared/scrolling/first-rows';
import { highlightKinds, HighlightType } from '../../state/highlight-type';
import { MatchCardComponent } from './match-card.component';

interface Tab {
  type: typeof HighlightType.BONUS | typeof HighlightType.TOP;
  matches: PrematchMatch[];
}

const CARDS_IN_SIGHT = 2;

/** A slider on the phone with the bonus tips and top matches of one sport, or of all sports. */
@Component({
  selector: 'tq-matches-slider',
  templateUrl: './matches-slider.component.html',
  styleUrl: './matches-slider.component.css',
  imports: [MatchCardComponent, NotLoadedComponent, RouterLink, TranslatePipe],
  // The page can be drawn for a moment before the content of this element. The class keeps its place from the start.
  host: { class: 'to-come', '[class.to-come]': 'isWaiting()' },
})
export class MatchesSliderComponent {
  private readonly translateService = inject(TranslateService);
  private readonly prematchService = inject(PrematchService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly offerNavService = inject(OfferNavService);

  /** A sport key, or "highlighted" for all sports. With null, the matches stay as they are. */
  readonly sport = input<string | null>(null);
  /** The highest number of matches in each tab. */
  readonly limit = input(5);

  protected readonly HighlightType = HighlightType;
  protected readonly highlightKinds = highlightKinds;
  /** After a failed request, the old cards stay, with a note that they are old. */
  protected readonly tabs = new Loaded(
    () => this.request(),
    toObservable(this.sport),
    filterOrLanguageChanges(),
  );
  private readonly matches = computed(() => this.tabs.get()?.flatMap(({ matches }) => matches));
  /** After a reload, the chosen tab stays chosen as long as it still has matches. */
  protected readonly selectedTab = linkedSignal<Tab[] | undefined, Tab | undefined>({
    source: () => this.tabs.get(),
    computation: (tabs, former) =>
      tabs?.find(({ type }) => type === former?.value?.type) ?? tabs?.[0],
  });
  /** The first odds are drawn before the second card, and the cards out of sight come last. */
  protected readonly drawnCards = firstRowsOf(
    () => this.stripOf(this.selectedTab()),
    () => (firstScreenStands() ? (this.selectedTab()?.matches.length ?? 0) : CARDS_IN_SIGHT),
    1,
  );
  protected readonly isWaiting = computed(
    () => !this.tabs.get() && !!this.sport() && !this.tabs.hasFailed(),
  );
  /** Shown while the cards are loading. */
  protected readonly placeholders = [1, 2, 3];

  constructor() {
    inject(ListRenewalService).renew(this.tabs, this.matches);
  }

  /** Another strip of cards begins at its left end. The same one with newer odds stays where the player moved it. */
  protected stripOf(tab: Tab | undefined): string | undefined {
    return tab && `${tab.type}_${tab.matches[0].id}`;
  }

  protected selectTab(tab: Tab): void {
    this.selectedTab.set(tab);
  }

  /** The path of the page with the whole list. */
  protected getFullList({ type }: Tab): string {
    return this.offerNavService.getHighlightsRoute(highlightKinds[type].path);
  }

  /** The whole list shows the sport of the cards. */
  protected getFullListQuery({ type }: Tab): Params {
    const sport = this.sport();
    return sport === HighlightedSportKey ? {} : { [highlightKinds[type].name]: sport };
  }

  private request(): Observable<Tab[]> {
    const sport = this.sport();
    if (!sport) return EMPTY;
    const conditions = [
      this.translateService.getCurrentLang() ?? '',
      sport === HighlightedSportKey ? null : sport,
      ownAnnex(),
      this.limit(),
      this.filterParamsService.getSelectedFilter(),
    ] as const;
    return forkJoin([
      this.prematchService.getOfferTopMatchesByTime(...conditions),
      this.prematchService.getOfferBonusMatches(...conditions),
    ]).pipe(
      map(([top, bonus]) =>
        [
          { type: HighlightType.BONUS, matches: bonus.esMatches ?? [] },
          { type: HighlightType.TOP, matches: top.esMatches ?? [] },
        ].filter(({ matches }) => matches.length > 0),
      ),
    );
  }
}
