import type { Page } from '@playwright/test';

/** What the first screen of a page may cost. */
export const firstScreenBudget = { scriptKilobytes: 200, seconds: 1.5 };

interface Script {
  name: string;
  /** Compressed. */
  kilobytes: number;
  /** The page itself does not name it: the browser heard of it from another script. */
  late: boolean;
}

export interface FirstScreen {
  /** When the largest element stood, counted from the navigation. */
  seconds: number;
  /** What was asked for until then. */
  scripts: Script[];
}

export const sizeOf = (scripts: Script[]): number =>
  scripts.reduce((sum, script) => sum + script.kilobytes, 0);

/** Watches the page just opened until no larger element has come for a while. */
export function measureFirstScreen(page: Page, quietSeconds: number): Promise<FirstScreen> {
  return page.evaluate(async (quietMs) => {
    const largest = await new Promise<PerformanceEntry>((resolve) => {
      let quiet = 0;
      new PerformanceObserver((list) => {
        clearTimeout(quiet);
        quiet = window.setTimeout(resolve, quietMs, list.getEntries().at(-1));
      }).observe({ type: 'largest-contentful-paint', buffered: true });
    });
    const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    const scripts = files
      .filter((file) => file.name.endsWith('.js') && file.startTime < largest.startTime)
      .map((file) => {
        const name = file.name.slice(location.origin.length + 1);
        const late = !document.querySelector(`[src="${name}"], [href="${name}"]`);
        return { name, kilobytes: file.encodedBodySize / 1000, late };
      });
    return { seconds: largest.startTime / 1000, scripts };
  }, quietSeconds * 1000);
}
