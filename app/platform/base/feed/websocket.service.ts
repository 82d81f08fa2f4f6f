import { inject, Injector, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  defer,
  distinctUntilChanged,
  filter,
  fromEvent,
  map,
  merge,
  Observable,
  race,
  retry,
  skipUntil,
  Subject,
  switchMap,
} from 'rxjs';
import type { MessageKind, SocketRecords } from '../../socket-records';
import { DomainService } from '../configuration/domain.service';
import { ClientInfoToken } from '../page/client-info';
import { growingPause, operatorIsBack } from '../requests/retry-pause';
import { AuthStateService } from '../session/auth-state.service';
import { FeedStateService } from './feed-state.service';
import { FollowedTopics } from './followed-topics';
import { socketMessages } from './socket-connection';
import type { SocketMessage, SocketTopic, Welcome } from './socket-messages';

/** When a connection has lasted this long, the pauses after the next failure begin short again. */
const stableMs = 10_000;
/**
 * Longest pause between two tries. It is short while the player looks at the page, and
 * longer in the background.
 */
const longestPauseMs = { shown: 10_000, hidden: 30_000 };

/** Keeps the connection over which the operator sends messages. */
@Service()
export class WebsocketService {
  private readonly injector = inject(Injector);
  private readonly domainService = inject(DomainService);
  private readonly authStateService = inject(AuthStateService);
  private readonly feedStateService = inject(FeedStateService);

  private readonly opened = new Subject<void>();
  private readonly stands = new BehaviorSubject(false);
  private readonly received = new Subject<SocketMessage>();
  private readonly reload = new Subject<string>();
  private readonly topics = new FollowedTopics();
  private readonly deviceIsBack = merge(
    fromEvent(window, 'online'),
    fromEvent(document, 'visibilitychange').pipe(filter(() => !document.hidden)),
  );

  private recovering = false;
  private failures = 0;
  private standsSince = Infinity;

  constructor() {
    // A player's connection closes at once when he leaves, so that none of his messages arrives later.
    const playerChanges = this.authStateService.changes.pipe(skipUntil(this.opened));
    merge(this.opened, playerChanges)
      .pipe(
        map(() => this.authStateService.getToken()),
        distinctUntilChanged(),
        switchMap(() => this.keepConnected()),
        takeUntilDestroyed(),
      )
      .subscribe((message) => this.receive(message));
  }

  /** Opens the connection. From then on, each other player gets a new one by himself. */
  initializeWebSocketConnection(): void {
    this.opened.next();
  }

  /** Emits what must be loaded again. "" means everything, for example after a lost connection. */
  getReloadSubject(): Observable<string> {
    return this.reload.asObservable();
  }

  /**
   * The operator's messages of one kind. They only contain changes, so request the full state each time
   * `whenConnected` emits.
   */
  messages<Kind extends MessageKind>(kind: Kind): Observable<SocketMessage & SocketRecords[Kind]> {
    return this.received.pipe(filter((message) => message.kind === kind)) as Observable<
      SocketMessage & SocketRecords[Kind]
    >;
  }

  /**
   * Messages that most pages do not need: they come while somebody is subscribed, and some time longer. Changes
   * that came in between are missing when somebody subscribes again.
   */
  follow(topic: SocketTopic): Observable<never> {
    return this.topics.follow(topic);
  }

  /** Emits when the messages of this topic end. */
  whenUnfollowed(topic: SocketTopic): Observable<unknown> {
    return this.topics.ended.pipe(filter((ended) => ended === topic));
  }

  /**
   * Emits when a state must be read again: after each message of its kind, and after messages were lost.
   */
  whenOutdated(kind: MessageKind): Observable<unknown> {
    return merge(this.messages(kind), this.reload.pipe(filter((part) => part === '')));
  }

  /**
   * Emits for each new connection, and at once when one is open. Messages between
   * two connections are lost.
   */
  whenConnected(): Observable<void> {
    return this.stands.pipe(
      filter(Boolean),
      map(() => undefined),
    );
  }

  private keepConnected(): Observable<SocketMessage> {
    const address = `${this.domainService.getAddress()}/socket`.replace(/^http/, 'ws');
    return defer(() => {
      // Between the connections of two players, messages are missed as well.
      if (this.stands.value) this.feedStateService.missAll();
      this.stands.next(false);
      // When the device was asleep or offline, the connection may have ended without notice.
      const doubts = merge(this.deviceIsBack, fromEvent(window, 'offline'));
      const clientInfo = this.injector.get(ClientInfoToken);
      const greeting = {
        token: this.authStateService.getToken(),
        platform: clientInfo.getClientPlatform(),
        version: clientInfo.getClientVersion(),
      };
      return socketMessages(address, greeting, doubts, this.topics.messages);
    }).pipe(retry({ delay: () => this.pauseAfterLoss(address) }));
  }

  private pauseAfterLoss(address: string): Observable<unknown> {
    if (!this.stands.value) this.feedStateService.reportMissing(address);
    if (Date.now() - this.standsSince > stableMs) this.failures = 0;
    this.standsSince = Infinity;
    this.recovering = true;
    this.stands.next(false);
    this.feedStateService.loseConnection();
    const longest = document.hidden ? longestPauseMs.hidden : longestPauseMs.shown;
    return race(growingPause(++this.failures, longest), this.deviceIsBack);
  }

  private receive(message: SocketMessage): void {
    if (message.kind === 'welcome') this.welcome(message as Welcome);
    else if (message.kind === 'reload') this.reload.next((message as { part?: string }).part ?? '');
    else this.received.next(message);
  }

  private welcome({ canUnfollow = false }: Welcome): void {
    this.topics.canEnd = canUnfollow;
    const wasLost = this.recovering;
    this.recovering = false;
    this.standsSince = Date.now();
    this.feedStateService.restoreConnection();
    this.stands.next(true);
    if (!wasLost) return;
    operatorIsBack.next();
    this.reload.next('');
  }
}
