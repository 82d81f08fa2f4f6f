import { inject, signal, Signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, merge, Observable, Subject, switchMap } from 'rxjs';
import { FilterParamsImplService } from '../../state/filter-params-impl.service';
import type { OfferNode } from '../../state/offer-node';

/**
 * Keeps the children of an open node up to date with time filter and language. Made in a field of the
 * component that shows them.
 */
export class TreeLevel {
  private readonly failed = signal(false);
  private readonly retries = new Subject<void>();

  constructor(
    parent: Signal<OfferNode | undefined>,
    load: (parent: OfferNode) => Observable<void>,
  ) {
    const loads = merge(
      inject(FilterParamsImplService).getTimeFilterObs(),
      inject(TranslateService).onLangChange,
      this.retries,
    );
    toObservable(parent)
      .pipe(
        switchMap((node) => (node ? loads.pipe(switchMap(() => this.ask(load(node)))) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  hasFailed(): boolean {
    return this.failed();
  }

  tryAgain(): void {
    this.retries.next();
  }

  private ask(request: Observable<void>): Observable<void> {
    this.failed.set(false);
    return request.pipe(
      catchError((error: unknown) => {
        console.error(error);
        this.failed.set(true);
        return EMPTY;
      }),
    );
  }
}
