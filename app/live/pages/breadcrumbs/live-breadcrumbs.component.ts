import { Component, computed, inject, input } from '@angular/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { firstScreenStands } from '../../../shared/after-first-screen';
import {
  BreadcrumbBarComponent,
  Crumb,
} from '../../../shared/breadcrumbs/breadcrumb-bar.component';
import { BreadcrumbsService } from '../../../shared/breadcrumbs/breadcrumbs.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { playerText } from '../../../shared/player-text';
import type { LiveOfferRoute } from '../../state/live-route.service';
import { LiveSpecialService } from '../../state/live-special.service';

/**
 * The names of the lists that the player opens from the overview. The list of one sport has
 * the name of the sport.
 */
const listNames: Partial<Record<LiveOfferRoute, string>> = {
  FAVORITES: 'global.favorites',
  MULTIVIEW: 'live.multiview.name',
  UPCOMING: 'betMenu.upcoming_title',
};

/** The breadcrumbs of the live pages. Phones and terminals have none. */
@Component({
  selector: 'tq-live-breadcrumbs',
  template: `
    @if (viewTypeService.isViewTypeDesktop() && !isKiosk) {
      @defer (when firstScreenStands()) {
        <tq-breadcrumb-bar
          slashes
          hasHeading
          [hasText]="origin() !== 'OVERVIEW' || !sport()"
          [crumbs]="crumbs()"
        />
      }
    }
  `,
  imports: [BreadcrumbBarComponent],
})
export class LiveBreadcrumbsComponent {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly breadcrumbsService = inject(BreadcrumbsService);
  private readonly liveSpecialService = inject(LiveSpecialService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly translationsService = inject(TranslationsService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  private readonly text = playerText();
  protected readonly firstScreenStands = firstScreenStands;

  readonly origin = input.required<LiveOfferRoute>();
  readonly matchCode = input<number>();
  readonly sport = input<string>();

  protected readonly crumbs = computed((): Crumb[] => {
    const { breadcrumbsService } = this;
    const crumbs: Crumb[] = [
      {
        label: this.text('global.live'),
        address: breadcrumbsService.generateLiveOfferPageLinkBC(),
        open: (event) => breadcrumbsService.openLiveOfferPageFromBreadcrumbs(event),
      },
    ];
    if (['EVENTVIEW', 'SPECIAL'].includes(this.origin())) {
      const last = this.liveSpecialService.getLastMatch();
      const address = this.offerNavService.getLiveSpecialRoute(last?.header);
      crumbs.push({
        label: this.text('live.eventview.name'),
        address,
        open: (event) => breadcrumbsService.open(event, address),
      });
    }
    const label = this.getPageName();
    return label ? [...crumbs, { label }] : crumbs;
  });

  private getPageName(): string | undefined {
    const sport = this.sport();
    if (sport) return this.translationsService.getSportName(sport) ?? sport;
    const match = this.processor.getLiveHeader(this.matchCode() ?? 0);
    if (match) return `${match.home}\u00a0-\u00a0${match.away}`;
    const listName = listNames[this.origin()];
    return listName && this.text(listName);
  }
}
