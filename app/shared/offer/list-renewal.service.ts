import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, map, Observable, switchMap } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { TimerService } from '../../platform/offer/timer.service';
import { whenFirstScreenStands } from '../after-first-screen';
import { ignoreFailure } from '../load-state';
import type { Loaded } from '../loaded';

export type Matches = readonly PrematchMatch[] | undefined;

/** When the player arrived at the page that he sees, and whether he has seen it before. */
export interface Visit {
  arrival: number;
  isReturn: boolean;
}

/**
 * Loads the match lists of a page again when the player returns to it, and when one of their matches has
 * begun. Each page provides an instance of its own.
 */
@Service()
export class ListRenewalService {
  private readonly timerService = inject(TimerService);

  /** Undefined while another page covers this one. */
  private readonly visit = new StateValue<Visit | undefined>(undefined);
  private isReturn = false;

  /** Called by the page when it is shown. */
  enter(): void {
    this.visit.publish({ arrival: Date.now(), isReturn: this.isReturn });
    this.isReturn = true;
  }

  leave(): void {
    this.visit.publish(undefined);
  }

  /** Renews a loaded value that has these matches. Call it in the constructor of the component that shows them. */
  renew<T>(loaded: Loaded<T>, matches: () => Matches): void {
    this.follow(matches, () => loaded.request).subscribe((value) => loaded.set(value));
  }

  /**
   * Emits the answers that replace `matches`, which is undefined before the first load.
   * Call it in a constructor. `isOld` is true for a list that has outlived its former page.
   */
  follow<T>(matches: () => Matches, request: () => Observable<T>, isOld = false): Observable<T> {
    const visits = this.visit.changes.pipe(
      map((visit) => visit && { ...visit, isReturn: visit.isReturn || isOld }),
    );
    return whenFirstScreenStands().pipe(
      switchMap(() => import('./renewals')),
      switchMap(({ renewals }) => renewals(visits, this.timerService, matches, request)),
      catchError(ignoreFailure),
      takeUntilDestroyed(),
    );
  }
}
