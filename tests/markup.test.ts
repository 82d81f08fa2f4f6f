import { basename, join } from 'node:path';
import { expect, keepOddsOpen, test } from './client.ts';

test('text of the content site covers no odds, whatever its markup says', async ({
  page,
  sandbox,
}, { project }) => {
  test.skip(project.name !== 'desktop', 'the phone shows no such text');
  const markup = '<div style="position: fixed; inset: 0; z-index: 999">Sve kvote</div>';
  await sandbox.control('content/set-page', { language: 'sr', slug: 'cb-ponuda', markup });
  await keepOddsOpen(page);
  await page.goto('/sr/ponuda');
  await expect(page.getByText('Sve kvote')).toBeAttached();
  await page.locator('.odd-btn').first().click();
  await expect(page.locator('tq-ticket-match')).toHaveCount(1);
});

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
