import { Service } from '@angular/core';
import { concat, defer, NEVER, Observable, of } from 'rxjs';
import { GlobalConfig } from '../base/configuration/global-config';

/** The languages that the player may choose from. */
@Service()
export class LanguageService {
  getLanguages(): Observable<string[]> {
    return concat(
      defer(() => of([...GlobalConfig.languages])),
      NEVER,
    );
  }
}
