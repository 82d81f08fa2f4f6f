import { signal } from '@angular/core';
import { catchError, EMPTY, Observable, tap } from 'rxjs';

/** The player reads of it on the screen; this tells a developer why. */
export function logNotLoaded(error: unknown): void {
  console.error('Not loaded', error);
}

/** The request ends without an answer; a later one may do better. */
export function ignoreFailure(error: unknown): Observable<never> {
  logNotLoaded(error);
  return EMPTY;
}

/** What became of the newest request for something that is asked for again and again. */
export class LoadState {
  private readonly state = signal<'loading' | 'answered' | 'failed' | undefined>(undefined);

  /** For the inside of a `switchMap`: a failure ends this request alone. */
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
