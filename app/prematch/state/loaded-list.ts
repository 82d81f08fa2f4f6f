import { signal } from '@angular/core';
import { Observable, startWith, Subject, switchMap } from 'rxjs';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import type { ListRenewalService } from './list-renewal.service';
import { LoadState } from './load-state';

/** A list that is asked for again and again. Only the newest answer counts, and a failure keeps the list. */
export class LoadedList<T> {
  private readonly list = signal<T[] | undefined>(undefined);
  private readonly state = new LoadState();
  private readonly loads = new Subject<void>();

  /** Once loaded, it is loaded again with each of the `changes`. */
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

  /** Also tries again after a failure. */
  load(): void {
    this.loads.next();
  }

  /** For a component that shows matches, in its constructor. */
  renewWith(this: LoadedList<PrematchMatch>, renewal: ListRenewalService): void {
    renewal.follow(() => this.list(), this.request).subscribe((list) => this.list.set(list));
  }

  /** None before the first answer. */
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
