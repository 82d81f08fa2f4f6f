import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { expect, expectNothingBefore, readFirst, scrollTo, test } from '../client.ts';

/** The address that the map shows now. The frame's own attribute keeps the first one. */
const shownMap = (page: Page) =>
  page
    .frames()
    .find((frame) => frame.url().includes('/map?'))
    ?.url() ?? '';

async function chooseCity(page: Page, city: string) {
  await page.getByRole('button', { name: /^\*\s+Grad/ }).click();
  await page.getByRole('button', { name: city, exact: true }).click();
}

test('the map follows the chosen city and shop', async ({ page, sandbox }) => {
  await page.goto('/sr/uplatna-mesta');
  await expect.poll(() => shownMap(page)).toContain('&ll=44.016521,21.005859&z=6');
  await expect(page.getByRole('button', { name: /Korzo 8/ })).toBeVisible();
  await expectAccessible(page);

  await chooseCity(page, 'Novi Sad');
  await expect.poll(() => shownMap(page)).toContain('&ll=45.2551,19.8352&z=11&language=sr');
  await expect(page.getByRole('button', { name: /Korzo 8/ })).toBeHidden();

  const shop = page.getByRole('button', { name: /Futoška 109a/ });
  await shop.scrollIntoViewIfNeeded();
  await readFirst(page);
  await shop.click();
  await expect.poll(() => shownMap(page)).toContain('&z=14&language=sr');
  const map = page.frameLocator('iframe[title=map]');
  await expect(map.locator('.pin.chosen')).toHaveText('Futoška 109a');
  await expect(page.locator('iframe')).toBeInViewport({ ratio: 0.9 });
  // The way back leads out of the page, not through the places that the map has shown.
  await expectNothingBefore(page);

  await sandbox.control('shop/add', { city: 'Atlantida', street: 'Obala 1' });
  await page.reload();
  await page.getByRole('button', { name: /Obala 1/ }).click();
  await expect(page.getByText('Ovo mesto nije na mapi.')).toBeVisible();
});

test('further shops come while the player scrolls', async ({ page }) => {
  const shops = Array.from({ length: 150 }, (_, place) => ({
    cityName: 'Beograd',
    address: `Beograd, Ulica ${place + 1}`,
  }));
  await page.route('**/locationForDisplay.json*', (route) => route.fulfill({ json: shops }));
  await page.goto('/sr/uplatna-mesta');
  await scrollTo(page.getByRole('button', { name: 'Ulica 150' }), page.locator('button.place'));
});

test('the shops are listed without a map', async ({ page, sandbox }) => {
  await sandbox.control('config/remove', { key: 'mapEmbedUrl' });
  await page.goto('/sr/uplatna-mesta');
  await chooseCity(page, 'Subotica');
  await expect(page.getByRole('button', { name: /Segedinski put 70/ })).toBeVisible();
  await expect(page.locator('iframe')).toHaveCount(0);
});

test.describe('when requests fail', () => {
  test.use({ expectedErrors: [/Failed to load resource|Not loaded/] });

  test('list and position can be asked for again', async ({ page, sandbox }) => {
    // Refused requests: without any answer, the client would soon ask again by itself.
    await sandbox.control('http/fail', { path: '/ovix/locationForDisplay.json', status: 400 });
    await page.goto('/sr/uplatna-mesta');
    await expect(page.getByText('Uplatna mesta nisu učitana.')).toBeVisible();
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();

    await sandbox.control('http/fail', { path: '/geocoding', status: 400 });
    await page.getByRole('button', { name: /Korzo 8/ }).click();
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await expect.poll(() => shownMap(page)).toContain('&z=14');
  });
});

test('game descriptions explain each pick', async ({ page }) => {
  await page.goto('/sr/opis-igara');
  await page.getByRole('button', { name: 'Fudbal', exact: true }).click();
  await page.getByRole('button', { name: 'Poluvreme / kraj', exact: true }).click();
  await expect(
    page.getByText('X-1 - Posle prvog dela nerešeno, na kraju pobeđuje domaćin'),
  ).toBeVisible();
  await expectAccessible(page);
});
