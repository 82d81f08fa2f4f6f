import { HttpClient } from '@angular/common/http';
import { inject, Service, signal, untracked } from '@angular/core';
import { map, merge, Observable, Subject, switchMap } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { FeedStateService } from '../base/feed/feed-state.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { StateValue } from '../base/state/state-value';
import type { SocketRecords } from '../socket-records';
import { LiveMessageProcessorService } from './live-message-processor.service';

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
  private readonly liveMessageProcessorService = inject(LiveMessageProcessorService);

  private readonly reloads = new Subject<void>();
  private readonly disabled = signal<ReadonlySet<string>>(new Set());
  private readonly flags = new Map<string, StateValue<boolean>>();
  /** Match code → live status. */
  private readonly liveStatuses = new Map<number, string>();

  init(): void {
    const notices = this.websocketService
      .messages<SocketRecords['feeds']>('feeds')
      .pipe(map(({ disabled }) => disabled));
    const loads = merge(this.reloads, this.websocketService.whenConnected()).pipe(
      switchMap(() =>
        this.feedStateService.catchUp('feeds', this.address, this.http.get<string[]>(this.address)),
      ),
    );
    merge(notices, loads).subscribe((disabled) => {
      this.disabled.set(new Set(disabled));
      this.publishFlags();
    });
    this.feedStateService.changes.subscribe(() => this.publishFlags());
    this.liveMessageProcessorService
      .getHeaderChangedObservable()
      .subscribe(({ matchCode }) => this.followLiveStatus(matchCode));
  }

  reload(): void {
    this.reloads.next();
  }

  /**
   * Whether the feed is switched off, now and after each change. The same value is emitted again when a
   * live match of the feed opens or closes its odds, because rows check their locks only then.
   */
  odFeedDisabledForCode(feed: string): Observable<boolean> {
    return this.flagOf(feed).changes;
  }

  /** The same for templates, which need the current value only. */
  isFeedDisabled(feed: string): boolean {
    return this.flagOf(feed).get();
  }

  /** The same, but a missing connection does not count. */
  isFeedDisabledByOperator(feed: string): boolean {
    return this.disabled().has(feed);
  }

  private isOff(feed: string): boolean {
    return this.isFeedDisabledByOperator(feed) || !this.feedStateService.isCurrent();
  }

  private publishFlags(): void {
    for (const [feed, flag] of this.flags) {
      if (flag.get() !== this.isOff(feed)) flag.publish(this.isOff(feed));
    }
  }

  private flagOf(feed: string): StateValue<boolean> {
    const flag = this.flags.get(feed) ?? new StateValue(untracked(() => this.isOff(feed)));
    this.flags.set(feed, flag);
    return flag;
  }

  private followLiveStatus(matchCode: number): void {
    const header = this.liveMessageProcessorService.getLiveHeader(matchCode);
    if (!header) {
      this.liveStatuses.delete(matchCode);
      return;
    }
    const before = this.liveStatuses.get(matchCode);
    this.liveStatuses.set(matchCode, header.liveStatus);
    if (before === undefined || before === header.liveStatus) return;
    this.flagOf(header.feed).publish(this.isOff(header.feed));
  }
}
