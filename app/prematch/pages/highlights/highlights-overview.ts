import { computed, Directive, inject, input } from '@angular/core';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { HighlightType } from '../../state/highlight-type';
import {
  HighlightListType,
  PrematchHighlightsService,
} from '../../state/prematch-highlights.service';

/** Title of each kind of highlights, and the path of the page with all its matches. */
const kinds = {
  [HighlightType.TOP]: { title: 'title.top_matches', path: 'TOP_OFFER' },
  [HighlightType.BONUS]: { title: 'title.bonus_tip', path: 'BONUS_OFFER' },
  [HighlightType.LAST_MIN]: { title: 'matches_title_LAST', path: 'NEXT_OFFER' },
} as const;

/** What the lists of highlights on phone and desktop have in common. */
@Directive()
export abstract class HighlightsOverview {
  private readonly prematchHighlightsService = inject(PrematchHighlightsService);
  private readonly offerNavService = inject(OfferNavService);

  readonly componentType = input.required<HighlightListType>();

  protected readonly kind = computed(() => kinds[this.componentType()]);
  protected readonly list = computed(() =>
    this.prematchHighlightsService.getList(this.componentType()),
  );
  /**
   * The header keeps its place while the sports are loading. A sport without market groups has no header.
   */
  protected readonly hasHeader = computed(() => {
    const list = this.list();
    if (list.getSelectedSport()) return list.getSelectedBpgs().length > 0;
    return !list.hasFailed() && !list.hasNoSports();
  });

  /** A method, because paths change with the language. */
  protected getFullList(): string {
    return this.offerNavService.getHighlightsRoute(this.kind().path);
  }
}
