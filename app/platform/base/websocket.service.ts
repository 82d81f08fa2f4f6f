import { inject, Service } from '@angular/core';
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
  of,
  race,
  ReplaySubject,
  retry,
  skip,
  skipUntil,
  Subject,
  switchMap,
  timer,
} from 'rxjs';
import { AuthStateService } from './auth-state.service';
import { retryPause } from './retry-pause';
import { StateValue } from './state-value';
import { DomainService } from './domain.service';
import { SocketMessage, socketMessages } from './socket-connection';

export type ConnectionState = 'connected' | 'lost';

/** After a connection that lived this long the pauses begin anew. */
const stableMs = 10_000;
/** Whoever is back sooner was never away for the player. */
const unnoticedMs = 1500;

/** Keeps the one connection over which the operator speaks. */
@Service()
export class WebsocketService {
  private readonly domainService = inject(DomainService);
  private readonly authStateService = inject(AuthStateService);

  private readonly identity = new Subject<string>();
  private readonly stands = new BehaviorSubject(false);
  private readonly received = new Subject<SocketMessage>();
  private readonly reload = new Subject<string>();
  private readonly topics = new ReplaySubject<string>();
  private readonly state = new StateValue<ConnectionState>('connected');
  private readonly deviceIsBack = merge(
    fromEvent(window, 'online'),
    fromEvent(document, 'visibilitychange').pipe(filter(() => !document.hidden)),
  );

  private recovering = false;
  private failures = 0;
  private standsSince = Infinity;

  constructor() {
    // Nothing of a player who has left may arrive until the next one is known.
    const left = this.authStateService.ended.pipe(
      skipUntil(this.identity),
      map(() => ''),
    );
    merge(this.identity, left)
      .pipe(
        distinctUntilChanged(),
        switchMap(() => this.keepConnected()),
        takeUntilDestroyed(),
      )
      .subscribe((message) => this.receive(message));
    this.publishState();
  }

  /** Opens the connection, or opens it anew when the player has changed since the last call. */
  initializeWebSocketConnection(_flag: true): void {
    this.identity.next(this.authStateService.getToken());
  }

  /** Names what to load again; "" is everything, as after a lost connection. */
  getReloadSubject(): Observable<string> {
    return this.reload.asObservable();
  }

  /** The operator's messages of one kind. They change a state; `whenConnected` is the time to ask for it. */
  messages<T>(kind: string): Observable<SocketMessage & T> {
    return this.received.pipe(filter((message) => message.kind === kind)) as Observable<
      SocketMessage & T
    >;
  }

  /** Asks for the messages of a topic that most pages can do without, from now on. */
  follow(topic: string): void {
    this.topics.next(topic);
  }

  /** When to read a state anew: after messages of its kind, and after messages were lost. */
  whenOutdated(kind: string): Observable<unknown> {
    return merge(this.messages(kind), this.reload.pipe(filter((part) => part === '')));
  }

  /** Emits at once while a connection stands, and with each new one: messages in between are lost. */
  whenConnected(): Observable<void> {
    return this.stands.pipe(
      filter(Boolean),
      map(() => undefined),
    );
  }

  /** What the player should know of the connection; short breaks do not show. */
  getConnectionState(): ConnectionState {
    return this.state.get();
  }

  getConnectionStateAsObs(): Observable<ConnectionState> {
    return this.state.changes;
  }

  private keepConnected(): Observable<SocketMessage> {
    const address = `${this.domainService.getAddress()}/socket`.replace(/^http/, 'ws');
    return defer(() => {
      this.stands.next(false);
      return socketMessages(
        address,
        this.authStateService.getToken(),
        this.deviceIsBack,
        this.topics,
      );
    }).pipe(retry({ delay: (error) => this.pauseAfterLoss(error) }));
  }

  private pauseAfterLoss(error: unknown): Observable<unknown> {
    if (Date.now() - this.standsSince > stableMs) this.failures = 0;
    this.standsSince = Infinity;
    this.recovering = true;
    this.stands.next(false);
    return race(retryPause(error, ++this.failures), this.deviceIsBack);
  }

  private receive(message: SocketMessage): void {
    if (message.kind === 'welcome') this.welcome();
    else if (message.kind === 'reload') this.reload.next((message as { part?: string }).part ?? '');
    else this.received.next(message);
  }

  private welcome(): void {
    const wasLost = this.recovering;
    this.recovering = false;
    this.standsSince = Date.now();
    this.stands.next(true);
    if (wasLost) this.reload.next('');
  }

  private publishState(): void {
    this.stands
      .pipe(
        // Nothing is lost before the first connection was wanted.
        skip(1),
        distinctUntilChanged(),
        switchMap((stands) =>
          stands ? of('connected' as const) : timer(unnoticedMs).pipe(map(() => 'lost' as const)),
        ),
        distinctUntilChanged(),
        takeUntilDestroyed(),
      )
      .subscribe((state) => this.state.publish(state));
  }
}
