import { computed, Signal } from '@angular/core';
import { translate } from '@ngx-translate/core';

/**
 * The name of a league or league group, or "extras" when it has none. Call it in a
 * field of the component.
 */
export function nameOrExtras(name: () => string): Signal<string> {
  const extras: Signal<string> = translate('header.extras');
  return computed(() => name() || extras());
}
