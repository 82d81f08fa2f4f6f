import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  BehaviorSubject,
  defer,
  exhaustMap,
  filter,
  finalize,
  map,
  merge,
  Observable,
  Subject,
  switchMap,
} from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { FeedStateService } from '../base/feed/feed-state.service';
import { WebsocketService } from '../base/feed/websocket.service';
import type { MatchChange } from './offer-records';

/** Tells when matches of the prematch offer have changed. */
@Service()
export class OfferEventsService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/offer/changes`;
  private readonly websocketService = inject(WebsocketService);
  private readonly feedStateService = inject(FeedStateService);

  private readonly opened = new Subject<void>();
  private readonly versions = new Map<number, number>();
  /** One stream for each match that is followed. Hundreds of rows can do that at once. */
  private readonly followed = new Map<number, BehaviorSubject<number>>();
  private newestVersion = 0;

  constructor() {
    const notices = this.websocketService.messages('offer').pipe(map(({ changes }) => changes));
    const missed = this.websocketService.whenConnected().pipe(switchMap(() => this.getMissed()));
    this.opened
      .pipe(exhaustMap(() => merge(notices, missed)))
      .subscribe((changes) => changes.forEach((change) => this.take(change)));
  }

  /** From now on, each new connection begins with the changes that may have been missed. */
  initializeLiveEventsConnection(): void {
    this.opened.next();
  }

  /**
   * Emits the versions of a match that are newer than the given one, including one that is already known.
   */
  getMatchUpdate(matchId: number, tmstmp: number): Observable<{ tmstmp: number }> {
    return defer(() => {
      const versions =
        this.followed.get(matchId) ?? new BehaviorSubject(this.versions.get(matchId) ?? 0);
      this.followed.set(matchId, versions);
      return versions.pipe(
        filter((version) => version > tmstmp),
        map((version) => ({ tmstmp: version })),
        finalize(() => {
          if (!versions.observed) this.followed.delete(matchId);
        }),
      );
    });
  }

  /** When no version is known yet, the operator sends the changes of the last minutes. */
  private getMissed(): Observable<MatchChange[]> {
    const params = this.newestVersion > 0 ? { since: this.newestVersion } : undefined;
    const request = this.http.get<MatchChange[]>(this.address, { params });
    return this.feedStateService.catchUp('offer', this.address, request);
  }

  /** Messages and the answer about missed changes can arrive in the wrong order. */
  private take([id, version]: MatchChange): void {
    if (version <= (this.versions.get(id) ?? 0)) return;
    this.versions.set(id, version);
    this.newestVersion = Math.max(version, this.newestVersion);
    this.followed.get(id)?.next(version);
  }
}
