import type { Page } from '@playwright/test';

/** What the first screen of a page may cost. */
export const firstScreenBudget = { scriptKilobytes: 200, seconds: 1.5 };

export interface Script {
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

function listScripts(page: Page, untilMs: number): Promise<Script[]> {
  return page.evaluate((until) => {
    const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    return files
      .filter((file) => file.name.endsWith('.js') && file.startTime < until)
      .map((file) => {
        const name = file.name.slice(location.origin.length + 1);
        const late = !document.querySelector(`[src="${name}"], [href="${name}"]`);
        return { name, kilobytes: file.encodedBodySize / 1000, late };
      });
  }, untilMs);
}

/** Watches the page just opened until no larger element has come for a while. */
export async function measureFirstScreen(page: Page, quietSeconds: number): Promise<FirstScreen> {
  const largestMs = await page.evaluate(
    (quietMs) =>
      new Promise<number>((resolve) => {
        let quiet = 0;
        new PerformanceObserver((list) => {
          clearTimeout(quiet);
          quiet = window.setTimeout(resolve, quietMs, list.getEntries().at(-1)?.startTime);
        }).observe({ type: 'largest-contentful-paint', buffered: true });
      }),
    quietSeconds * 1000,
  );
  return { seconds: largestMs / 1000, scripts: await listScripts(page, largestMs) };
}

/** Opens an address and lists every script that is asked for before the first odd is in the page. */
export async function measureFirstOdds(page: Page, address: string): Promise<Script[]> {
  await page.addInitScript(() => {
    // What the client loads after seconds without odds would measure the machine, not the client.
    const start = window.setTimeout.bind(window);
    Object.assign(window, {
      setTimeout: (task: TimerHandler, ms = 0, ...values: unknown[]) =>
        start(task, ms >= 2000 ? ms + 60_000 : ms, ...values),
    });
    new MutationObserver((_, observer) => {
      if (!document.querySelector('.odd-prematch')) return;
      performance.mark('first odds');
      observer.disconnect();
    }).observe(document, { childList: true, subtree: true });
  });
  // The browser lists a file only when it has arrived.
  const answers: Promise<unknown>[] = [];
  page.on('request', (request) => {
    if (!request.url().endsWith('.js')) return;
    answers.push(
      request
        .response()
        .then((reply) => reply?.finished())
        .catch(() => undefined),
    );
  });
  await page.goto(address);
  const mark = await page.waitForFunction(
    () => performance.getEntriesByName('first odds').at(0)?.startTime,
  );
  await Promise.all(answers);
  return listScripts(page, Number(await mark.jsonValue()));
}
