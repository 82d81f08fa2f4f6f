import type { Page } from '@playwright/test';

/** What the first screen of a page may cost. */
export const firstScreenBudget = { scriptKilobytes: 160, seconds: 1.5 };

export interface FirstScreen {
  /** When the largest element stood, counted from the navigation. */
  seconds: number;
  /** Compressed scripts that were asked for until then. */
  scripts: { name: string; kilobytes: number }[];
  scriptKilobytes: number;
}

/** Watches the page just opened until no larger element has come for a while. */
export async function measureFirstScreen(page: Page, quietSeconds: number): Promise<FirstScreen> {
  const { paintedAt, files } = await page.evaluate(async (quietMs) => {
    const largest = await new Promise<PerformanceEntry>((resolve) => {
      let quiet = 0;
      new PerformanceObserver((list) => {
        clearTimeout(quiet);
        quiet = window.setTimeout(resolve, quietMs, list.getEntries().at(-1));
      }).observe({ type: 'largest-contentful-paint', buffered: true });
    });
    const resources = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    return {
      paintedAt: largest.startTime,
      files: resources
        .filter((file) => file.startTime < largest.startTime)
        .map((file) => ({ address: file.name, bytes: file.encodedBodySize })),
    };
  }, quietSeconds * 1000);

  const scripts = files
    .map(({ address, bytes }) => ({ name: new URL(address).pathname, kilobytes: bytes / 1000 }))
    .filter(({ name }) => name.endsWith('.js'));
  return {
    seconds: paintedAt / 1000,
    scripts,
    scriptKilobytes: scripts.reduce((sum, script) => sum + script.kilobytes, 0),
  };
}
