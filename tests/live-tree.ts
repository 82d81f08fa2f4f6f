import type { Locator, Page } from '@playwright/test';

/** Opens all football leagues in the tree beside the live offer, so that their matches can be chosen. */
export async function openFootball(page: Page): Promise<Locator> {
  const tree = page.locator('tq-live-sport-tree');
  await tree.getByRole('button', { name: 'Fudbal', exact: true }).click();
  const leagues = tree.locator('.tree-row--group button');
  await leagues.first().waitFor();
  for (const league of await leagues.all()) await league.click();
  return tree;
}
