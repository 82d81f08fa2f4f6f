import { HttpClient } from '@angular/common/http';
import { TranslateLoader, TranslateService, TranslationObject } from '@ngx-translate/core';
import { firstValueFrom, Observable } from 'rxjs';
import { DomainService } from '../base/domain.service';
import { retryBriefly } from '../base/retry-pause';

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
        .pipe(retryBriefly()),
  };
}

/** Speaks the first of these languages whose texts load and tells which; fails when none does. */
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
