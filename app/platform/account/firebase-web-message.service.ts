import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import type { TopicsRemoval, TopicsRequest } from './account-requests';

/**
 * Subscribes devices to the results of matches. A subscription ends after the given number of seconds.
 */
@Service()
export class FirebaseWebMessageService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account/push-topics`;

  /** Tells the operator which topics a phone has subscribed to itself: topic → seconds. */
  insertIcFcmTokens(
    pushToken: string,
    topics: Record<string, number>,
  ): Observable<{ message: string }> {
    return this.http.post<{ message: string }>(this.address, {
      pushToken,
      topics,
    } satisfies TopicsRequest);
  }

  subscribeWebTokenToTopics(
    pushToken: string,
    topics: string[],
    seconds: number,
  ): Observable<unknown> {
    const lives = Object.fromEntries(topics.map((topic) => [topic, seconds]));
    return this.http.post(this.address, { pushToken, topics: lives } satisfies TopicsRequest);
  }

  unsubscribeWebTokenFromTopics(pushToken: string, topics: string[]): Observable<unknown> {
    return this.http.post(`${this.address}/remove`, { pushToken, topics } satisfies TopicsRemoval);
  }
}
