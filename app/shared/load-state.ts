import { signal } from '@angular/core';
import { catchError, EMPTY, Observable, tap } from 'rxjs';
import { reportFault } from '../platform/base/requests/report-fault';

/** What browsers throw when the code is wrong, and not the line or the operator. */
const programErrors = [RangeError, ReferenceError, SyntaxError, TypeError];

/**
 * Logs the reason for developers, and reports it when the client itself is at fault. The player sees on the screen
 * that something was not loaded.
 */
export function logNotLoaded(error: unknown): void {
  console.error('Not loaded', error);
  if (programErrors.some((type) => error instanceof type)) reportFault(error);
}

/** Ends the request without an answer. A later request may work. */
export function ignoreFailure(error: unknown): Observable<never> {
  logNotLoaded(error);
  return EMPTY;
}

/** The state of the newest request, for something that is loaded again and again. */
export class LoadState {
  private readonly state = signal<'loading' | 'answered' | 'failed' | undefined>(undefined);

  /** Use it inside a `switchMap`: a failure then ends only this request and not the whole stream. */
  watch<T>(request: Observable<T>): Observable<T> {
    this.state.set('loading');
    return request.pipe(
      tap(() => this.state.set('answered')),
      catchError((error: unknown) => {
        this.state.set('failed');
        return ignoreFailure(error);
      }),
    );
  }

  /**
   * For a newer value that the player has not asked for: while it loads, and when that fails, the state stays as it is.
   * Only in place of a request that is still running does it count like any other, because somebody waits for it.
   */
  watchRenewal<T>(request: Observable<T>): Observable<T> {
    if (!this.isAnswered() && !this.hasFailed()) return this.watch(request);
    return request.pipe(
      tap(() => this.state.set('answered')),
      catchError(ignoreFailure),
    );
  }

  isLoading(): boolean {
    return this.state() === 'loading';
  }

  isAnswered(): boolean {
    return this.state() === 'answered';
  }

  hasFailed(): boolean {
    return this.state() === 'failed';
  }
}
