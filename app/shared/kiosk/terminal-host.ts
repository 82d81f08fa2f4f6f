import { listOf } from '../../platform/base/configuration/settings';
import { pageAddress } from '../../platform/base/outside/outside-address';

/** Whether a terminal's program may come from there: from the client's own address, or one that the operator names. */
export const isTerminalHost = (origin: string): boolean =>
  [location.origin, ...listOf('kioskHosts')].includes(origin);

/** Where the window around this page comes from. Undefined when nothing is around it, or a foreign page. */
export function terminalHost(): string | undefined {
  if (window.parent === window) return undefined;
  // Firefox does not name the windows around a page, but tells where the page was opened from.
  const origin = location.ancestorOrigins?.[0] ?? pageAddress(document.referrer)?.origin;
  return origin !== undefined && isTerminalHost(origin) ? origin : undefined;
}
