import type { Page } from '@playwright/test';
import type { LiveState } from '../../app/platform/live/live-message.ts';

export interface Script {
  name: string;
  /** The compressed size. */
  kilobytes: number;
  /** Whether another script asked for this one, because the page itself does not list it. */
  late: boolean;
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

/**
 * Watches the page just opened until no larger element has been drawn for some seconds. Tells when the largest one
 * was, in seconds from the navigation.
 */
export async function measureLargest(page: Page, quietSeconds: number): Promise<number> {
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
  return largestMs / 1000;
}

/**
 * Opens an address and lists all scripts that are asked for before an element for this
 * selector is in the page.
 */
export async function measureScriptsUntil(
  page: Page,
  address: string,
  element: string,
): Promise<Script[]> {
  await page.addInitScript((selector) => {
    // The client loads some scripts only after seconds of waiting, and the kit when the browser has time. Whether
    // they count must not depend on the speed of the machine, so these tasks start a minute later.
    const start = window.setTimeout.bind(window);
    Object.assign(window, {
      setTimeout: (task: TimerHandler, ms = 0, ...values: unknown[]) =>
        start(task, ms >= 2000 ? ms + 60_000 : ms, ...values),
      requestIdleCallback: (task: IdleRequestCallback) =>
        start(() => task({ didTimeout: true, timeRemaining: () => 0 }), 60_000),
    });
    new MutationObserver((_, observer) => {
      if (!document.querySelector(selector)) return;
      performance.mark('first screen');
      observer.disconnect();
    }).observe(document, { childList: true, subtree: true });
  }, element);
  // The browser lists a file only when it has arrived, so the measurement waits for all of them.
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
    () => performance.getEntriesByName('first screen').at(0)?.startTime,
  );
  await Promise.all(answers);
  return listScripts(page, Number(await mark.jsonValue()));
}

export const measureHomeScripts = (page: Page, address: string): Promise<Script[]> =>
  measureScriptsUntil(page, address, 'ion-content h1');

export const measureFirstOdds = (page: Page, address: string): Promise<Script[]> =>
  measureScriptsUntil(page, address, '.odd-prematch, .live-odd');

/** The address of the last football match by time. The client reads only the id in it. */
export async function findMatchLink(operator: string): Promise<string> {
  const answer = await fetch(
    `${operator}/ovix/offer/matches/by-time?annex=WEB&language=sr&sport=S`,
  );
  const { matches } = (await answer.json()) as { matches: { id: number }[] };
  return `${operator}/sr/ponuda/fudbal/S/liga/1/special/mec/${matches.at(-1)?.id}`;
}

/** The address of a running football match. */
export async function findLiveMatchLink(operator: string): Promise<string> {
  const answer = await fetch(`${operator}/ovix/live/state.json`);
  const { matches } = (await answer.json()) as LiveState;
  const match = matches.find(({ header }) => header?.sport === 'S' && header.showInLive);
  return `${operator}/sr/uzivo/fudbal/S/special/mec/${match?.matchCode}`;
}
