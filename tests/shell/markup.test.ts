/*
 * Browser tests of two kinds of foreign elements in a page: markup of the content site that would
 * cover everything, and a kit element that draws an icon.
 */
import { basename, join } from 'node:path';
import { expect, keepOddsOpen, test } from '../client.ts';

test('text of the content site cannot cover odds, whatever its markup contains', async ({
  page,
  sandbox,
}, { project }) => {
  test.skip(project.name !== 'desktop', 'the phone shows no such text');
  const markup = '<div style="position: fixed; inset: 0; z-index: 999">Sve kvote</div>';
  await sandbox.control('content/set-page', { language: 'sr', slug: 'cb-ponuda', markup });
  await keepOddsOpen(page);
  await page.goto('/sr/ponuda');
  // Proves that the markup has arrived, because the click below would also succeed on a page
  // without it.
  await expect(page.getByText('Sve kvote')).toBeAttached();
  // Playwright clicks only when the button itself would receive the click, so a layer over the
  // odds fails here.
  await page.locator('.odd-btn').first().click();
  await expect(page.locator('tq-ticket-match')).toHaveCount(1);
});

const kit = join(import.meta.dirname, '../../node_modules/@ionic/core/components');

test('the first icon of the kit loads the code that cleans markup, and is drawn', async ({
  page,
}) => {
  // Serves the kit's own files, so that the test can load any element with an icon.
  await page.route('/kit/*', (route) =>
    route.fulfill({ path: join(kit, basename(route.request().url())) }),
  );
  await page.goto('/');
  await page.getByRole('heading').waitFor();

  // The function runs in the browser and sees no variables of the test, so the address is passed
  // in.
  await page.evaluate(async (part) => {
    const { defineCustomElement } = (await import(part)) as { defineCustomElement(): void };
    defineCustomElement();
    document.body.prepend(document.createElement('ion-searchbar'));
  }, '/kit/ion-searchbar.js');

  await expect(page.locator('ion-searchbar ion-icon svg').first()).toBeVisible();
});
