import { computed, Signal } from '@angular/core';
import { translate } from '@ngx-translate/core';

/** The name of a league or league group; those without one stand under the extras. Made in a field. */
export function nameOrExtras(name: () => string): Signal<string> {
  const extras: Signal<string> = translate('header.extras');
  return computed(() => name() || extras());
}
