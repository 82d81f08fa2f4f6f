import { isTerminalPage } from './terminal-page';

/** 1024 px. In `em` the widths grow with the text size that the player has set in the browser. */
export const desktopWindow = '(width >= 64em)';
const mobileDevice = /Mobi|Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini/i;

export const isMobileDevice = (): boolean => mobileDevice.test(navigator.userAgent);

/**
 * Whether the client will have the layout of the desktop. A phone held sideways can be as wide. A betting-shop
 * terminal always has it, although its window can be narrow and its browser that of a phone.
 */
export const fitsDesktop = (): boolean =>
  isTerminalPage || (matchMedia(desktopWindow).matches && !isMobileDevice());
