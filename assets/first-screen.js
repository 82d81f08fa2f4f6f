import { fitsDesktop } from '../app/platform/base/page/fits-desktop.ts';

export const device = fitsDesktop() ? 'desktop' : 'phone';

/** The build lists the first screens in the page. Tells those that a path opens on this device. */
export const findScreens = (path) =>
  [...document.querySelectorAll('meta[name="screen"]')].filter(
    ({ dataset }) => dataset.device === device && path.match(dataset.path),
  );

/** The path of the screen with which the visit begins. */
export function findFirstPath() {
  try {
    // The start page mostly leads a player who is logged in on to the offer.
    if (location.pathname === '/' && localStorage.getItem('platform.session')) return '/offer';
  } catch {
    // This browser stores nothing, so nobody is logged in yet.
  }
  return location.pathname;
}
