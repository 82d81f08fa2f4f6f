import { afterAll, beforeEach, vi } from 'vitest';
import { GlobalConfig } from './platform/base/configuration/global-config';
import { removeScript } from './platform/base/outside/outside-scripts';
import { BaseRoutes } from './platform/base/page/base-routes';
import { compareClocks } from './platform/base/requests/operator-time';
import { AppNavigationRoutes, AppRouteMap } from './shared/routes/app-navigation-routes';

// On a busy machine the first use of a component can take long.
const patience = { testTimeout: 60_000, expect: { poll: { timeout: 15_000 } } };
vi.setConfig(patience);
// `vi.waitFor` has no setting, and would give up after a second.
const { waitFor } = vi;
vi.waitFor = (check, options = patience.expect.poll) => waitFor(check, options);

// The test document has no layout, so nothing in it ever changes its size or scrolls.
globalThis.ResizeObserver = class {
  observe = vi.fn();
  unobserve = vi.fn();
  disconnect = vi.fn();
};
Element.prototype.scrollIntoView = vi.fn();
// For the same reason, it cannot hide anything.
Element.prototype.checkVisibility = function () {
  return this.isConnected;
};

// The document's own frames stop for good when one of them is asked for while a test has fake timers.
globalThis.requestAnimationFrame = (draw) => setTimeout(() => draw(performance.now()), 16);
globalThis.cancelAnimationFrame = (frame) => clearTimeout(frame);

// The document counts the time of its events from another moment than `performance.now()`, unlike browsers.
Object.defineProperty(Event.prototype, 'timeStamp', { get: () => performance.now() });

/**
 * Objects that the client changes in place: installing a path table, for example, rewrites the
 * templates of the routes.
 */
const shared: object[] = [GlobalConfig, BaseRoutes, AppNavigationRoutes, AppRouteMap];
const initial = shared.map((members) => structuredClone({ ...members }));

const kit = globalThis as { Ionic?: { platforms?: string[] } };

/**
 * All test files share one page, which is faster. So each test must find the page as a new visitor would.
 */
function clearPage(): void {
  // An answer from which the client learns that its clock is right.
  vi.setSystemTime(0);
  compareClocks(new Date(0).toUTCString(), 999);
  vi.useRealTimers();
  vi.unstubAllGlobals();
  for (const [place, members] of shared.entries()) {
    Object.assign(members, structuredClone(initial[place]));
  }
  // The bridge of a phone app, and what the kit has concluded from it.
  Reflect.deleteProperty(globalThis, 'Capacitor');
  delete kit.Ionic?.platforms;
  // Whoever moves the focus may press anything next.
  dispatchEvent(new KeyboardEvent('keydown', { key: 'Tab' }));
  localStorage.clear();
  sessionStorage.clear();
  history.replaceState(null, '', '/');
  document.title = '';
  document.body.replaceChildren();
  for (const element of [...document.head.children]) {
    if (element instanceof HTMLScriptElement) removeScript(element.src);
    // Angular keeps the styles of components that were shown before.
    if (!(element instanceof HTMLStyleElement)) element.remove();
  }
  for (const element of [document.documentElement, document.body]) {
    for (const { name } of [...element.attributes]) element.removeAttribute(name);
  }
}

beforeEach(clearPage);
afterAll(clearPage);
