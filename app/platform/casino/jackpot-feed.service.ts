import { computed, inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { WebsocketService } from '../base/feed/websocket.service';
import { StateValue } from '../base/state/state-value';
import type { JackpotState } from './jackpot-records';

const notKnown: JackpotState = {};

/** The jackpots of all systems, as the operator tells them every few seconds. */
@Service()
export class JackpotFeedService {
  private readonly websocketService = inject(WebsocketService);

  /** As they were told last. Empty until the operator has answered for the first time. */
  readonly state = new StateValue(notKnown);
  /** True until the operator has answered. */
  readonly isAwaited = computed(() => this.state.get() === notKnown);

  constructor() {
    this.websocketService.messages('jackpots').subscribe(({ state }) => this.state.publish(state));
  }

  /** The operator tells the jackpots while somebody is subscribed. */
  follow(): Observable<never> {
    return this.websocketService.follow('jackpots');
  }
}
