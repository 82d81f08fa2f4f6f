import { signal } from '@angular/core';
import { Observable, startWith, Subject, switchMap } from 'rxjs';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { LoadState } from '../load-state';
import type { ListRenewalService } from './list-renewal.service';

/**
 * A list that is loaded again and again. Only the newest answer counts. When loading
 * fails, the old list stays.
 */
export class LoadedList<T> {
  private readonly list = signal<T[] | undefined>(undefined);
  private readonly state = new LoadState();
  private readonly loads = new Subject<void>();

  /** After the first call of `load`, the list is also loaded each time `changes` emits. */
  constructor(
    private readonly request: () => Observable<T[]>,
    changes: Observable<unknown>,
  ) {
    this.loads
      .pipe(
        switchMap(() => changes.pipe(startWith(undefined))),
        switchMap(() => this.state.watch(request())),
      )
      .subscribe((list) => this.list.set(list));
  }

  /** Loads the list, also after a failure. */
  load(): void {
    this.loads.next();
  }

  /**
   * Renews the list when the player returns to its page or a match has begun. Call it in the constructor
   * of a component that shows matches.
   */
  renewWith(this: LoadedList<PrematchMatch>, renewal: ListRenewalService): void {
    renewal.follow(() => this.list(), this.request).subscribe((list) => this.list.set(list));
  }

  /** Undefined before the first answer. */
  get(): T[] | undefined {
    return this.list();
  }

  isLoading(): boolean {
    return this.state.isLoading();
  }

  hasFailed(): boolean {
    return this.state.hasFailed();
  }
}
