import { inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, map, merge, Observable, ObservableInput, Subject, switchAll } from 'rxjs';
import { AuthStateService } from '../platform/base/session/auth-state.service';
import { LoadState } from './load-state';

/**
 * A value that is loaded again and again. Only the newest answer counts. When loading fails, the old value
 * stays. Create it in a field or a constructor: it ends with the component.
 *
 * The request may also put its answer into records that stand elsewhere and are kept, such as the tree of the offer.
 */
export class Loaded<T> {
  private readonly value = signal<T | undefined>(undefined);
  private readonly state = new LoadState();
  private readonly loads = new Subject<void>();
  private readonly renewals = new Subject<void>();

  /** Asks for the value without taking it over. `set` does that, if the answer is wanted. */
  readonly request: Observable<T>;

  /** The value is loaded by `load`, and each time one of the `changes` emits. */
  constructor(request: () => ObservableInput<T>, ...changes: Observable<unknown>[]) {
    this.request = defer(request);
    merge(
      merge(this.loads, ...changes).pipe(map(() => this.state.watch(this.request))),
      this.renewals.pipe(map(() => this.state.watchRenewal(this.request))),
    )
      .pipe(switchAll(), takeUntilDestroyed())
      .subscribe((value) => this.value.set(value));
  }

  /**
   * For what belongs to the player: when another one takes over the open page, the value goes, and his own is loaded.
   * Call it in a field or a constructor.
   */
  perSession(): this {
    const authStateService = inject(AuthStateService);
    authStateService.changes.pipe(takeUntilDestroyed()).subscribe(() => {
      this.value.set(undefined);
      if (authStateService.isAuthenticated()) this.load();
    });
    return this;
  }

  /** Loads the value, also after a failure. */
  load(): void {
    this.loads.next();
  }

  /** Loads the value again in the background. The player sees nothing of it when this fails. */
  renew(): void {
    this.renewals.next();
  }

  /** Undefined before the first answer. */
  get(): T | undefined {
    return this.value();
  }

  /** For a newer value that has come on another way. */
  set(value: T): void {
    this.value.set(value);
  }

  isLoading(): boolean {
    return this.state.isLoading();
  }

  hasFailed(): boolean {
    return this.state.hasFailed();
  }
}
