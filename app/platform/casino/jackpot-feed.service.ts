import { computed, inject, Service } from '@angular/core';
import { WebsocketService } from '../base/feed/websocket.service';
import { StateValue } from '../base/state/state-value';
import type { JackpotState } from './jackpot-records';

const notKnown: JackpotState = {};

/** The jackpots of all systems, as the operator tells them every few seconds. */
@Service()
export class JackpotFeedService {
  private readonly websocketService = inject(WebsocketService);
  private isStarted = false;

  /** Empty until the feed has started and the operator has answered. */
  readonly state = new StateValue(notKnown);
  /** True until the operator has answered. */
  readonly isAwaited = computed(() => this.state.get() === notKnown);

  /** Starting it again changes nothing. */
  start(): void {
    if (this.isStarted) return;
    this.isStarted = true;
    this.websocketService.messages('jackpots').subscribe(({ state }) => this.state.publish(state));
    this.websocketService.follow('jackpots');
  }
}
