import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { merge, switchMap } from 'rxjs';
import { DomainService } from '../base/domain.service';
import { retryUntilAnswered } from '../base/retry-pause';
import { StateValue } from '../base/state-value';
import { WebsocketService } from '../base/websocket.service';
import type { JackpotState } from './jackpot-records';

/** The jackpots of all systems, as the operator tells them every few seconds. */
@Service()
export class JackpotFeedService {
  private readonly http = inject(HttpClient);
  private readonly websocketService = inject(WebsocketService);
  private readonly address = `${inject(DomainService).getAddress()}/jackpots.json`;
  private isStarted = false;

  /** Empty until the feed has started and answered. */
  readonly state = new StateValue<JackpotState>({});

  /** Starting it again changes nothing. */
  start(): void {
    if (this.isStarted) return;
    this.isStarted = true;
    this.websocketService.follow('jackpots');
    merge(
      this.websocketService.messages<{ state: JackpotState }>('jackpots'),
      this.websocketService
        .whenConnected()
        .pipe(
          switchMap(() => this.http.get<JackpotState>(this.address).pipe(retryUntilAnswered())),
        ),
    ).subscribe((news) => this.state.publish('state' in news ? news.state : news));
  }
}
