import { defineConfig, devices } from '@playwright/test';
import type { BrowserOptions } from './browser-flow.ts';
import { firefox } from './firefox.ts';
import { webkit } from './webkit.ts';

/** The sandbox operator and the browsers are in the same time zone. */
process.env['TZ'] = 'Europe/Belgrade';

const phone = { width: 390, height: 844, userAgent: devices['iPhone 15'].userAgent };
const desktop = { width: 1440, height: 900 };

/** The main road and every area in browsers that Playwright does not drive: see `npm run browsers`. */
export default defineConfig<BrowserOptions>({
  testDir: '.',
  testMatch: ['main-road.ts', 'every-area.ts'],
  fullyParallel: true,
  workers: 2,
  // As in Chromium, a busy machine gets a second try.
  retries: 1,
  timeout: 240_000,
  expect: { timeout: 60_000, toPass: { timeout: 60_000 } },
  reporter: [['list'], ['json', { outputFile: '../../test-results/browsers.json' }]],
  // Playwright empties this folder first, and the traces of the flows in Chromium lie above it.
  outputDir: '../../test-results/browsers',
  projects: [firefox, webkit]
    .filter(({ isInstalled }) => isInstalled)
    .flatMap((engine) => [
      { name: `${engine.name}, phone`, use: { engine, device: phone } },
      { name: `${engine.name}, desktop`, use: { engine, device: desktop } },
    ]),
});
