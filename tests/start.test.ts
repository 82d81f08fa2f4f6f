import { expect, test } from './client.ts';

test('an empty browser opens the home page in the default language', async ({ page }) => {
  await page.goto('/');

  await expect(page.getByRole('heading', { name: 'Dobro došli' })).toBeVisible();
  await expect(page).toHaveURL('/sr/pocetna');
  await expect(page.locator('.splash-loading-wrap')).toHaveCount(0);
  expect(await page.evaluate(() => localStorage.getItem('lang'))).toBe('sr');
  expect(await page.evaluate(() => history.length), 'entries besides the empty tab').toBe(2);
});

test('an unknown stored language gives way to the default one', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('lang', 'xx'));
  await page.goto('/');

  await expect(page).toHaveURL('/sr/pocetna');
  expect(await page.evaluate(() => localStorage.getItem('lang'))).toBe('sr');
});
