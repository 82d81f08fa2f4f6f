import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { filter, Observable, Subject, switchMap, take } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { FeedStateService } from '../base/feed/feed-state.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { LiveMessage, LiveState } from './live-message';
import { LiveMessageProcessorService } from './live-message-processor.service';

/**
 * Keeps the live feed complete. Every message raises the version by one. When a message has another
 * version, because the connection was lost or a message is missing, the full state is requested. Odds are
 * included only while somebody follows them, because they are many and most pages show none.
 */
@Service()
export class LiveEventsService {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly feedStateService = inject(FeedStateService);
  private readonly websocketService = inject(WebsocketService);
  private readonly stateAsked = new Subject<void>();
  /** Undefined until the full state has come, and while something is missing. Messages then wait. */
  private version: number | undefined;
  private hasOdds = false;
  private followsOdds = false;
  /** Messages that arrive while the full state is loading, because it may be older than they are. */
  private arrived: LiveMessage[] | undefined;

  constructor() {
    const http = inject(HttpClient);
    const address = `${inject(DomainService).getAddress()}/live/state.json`;
    this.stateAsked
      .pipe(
        switchMap(() => {
          const params = this.hasOdds ? { odds: true } : undefined;
          const request = http.get<LiveState>(address, { params });
          return this.feedStateService.catchUp('live', address, request);
        }),
      )
      .subscribe((state) => this.restore(state));
    this.websocketService.messages('live').subscribe((message) => this.receive(message));
    this.websocketService.whenUnfollowed('live-odds').subscribe(() => {
      this.followsOdds = false;
      this.hasOdds = false;
      this.processor.missOdds();
      // The state may have waited for the odds, which do not come any more.
      if (this.version === undefined) this.askForState();
    });
  }

  /**
   * Opens the feed. Call it again after a change of language to load the texts again. Until they come,
   * scores and odds go on changing.
   */
  initializeLiveEventsConnection(): void {
    this.askForState();
  }

  /**
   * The matches have their odds while somebody is subscribed. The first list of matches comes without them, and
   * an operator without matches is not asked.
   */
  followOdds(): Observable<never> {
    return this.processor.getLiveHeadersMessageProcessedObservable().pipe(
      filter(() => this.processor.getLiveHeadersRunning().length > 0),
      take(1),
      switchMap(() => {
        this.followsOdds = true;
        return this.websocketService.follow('live-odds');
      }),
    );
  }

  private askForState(): void {
    this.arrived ??= [];
    this.stateAsked.next();
  }

  private restore(state: LiveState): void {
    const arrived = this.arrived ?? [];
    this.arrived = undefined;
    this.version = state.version;
    this.processor.restore(state, this.hasOdds);
    for (const message of arrived) if (message.version > state.version) this.receive(message);
  }

  private receive(message: LiveMessage): void {
    if (message.withOdds) {
      // It was on its way when the client said "unfollow".
      if (!this.followsOdds) return;
      if (this.hasOdds) this.feedStateService.miss('live');
      this.hasOdds = true;
      this.version = undefined;
      // Earlier messages had no odds, even on the same connection, so they cannot complete an older state.
      this.arrived = undefined;
      this.askForState();
      return;
    }
    this.arrived?.push(message);
    if (this.version === undefined) return;
    if (message.version !== this.version + (message.greeting ? 0 : 1)) {
      this.feedStateService.miss('live');
      this.version = undefined;
      // The greeting that tells of the odds is next, and the state is read with them.
      if (!message.greeting || !this.followsOdds) this.askForState();
    } else {
      if (message.greeting) this.feedStateService.complete('live');
      this.version = message.version;
      this.processor.apply(this.hasOdds ? message : withoutChangedOdds(message));
      if (message.reload) this.askForState();
    }
  }
}

/** Until all odds have come, the player would see only the few that have just changed. */
function withoutChangedOdds({ matches, ...message }: LiveMessage): LiveMessage {
  return { ...message, matches: matches?.map(({ changedOdds: _, ...match }) => match) };
}
