import type { BrowserContext, Page } from '@playwright/test';

/**
 * Every flow begins at this moment, both for its pages and for the operator. From there the time runs on.
 * `FLOW_TIME=2026-12-31T23:58+01:00 npm test` chooses another moment.
 */
const begin = Date.parse(process.env['FLOW_TIME'] ?? '2026-10-14T12:00+02:00');
if (Number.isNaN(begin)) throw new Error('FLOW_TIME wants a time such as 2026-12-31T23:58+01:00');

const RealDate = Date;
let ahead = 0;

/** Sets the clock of the test worker, and of the operator inside it, to the beginning. */
export function beginTime(): void {
  setAhead(begin - RealDate.now());
}

/** Moves the clocks of operator and page on. The page needs `page.clock.install()` before it opens. */
export async function passTime(page: Page, milliseconds: number): Promise<void> {
  setAhead(ahead + milliseconds);
  await page.clock.fastForward(milliseconds);
}

function setAhead(milliseconds: number): void {
  ahead = milliseconds;
  globalThis.Date = RealDate;
  moveDate(ahead);
}

/** Gives pages that are opened from now on the time of the worker. Their timers run as usual. */
export async function shareTime(context: BrowserContext): Promise<void> {
  await context.addInitScript(moveDate, ahead);
}

/** Gives a page that opens later the wrong time, as devices have it whose clock runs ahead or behind. */
export async function setClockWrong(page: Page, aheadMs: number): Promise<void> {
  await page.addInitScript(moveDate, aheadMs);
}

/** The same as the text of a script, for browsers that Playwright does not drive. */
export const timeScript = (): string => `(${moveDate.toString()})(${ahead});`;

/** Also runs in pages, so it uses nothing from outside. */
function moveDate(milliseconds: number): void {
  const RealDate = Date;
  const now = () => RealDate.now() + milliseconds;
  globalThis.Date = new Proxy(RealDate, {
    construct: (_, given: [], kind) =>
      Reflect.construct(RealDate, given.length > 0 ? given : [now()], kind) as Date,
    get: (_, name) => (name === 'now' ? now : (Reflect.get(RealDate, name) as unknown)),
  });
}
