import { afterEach, vi } from 'vitest';
import { BaseRoutes } from './platform/start-up/base-routes';
import { AppNavigationRoutes, AppRouteMap } from './shared/routes/app-navigation-routes';

// A busy machine may need long for the first use of a part.
const patience = { testTimeout: 60_000, expect: { poll: { timeout: 15_000 } } };
vi.setConfig(patience);

// The test document has no layout, so nothing in it ever changes its size.
globalThis.ResizeObserver = class {
  observe = vi.fn();
  unobserve = vi.fn();
  disconnect = vi.fn();
};

// An installed path table rewrites the templates for all tests of its file.
const templates = [BaseRoutes, AppNavigationRoutes, AppRouteMap];
const texts = templates.map((members) => ({ ...members }));

afterEach(() => {
  for (const [index, members] of templates.entries()) Object.assign(members, texts[index]);
});
