import { inject, Service } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, filter, merge, Subject, switchMap, take } from 'rxjs';
import { isOn } from '../platform/base/configuration/settings';
import { WebsocketService } from '../platform/base/feed/websocket.service';
import { LocaleStateService } from '../platform/base/page/locale-state.service';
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
  private readonly websocketService = inject(WebsocketService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly languages = new Subject<string>();

  constructor() {
    const liveEventsService = inject(LiveEventsService);
    const livePageOpens = toObservable(inject(ShownPageService).page).pipe(
      filter(({ template }) => template === 'LIVE_OFFER'),
    );
    this.languages
      .pipe(
        distinctUntilChanged(),
        // The first screen comes before the live matches, unless they are what it shows.
        switchMap(() => merge(whenFirstScreenStands(), livePageOpens).pipe(take(1))),
      )
      .subscribe(() => liveEventsService.initializeLiveEventsConnection());
  }

  init(): void {
    this.odFeedService.init();
  }

  /**
   * Call it again for another language, in which the live matches are then loaded. Another player needs no
   * call: his connection begins with all that may have been missed.
   */
  connect(): void {
    this.languages.next(this.localeStateService.getLocale());
    if (isOn('usePMOfferEvents')) this.offerEventsService.initializeLiveEventsConnection();
    this.websocketService.initializeWebSocketConnection();
  }
}
