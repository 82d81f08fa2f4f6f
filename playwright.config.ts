import { defineConfig, devices } from '@playwright/test';
import { findBrowser } from './tools/browser.ts';
import { countPlaces } from './tools/places.ts';

/** They open no page, so no device changes their result. */
const withoutPage = [
  'texts.test.ts',
  'account-operator.test.ts',
  'offer-operator.test.ts',
  'ticket-operator.test.ts',
  'live-operator.test.ts',
  'played-operator.test.ts',
  'placed-figures.test.ts',
  'web-server.test.ts',
];

/** Operator and pages see the same midnight. */
const timezoneId = 'Europe/Belgrade';
process.env['TZ'] = timezoneId;

export default defineConfig({
  testDir: 'tests',
  testMatch: '*.test.ts',
  fullyParallel: true,
  forbidOnly: Boolean(process.env['CI']),
  // A flow that passes only the second time is listed as flaky.
  retries: process.env['CI'] ? 1 : 0,
  workers: countPlaces(),
  // Busy machines need long for a page, and waiting costs nothing where all is well.
  timeout: 120_000,
  expect: { timeout: 30_000 },
  reporter: [['list'], ['json', { outputFile: 'test-results/flows.json' }]],
  use: {
    launchOptions: { executablePath: findBrowser() },
    serviceWorkers: 'block',
    // Its pictures would take a third of the time of every flow; the copies of the page tell as much.
    trace: { mode: process.env['CI'] ? 'on-first-retry' : 'retain-on-failure', screenshots: false },
    locale: 'sr-Latn-RS',
    timezoneId,
  },
  projects: [
    { name: 'without page', testMatch: withoutPage },
    {
      name: 'phone',
      testIgnore: withoutPage,
      use: { ...devices['Pixel 7'], viewport: { width: 390, height: 844 } },
    },
    { name: 'desktop', testIgnore: withoutPage, use: { viewport: { width: 1440, height: 900 } } },
  ],
});
