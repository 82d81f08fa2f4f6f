import { Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  distinctUntilChanged,
  filter,
  map,
  Observable,
  of,
  retry,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { answeredInTime } from '../requests/answered-in-time';
import { operatorIsBack, retryUntilAnswered } from '../requests/retry-pause';
import { StateValue } from '../state/state-value';

/** When all feeds are complete again within this time, the player does not notice the interruption. */
const unnoticedMs = 1500;

const connection = 'connection';

/**
 * Tells whether the screens show the current state: the connection is open, and each feed has received
 * everything that it missed. Otherwise all odds are locked. When something has failed, a notice tells the
 * player why.
 */
@Service()
export class FeedStateService {
  private readonly current = new StateValue(true);
  private readonly hasFailed = signal(false);
  private readonly known = new Set([connection]);
  private readonly missing = new Set<string>();
  private readonly behind = new BehaviorSubject<ReadonlySet<string>>(new Set());

  constructor() {
    this.behind
      .pipe(
        map(({ size }) => size === 0),
        distinctUntilChanged(),
        switchMap((isWhole) => (isWhole ? of(true) : timer(unnoticedMs).pipe(map(() => false)))),
        filter((isCurrent) => isCurrent !== this.current.get()),
        takeUntilDestroyed(),
      )
      .subscribe((isCurrent) => this.current.publish(isCurrent));
  }

  isCurrent(): boolean {
    return this.current.get();
  }

  /** Whether the player must know. When the connection only changes with the player, nothing is lost. */
  isLost(): boolean {
    return this.hasFailed() && !this.current.get();
  }

  /**
   * For a tap on an odd: whether it may be taken. A short interruption that the player has not noticed yet
   * counts here, and now locks all odds, because the price under his finger may be an old one.
   */
  confirmCurrent(): boolean {
    if (this.current.get() && this.behind.value.size > 0) this.current.publish(false);
    return this.current.get();
  }

  loseConnection(): void {
    this.hasFailed.set(true);
    this.missAll();
  }

  /** From now on, all feeds miss the operator's messages. */
  missAll(): void {
    this.behind.next(new Set(this.known));
  }

  /**
   * The connection is open again. Each feed is still incomplete until its own `catchUp` or `complete`.
   */
  restoreConnection(): void {
    this.remove(connection);
  }

  /** The feed has missed something. */
  miss(feed: string): void {
    this.known.add(feed);
    if (!this.behind.value.has(feed)) this.behind.next(new Set([...this.behind.value, feed]));
  }

  /**
   * The feed has received everything. Without a connection this is ignored, because it
   * will miss messages again.
   */
  complete(feed: string): void {
    this.known.add(feed);
    if (!this.behind.value.has(connection)) this.remove(feed);
  }

  /**
   * Wraps the request that loads what a feed may have missed. When a connection has died without notice,
   * the browser keeps using it for minutes, so the request is given up and sent again.
   */
  catchUp<T>(feed: string, address: string, request: Observable<T>): Observable<T> {
    return answeredInTime(request).pipe(
      tap({
        next: () => this.complete(feed),
        error: () => {
          this.hasFailed.set(true);
          this.miss(feed);
          this.reportMissing(address);
        },
      }),
      retryUntilAnswered(),
      // After a refusal, the next connection may bring an answer.
      retry({ delay: () => operatorIsBack }),
    );
  }

  /** The notice on the page does not tell which address of the back end gives no answer. The console does, once. */
  reportMissing(address: string): void {
    if (this.missing.has(address)) return;
    this.missing.add(address);
    console.warn(`All odds are locked until this address answers: ${address}`);
  }

  private remove(feed: string): void {
    const behind = new Set(this.behind.value);
    if (!behind.delete(feed)) return;
    if (behind.size === 0) this.hasFailed.set(false);
    this.behind.next(behind);
  }
}
