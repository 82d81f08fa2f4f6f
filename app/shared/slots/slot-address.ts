import { linkIn } from '../../platform/base/outside/outside-address';

/** What the browser opens when the player wants a slot or tile in a new tab. */
export const slotAddress = (path: string, language: string): string =>
  linkIn(language, path).replace(/^(?!https?:|\/)/, '/');
