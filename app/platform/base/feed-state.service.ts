import { Service } from '@angular/core';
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
import { operatorIsBack, retryUntilAnswered } from './retry-pause';
import { StateValue } from './state-value';

/** Whoever is whole again sooner was never behind for the player. */
const unnoticedMs = 1500;

const connection = 'connection';

/**
 * Says whether what the screens show is current: the connection stands, and every feed that comes over
 * it has got what it missed. While it is not, all odds are locked, and the player reads why.
 */
@Service()
export class FeedStateService {
  private readonly current = new StateValue(true);
  private readonly known = new Set([connection]);
  private readonly behind = new BehaviorSubject<ReadonlySet<string>>(new Set());

  readonly changes: Observable<boolean> = this.current.changes;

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

  /** Every feed misses what the operator says from now on. */
  loseConnection(): void {
    this.behind.next(new Set(this.known));
  }

  /** The feeds follow, each with its own `catchUp` or `complete`. */
  restoreConnection(): void {
    this.remove(connection);
  }

  /** The feed has missed something. */
  miss(feed: string): void {
    this.known.add(feed);
    if (!this.behind.value.has(feed)) this.behind.next(new Set([...this.behind.value, feed]));
  }

  /** The feed misses nothing. Without a connection that does not last. */
  complete(feed: string): void {
    this.known.add(feed);
    if (!this.behind.value.has(connection)) this.remove(feed);
  }

  /** For the request that brings a feed what it may have missed. */
  catchUp<T>(feed: string, request: Observable<T>): Observable<T> {
    return request.pipe(
      tap({ next: () => this.complete(feed), error: () => this.miss(feed) }),
      retryUntilAnswered(),
      // What the operator refuses now he may give on the next connection.
      retry({ delay: () => operatorIsBack }),
    );
  }

  private remove(feed: string): void {
    const behind = new Set(this.behind.value);
    if (behind.delete(feed)) this.behind.next(behind);
  }
}
