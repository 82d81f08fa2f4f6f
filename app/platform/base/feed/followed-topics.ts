import { concat, defer, Observable, share, Subject, timer } from 'rxjs';
import type { ClientMessage, SocketTopic } from './socket-messages';

/** Players come back to a page: within this time, the operator need not send everything anew. */
const lingerMs = 30_000;

/** Asks the operator for topics while somebody follows them. */
export class FollowedTopics {
  /**
   * Whether the operator knows "unfollow". If he does not, he may close the connection over it, so he goes on
   * sending what he was once asked for.
   */
  canEnd = false;
  private readonly topics = new Map<SocketTopic, Observable<never>>();
  private readonly asked = new Set<SocketTopic>();
  private readonly changes = new Subject<ClientMessage>();
  private readonly endings = new Subject<SocketTopic>();

  /** Emits each topic that the operator does not send any more. */
  readonly ended = this.endings.asObservable();
  /** What to say on a new connection, and from then on. */
  readonly messages: Observable<ClientMessage> = defer(() =>
    concat(
      [...this.asked].map((topic): ClientMessage => ({ kind: 'follow', topic })),
      this.changes,
    ),
  );

  /** The operator sends the topic while somebody is subscribed, and some time longer. */
  follow(topic: SocketTopic): Observable<never> {
    let followed = this.topics.get(topic);
    if (!followed) {
      followed = new Observable<never>(() => {
        this.begin(topic);
        return () => this.end(topic);
      }).pipe(share({ resetOnRefCountZero: () => timer(lingerMs) }));
      this.topics.set(topic, followed);
    }
    return followed;
  }

  private begin(topic: SocketTopic): void {
    if (this.asked.has(topic)) return;
    this.asked.add(topic);
    this.changes.next({ kind: 'follow', topic });
  }

  private end(topic: SocketTopic): void {
    if (!this.canEnd) return;
    this.asked.delete(topic);
    this.changes.next({ kind: 'unfollow', topic });
    this.endings.next(topic);
  }
}
