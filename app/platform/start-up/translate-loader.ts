import { HttpClient } from '@angular/common/http';
import { inject } from '@angular/core';
import { TranslateLoader, TranslateService, TranslationObject } from '@ngx-translate/core';
import { firstValueFrom, Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { retryBriefly } from '../base/requests/retry-pause';

/** Loads one file for each language. It maps every complete key to its text. */
export function createTranslateLoader(
  http = inject(HttpClient),
  domainService = inject(DomainService),
): TranslateLoader {
  return {
    getTranslation: (language: string): Observable<TranslationObject> =>
      http
        .get<TranslationObject>(`${domainService.getAddress()}/translations/${language}.json`)
        // The start of the client waits for this file, so it is requested again when
        // the connection breaks.
        .pipe(retryBriefly()),
  };
}

/**
 * Uses the first of these languages whose texts can be loaded, and returns it. Fails when there is none.
 */
export async function useFirstLanguage(
  translateService: TranslateService,
  [language, ...others]: string[],
): Promise<string> {
  try {
    await firstValueFrom(translateService.use(language));
    return language;
  } catch (error) {
    if (others.length === 0) throw error;
    return useFirstLanguage(translateService, others);
  }
}
