import { HttpClient } from '@angular/common/http';
import { TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { Observable, retry } from 'rxjs';
import { DomainService } from './domain.service';

/** Loads one flat file for each language: the whole key leads to its text. */
export function createTranslateLoader(
  http: HttpClient,
  domainService: DomainService,
): TranslateLoader {
  return {
    getTranslation: (language: string): Observable<TranslationObject> =>
      http
        .get<TranslationObject>(`${domainService.getAddress()}/translations/${language}.json`)
        // The start waits for this file, so one dropped connection must not stop it.
        .pipe(retry({ count: 2, delay: 300 })),
  };
}
