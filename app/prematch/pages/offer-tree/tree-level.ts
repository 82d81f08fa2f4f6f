import { Signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { EMPTY, merge, Observable, startWith, Subject, switchMap } from 'rxjs';
import { LoadState } from '../../../shared/load-state';
import { filterOrLanguageChanges } from '../../../shared/offer/filter-or-language-changes';
import type { OfferNode } from '../../state/offer-node';

/**
 * Loads the children of an open node in the tree, and loads them again when time filter or language
 * change. Create it in a field of the component that shows them.
 */
export class TreeLevel {
  private readonly state = new LoadState();
  private readonly retries = new Subject<void>();

  constructor(
    parent: Signal<OfferNode | undefined>,
    load: (parent: OfferNode) => Observable<void>,
  ) {
    const loads = merge(filterOrLanguageChanges(), this.retries).pipe(startWith(undefined));
    toObservable(parent)
      .pipe(
        switchMap((node) =>
          node ? loads.pipe(switchMap(() => this.state.watch(load(node)))) : EMPTY,
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  hasFailed(): boolean {
    return this.state.hasFailed();
  }

  tryAgain(): void {
    this.retries.next();
  }
}
