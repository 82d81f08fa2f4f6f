import type { Page } from '@playwright/test';

export const isPhone = (page: Page) => (page.viewportSize()?.width ?? 0) < 1000;

/** Chooses an option above a list. On the phone the field opens its options first. */
export async function choose(page: Page, field: RegExp, option: string): Promise<void> {
  if (isPhone(page)) await page.getByRole('button', { name: field }).click();
  await page.getByRole('button', { name: option, exact: true }).click();
}
