import { computed, Directive, inject, input } from '@angular/core';
import type { Params } from '@angular/router';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { highlightKinds } from '../../state/highlight-type';
import { OfferChoiceService } from '../../state/offer-choice.service';
import type { OfferAddress } from '../../state/offer-place';
import {
  HighlightListType,
  PrematchHighlightsService,
} from '../../state/prematch-highlights.service';

/** What the lists of highlights on phone and desktop have in common. */
@Directive()
export abstract class HighlightsOverview {
  private readonly prematchHighlightsService = inject(PrematchHighlightsService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerChoiceService = inject(OfferChoiceService);

  readonly componentType = input.required<HighlightListType>();
  /** The sports that the address of the page names. */
  readonly sports = input.required<OfferAddress['sports']>();

  protected readonly kind = computed(() => highlightKinds[this.componentType()]);
  protected readonly list = computed(() =>
    this.prematchHighlightsService.getList(this.componentType()),
  );
  protected readonly sport = computed(() => this.list().findSport(this.named()));
  /**
   * The header keeps its place while the sports are loading. A sport without market groups has no header.
   */
  protected readonly hasHeader = computed(() => {
    const list = this.list();
    const sport = this.sport();
    if (sport) return list.getSelectedBpgs(sport).length > 0;
    return !list.hasFailed() && !list.hasNoSports();
  });

  protected chooseSport(sport: string): void {
    this.offerChoiceService.chooseHighlights(this.kind().name, sport);
  }

  /** A method, because paths change with the language. */
  protected getFullList(): string {
    return this.offerNavService.getHighlightsRoute(this.kind().path);
  }

  /** The whole list shows the sport that is chosen here. */
  protected getFullListQuery(): Params {
    return { [this.kind().name]: this.named() };
  }

  private named(): string | undefined {
    return this.sports()?.[this.kind().name];
  }
}
