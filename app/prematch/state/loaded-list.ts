import { signal } from '@angular/core';
import { catchError, EMPTY, Observable, startWith, Subject, switchMap } from 'rxjs';

/** A list that is asked for again and again. Only the newest answer counts, and a failure keeps the list. */
export class LoadedList<T> {
  private readonly list = signal<T[] | undefined>(undefined);
  private readonly loading = signal(false);
  private readonly failed = signal(false);
  private readonly loads = new Subject<void>();

  /** Once loaded, it is loaded again with each of the `changes`. */
  constructor(request: () => Observable<T[]>, changes: Observable<unknown>) {
    this.loads
      .pipe(
        switchMap(() => changes.pipe(startWith(undefined))),
        switchMap(() => this.ask(request)),
      )
      .subscribe((list) => {
        this.list.set(list);
        this.loading.set(false);
      });
  }

  /** Also tries again after a failure. */
  load(): void {
    this.loads.next();
  }

  /** None before the first answer. */
  get(): T[] | undefined {
    return this.list();
  }

  isLoading(): boolean {
    return this.loading();
  }

  hasFailed(): boolean {
    return this.failed();
  }

  private ask(request: () => Observable<T[]>): Observable<T[]> {
    this.failed.set(false);
    this.loading.set(true);
    return request().pipe(
      catchError((error: unknown) => {
        console.error(error);
        this.failed.set(true);
        this.loading.set(false);
        return EMPTY;
      }),
    );
  }
}
