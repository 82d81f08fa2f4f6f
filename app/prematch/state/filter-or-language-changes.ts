import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { merge, Observable, skip } from 'rxjs';
import { FilterParamsImplService } from './filter-params-impl.service';

/** When lists of the offer have to be loaded anew. Called in a field or a constructor. */
export function filterOrLanguageChanges(): Observable<unknown> {
  return merge(
    inject(FilterParamsImplService).getTimeFilterObs().pipe(skip(1)),
    inject(TranslateService).onLangChange,
  );
}
