import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** Reads texts by their keys, in the player's language. For fields of a class, as `inject` is. */
export function playerText(): (key: string) => string {
  const translateService = inject(TranslateService);
  return (key) => translateService.instant(key) as string;
}
