import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, Observable, switchMap } from 'rxjs';
import { StateValue } from '../../platform/base/state-value';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { whenFirstScreenStands } from '../../shared/after-first-screen';
import { ignoreFailure } from './load-state';
import { TimerService } from './timer.service';

export type Matches = readonly PrematchMatch[] | undefined;

/** When the player came to a page that he sees now, and whether he has seen it before. */
export interface Visit {
  arrival: number;
  isReturn: boolean;
}

/**
 * Asks again for the match lists of a page when the player comes back to it, and when one of their
 * matches has begun. Each page provides one of its own.
 */
@Service()
export class ListRenewalService {
  private readonly timerService = inject(TimerService);

  /** None while another page covers this one. */
  private readonly visit = new StateValue<Visit | undefined>(undefined);
  private isReturn = false;

  /** For the page. */
  enter(): void {
    this.visit.publish({ arrival: Date.now(), isReturn: this.isReturn });
    this.isReturn = true;
  }

  leave(): void {
    this.visit.publish(undefined);
  }

  /** Emits the visit of a page that is seen, and none while another one covers it. */
  getVisits(): Observable<Visit | undefined> {
    return this.visit.changes;
  }

  /**
   * Answers to `request` that shall take the place of `matches`, which are none before the first load.
   * Called in a constructor.
   */
  follow<T>(matches: () => Matches, request: () => Observable<T>): Observable<T> {
    return whenFirstScreenStands().pipe(
      switchMap(() => import('./renewals')),
      switchMap(({ renewals }) =>
        renewals(this.visit.changes, this.timerService, matches, request),
      ),
      catchError(ignoreFailure),
      takeUntilDestroyed(),
    );
  }
}
