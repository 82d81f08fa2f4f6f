import type { Page } from '@playwright/test';

/** From the next address on, the page adds up how far its parts move while others arrive. */
export async function watchShift(page: Page): Promise<void> {
  await page.addInitScript(() => {
    new PerformanceObserver((list) => {
      for (const shift of list.getEntries() as (PerformanceEntry & { value: number })[]) {
        const { dataset } = document.documentElement;
        dataset['shift'] = String(Number(dataset['shift'] ?? 0) + shift.value);
      }
    }).observe({ type: 'layout-shift', buffered: true });
  });
}

/** 0 when nothing has moved, 1 when all of the screen has moved by its whole height. */
export async function shiftOf(page: Page): Promise<number> {
  return Number(await page.locator('html').getAttribute('data-shift'));
}
