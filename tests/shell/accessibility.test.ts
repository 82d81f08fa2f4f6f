/*
 * Runs the shared accessibility check on the home page and on a casino lobby, each time after a
 * heading shows that the content is there.
 */
import { expectAccessible } from '../accessibility.ts';
import { expect, isDesktop, test } from '../client.ts';

test('the home page is accessible', async ({ page }) => {
  await page.goto('/');
  await expect(
    page.getByRole('heading', { name: 'Sportsko klađenje i onlajn kazino' }),
  ).toBeVisible();
  // The banners of the jackpots come last, and have no name before their amounts.
  const jackpots = page.locator('tq-landing-page-banner tq-fazi-jackpot');
  // A digit in the last banner shows that its amount has come, on which its name depends.
  if (isDesktop()) await expect(jackpots.last()).toContainText(/\d/);

  await expectAccessible(page);
});

test('a casino lobby is accessible', async ({ page }) => {
  await page.goto('/sr/lobby-classic');
  await expect(page.getByRole('heading', { name: 'Najpopularnije igre' })).toBeVisible();

  await expectAccessible(page);
});
