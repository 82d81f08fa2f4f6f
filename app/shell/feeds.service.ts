import { inject, Service } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { filter, merge, Subscription, take } from 'rxjs';
import { isOn } from '../platform/base/configuration/settings';
import { WebsocketService } from '../platform/base/feed/websocket.service';
import { LiveEventsService } from '../platform/live/live-events.service';
import { OdFeedService } from '../platform/live/od-feed.service';
import { OfferEventsService } from '../platform/offer/offer-events.service';
import { whenFirstScreenStands } from '../shared/after-first-screen';
import { ShownPageService } from './shown-page/shown-page.service';

/** Opens what the operator sends by himself: odds, live matches and the player's news. */
@Service()
export class FeedsService {
  private readonly odFeedService = inject(OdFeedService);
  private readonly offerEventsService = inject(OfferEventsService);
  private readonly liveEventsService = inject(LiveEventsService);
  private readonly websocketService = inject(WebsocketService);
  private readonly livePageOpens = toObservable(inject(ShownPageService).page).pipe(
    filter(({ template }) => template === 'LIVE_OFFER'),
  );
  private liveMatches = Subscription.EMPTY;

  init(): void {
    this.odFeedService.init();
  }

  /** Call it again for another player or another language. */
  connect(): void {
    this.odFeedService.reload();
    this.loadLiveMatches();
    if (isOn('usePMOfferEvents')) this.offerEventsService.initializeLiveEventsConnection();
    this.websocketService.initializeWebSocketConnection();
  }

  /** The first screen comes before the live matches, unless they are what it shows. */
  private loadLiveMatches(): void {
    this.liveMatches.unsubscribe();
    this.liveMatches = merge(whenFirstScreenStands(), this.livePageOpens)
      .pipe(take(1))
      .subscribe(() => this.liveEventsService.initializeLiveEventsConnection());
  }
}
