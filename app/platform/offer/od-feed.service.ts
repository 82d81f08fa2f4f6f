import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, merge, Observable, retry, Subject, switchMap } from 'rxjs';
import { LiveMessageProcessorService } from '../live/live-message-processor.service';
import { retryPause } from '../base/retry-pause';
import { DomainService } from '../base/domain.service';
import { WebsocketService } from '../base/websocket.service';
import { StateValue } from '../base/state-value';

/** Tells which odds feeds are switched off: the odds of their matches are locked. */
@Service()
export class OdFeedService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/offer/disabled-feeds`;
  private readonly websocketService = inject(WebsocketService);
  private readonly liveMessageProcessorService = inject(LiveMessageProcessorService);

  private readonly reloads = new Subject<void>();
  private disabled = new Set<string>();
  private readonly flags = new Map<string, StateValue<boolean>>();
  /** Match code → live status. */
  private readonly liveStatuses = new Map<number, string>();

  init(): void {
    const notices = this.websocketService
      .messages<{ disabled: string[] }>('feeds')
      .pipe(map(({ disabled }) => disabled));
    const loads = merge(this.reloads, this.websocketService.whenConnected()).pipe(
      switchMap(() => this.http.get<string[]>(this.address).pipe(retry({ delay: retryPause }))),
    );
    merge(notices, loads).subscribe((disabled) => this.disable(new Set(disabled)));
    this.liveMessageProcessorService
      .getHeaderChangedObservable()
      .subscribe(({ matchCode }) => this.followLiveStatus(matchCode));
  }

  reload(_lang: string): void {
    this.reloads.next();
  }

  /**
   * The current flag and its changes. The same flag comes again when a live match of the feed opens
   * or closes its odds: rows look at their locks only then.
   */
  odFeedDisabledForCode(feed: string): Observable<boolean> {
    return this.flagOf(feed).changes;
  }

  /** The same as a look-up for templates. */
  isFeedDisabled(feed: string): boolean {
    return this.flagOf(feed).get();
  }

  private disable(disabled: Set<string>): void {
    this.disabled = disabled;
    for (const [feed, flag] of this.flags) {
      if (flag.get() !== disabled.has(feed)) flag.publish(disabled.has(feed));
    }
  }

  private flagOf(feed: string): StateValue<boolean> {
    const flag = this.flags.get(feed) ?? new StateValue(this.disabled.has(feed));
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
    this.flagOf(header.feed).publish(this.disabled.has(header.feed));
  }
}
