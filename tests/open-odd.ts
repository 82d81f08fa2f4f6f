import type { Locator } from '@playwright/test';

const openOdd = '.odd-btn:not(.locked)[aria-pressed]';

/**
 * An odd to tap among rows or cards. The first matches may close at any moment, so it is one of the
 * last, and the link of its match keeps the locator there.
 */
export async function findOpenOdd(matches: Locator): Promise<Locator> {
  const page = matches.page();
  const open = matches.filter({ has: page.locator(openOdd) });
  const path = await open.last().getByRole('link').first().getAttribute('href');
  return matches
    .filter({ has: page.locator(`a[href="${path}"]`) })
    .locator('.odd-btn[aria-pressed]')
    .first();
}
