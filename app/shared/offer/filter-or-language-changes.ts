import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { merge, Observable, skip } from 'rxjs';
import { FilterParamsImplService } from './filter-params-impl.service';

/**
 * Emits when the time filter or the language changes, so that lists of the offer must be loaded again.
 * Call it in a field or a constructor.
 */
export function filterOrLanguageChanges(): Observable<unknown> {
  return merge(
    inject(FilterParamsImplService).getTimeFilterObs().pipe(skip(1)),
    inject(TranslateService).onLangChange,
  );
}
