import { HttpClient } from '@angular/common/http';
import { inject, Service, signal } from '@angular/core';
import { map, merge, switchMap, takeUntil, timer } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { FeedStateService } from '../base/feed/feed-state.service';
import { WebsocketService } from '../base/feed/websocket.service';

/** The feeds are read without a connection when the first one does not stand by then. */
const patienceMs = 2000;

/**
 * Tells which odds feeds are switched off; the odds of their matches are locked. While the client itself
 * is not up to date, all feeds count as switched off.
 */
@Service()
export class OdFeedService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/offer/disabled-feeds`;
  private readonly websocketService = inject(WebsocketService);
  private readonly feedStateService = inject(FeedStateService);

  private readonly disabled = signal<ReadonlySet<string>>(new Set());

  init(): void {
    const notices = this.websocketService.messages('feeds').pipe(map(({ disabled }) => disabled));
    const connected = this.websocketService.whenConnected();
    const late = timer(patienceMs).pipe(takeUntil(connected));
    const loads = merge(connected, late).pipe(
      switchMap(() =>
        this.feedStateService.catchUp('feeds', this.address, this.http.get<string[]>(this.address)),
      ),
    );
    merge(notices, loads).subscribe((disabled) => this.disabled.set(new Set(disabled)));
  }

  isFeedDisabled(feed: string): boolean {
    return this.isFeedDisabledByOperator(feed) || !this.feedStateService.isCurrent();
  }

  /** The same, but a missing connection does not count. */
  isFeedDisabledByOperator(feed: string): boolean {
    return this.disabled().has(feed);
  }
}
