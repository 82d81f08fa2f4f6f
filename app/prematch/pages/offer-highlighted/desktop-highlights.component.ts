import { Component, inject, input } from '@angular/core';
import { firstScreenStands } from '../../../shared/after-first-screen';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { HighlightType } from '../../state/highlight-type';
import type { OfferAddress } from '../../state/offer-place';
import { PrematchHighlightsService } from '../../state/prematch-highlights.service';
import { PrematchBreadcrumbsComponent } from '../breadcrumbs/prematch-breadcrumbs.component';
import { AllTimesNoteComponent } from '../highlights/all-times-note.component';
import { HighlightsMatchesOverviewDeskComponent } from '../highlights/highlights-matches-overview-desk.component';

/** The start page of the offer on the desktop, with the first matches of each list of highlights. */
@Component({
  selector: 'tq-desktop-highlights',
  template: `
    <tq-all-times-note />
    @for (type of types; track type) {
      <tq-highlights-matches-overview-desk isPreview [componentType]="type" [sports]="sports()" />
    }
    @if (!isKiosk) {
      @defer (when firstScreenStands()) {
        <tq-prematch-breadcrumbs />
      }
    }
  `,
  imports: [
    AllTimesNoteComponent,
    PrematchBreadcrumbsComponent,
    HighlightsMatchesOverviewDeskComponent,
  ],
})
export class DesktopHighlightsComponent {
  readonly sports = input.required<OfferAddress['sports']>();

  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  protected readonly firstScreenStands = firstScreenStands;
  protected readonly types = [HighlightType.BONUS, HighlightType.LAST_MIN, HighlightType.TOP];

  constructor() {
    const highlights = inject(PrematchHighlightsService);
    for (const type of this.types) highlights.getList(type).loadSports();
  }
}
