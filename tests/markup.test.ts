import { basename, join } from 'node:path';
import { expect, test } from './client.ts';

const kit = join(import.meta.dirname, '../node_modules/@ionic/core/components');

test('the kit draws its icons under the content policy, which loads the cleaning with the first one', async ({
  page,
}) => {
  // Any part with an icon will do, served as if a screen had brought it.
  await page.route('/kit/*', (route) =>
    route.fulfill({ path: join(kit, basename(route.request().url())) }),
  );
  await page.goto('/');
  await page.getByRole('heading').waitFor();

  await page.evaluate(async (part) => {
    const { defineCustomElement } = (await import(part)) as { defineCustomElement(): void };
    defineCustomElement();
    document.body.prepend(document.createElement('ion-searchbar'));
  }, '/kit/ion-searchbar.js');

  await expect(page.locator('ion-searchbar ion-icon svg').first()).toBeVisible();
});
