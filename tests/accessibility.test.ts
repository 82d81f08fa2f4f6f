import { expectAccessible } from './accessibility.ts';
import { expect, test } from './client.ts';

test('the home page is accessible', async ({ page }) => {
  await page.goto('/');
  await expect(
    page.getByRole('heading', { name: 'Sportsko klađenje i onlajn kazino' }),
  ).toBeVisible();

  await expectAccessible(page);
});
