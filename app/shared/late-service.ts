import { inject, Injector, Type } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map, Observable } from 'rxjs';
import { latePart } from './client-parts';

/** For a service whose code comes only when it is needed: with the first subscription. */
export function lateService<T>(load: () => Promise<Type<T>>): Observable<T> {
  const injector = inject(Injector);
  return latePart(load).pipe(
    takeUntilDestroyed(),
    map((type) => injector.get(type)),
  );
}
