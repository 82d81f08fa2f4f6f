import { expectAccessible } from './accessibility.ts';
import { expect, test } from './client.ts';

test('the home page is accessible', async ({ page }) => {
  await page.goto('/');
  await expect(
    page.getByRole('heading', { name: 'Sportsko klađenje i onlajn kazino' }),
  ).toBeVisible();

  await expectAccessible(page);
});

test('a casino lobby is accessible', async ({ page }) => {
  await page.goto('/sr/lobby-classic');
  await expect(page.getByRole('heading', { name: 'Najpopularnije igre' })).toBeVisible();

  await expectAccessible(page);
});
