import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** Reads texts by their keys, in the player's language. For fields of a class, as `inject` is. */
export function playerText(): (key: string, values?: Record<string, unknown>) => string {
  const translateService = inject(TranslateService);
  return (key, values) => translateService.instant(key, values) as string;
}
