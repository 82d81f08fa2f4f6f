import { defineConfig, devices } from '@playwright/test';
import { findBrowser } from './tools/browser.ts';
import { countPlaces } from './tools/places.ts';

/** These tests open no page, so they run once and not for each device. */
const withoutPage = [
  'texts.test.ts',
  'account-operator.test.ts',
  'gifts-operator.test.ts',
  'casino-operator.test.ts',
  'offer-operator.test.ts',
  'ticket-operator.test.ts',
  'live-operator.test.ts',
  'live-media-operator.test.ts',
  'played-operator.test.ts',
  'results-operator.test.ts',
  'payin-operator.test.ts',
  'payout-operator.test.ts',
  'transactions-operator.test.ts',
  'terminal-operator.test.ts',
  'placed-figures.test.ts',
  'web-server.test.ts',
  'nginx.test.ts',
  'brand.test.ts',
];

/** The sandbox operator and the pages are in the same time zone, so their days begin at the same time. */
const timezoneId = 'Europe/Belgrade';
process.env['TZ'] = timezoneId;

export default defineConfig({
  testDir: 'tests',
  testMatch: '*.test.ts',
  fullyParallel: true,
  forbidOnly: Boolean(process.env['CI']),
  // A flow that fails runs a second time to leave a trace. When it passes then, the run is not red, but
  // `npm test` names the flow at its end.
  retries: 1,
  workers: countPlaces(),
  // A page takes long on a busy machine. A long limit costs no time in tests that pass.
  timeout: 240_000,
  expect: { timeout: 60_000 },
  reporter: [['list'], ['json', { outputFile: 'test-results/flows.json' }]],
  use: {
    launchOptions: {
      executablePath: findBrowser(),
      // No page of a flow lives long enough to win back the time for optimizing its scripts.
      args: ['--js-flags=--no-opt,--no-maglev'],
    },
    // The flows of a worker follow one another in one tab, which Playwright empties in between. In a new one,
    // the client takes longer to start.
    reuseContext: true,
    serviceWorkers: 'block',
    // Without it, a step that waits for nothing holds a worker until the end of the long limit.
    actionTimeout: 60_000,
    // A trace takes a tenth of the time of a flow, so only the second run of a failed one has it. What the
    // page showed the first time stands in `error-context.md` beside it.
    trace: 'on-first-retry',
    locale: 'sr-Latn-RS',
    timezoneId,
  },
  projects: [
    { name: 'without page', testMatch: withoutPage },
    {
      name: 'phone',
      testIgnore: withoutPage,
      // The browser draws without a graphics card, and seven times as many points take it half of the time.
      use: { ...devices['Pixel 7'], deviceScaleFactor: 1, viewport: { width: 390, height: 844 } },
    },
    { name: 'desktop', testIgnore: withoutPage, use: { viewport: { width: 1440, height: 900 } } },
  ],
});
