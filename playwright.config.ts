import { defineConfig, devices } from '@playwright/test';
import { findBrowser } from './tools/browser.ts';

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

export default defineConfig({
  testDir: 'tests',
  testMatch: '*.test.ts',
  fullyParallel: true,
  forbidOnly: Boolean(process.env['CI']),
  // The offer moves with the real clock. A flow that passes only the second time is listed as flaky.
  retries: process.env['CI'] ? 1 : 0,
  workers: 4,
  timeout: 60_000,
  expect: { timeout: 15_000 },
  reporter: [['list'], ['json', { outputFile: 'test-results/flows.json' }]],
  use: {
    launchOptions: { executablePath: findBrowser() },
    serviceWorkers: 'block',
    trace: process.env['CI'] ? 'on-first-retry' : 'retain-on-failure',
    locale: 'sr-Latn-RS',
    timezoneId: 'Europe/Belgrade',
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
