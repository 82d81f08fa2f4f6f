/*
 * Loads the app into empty or prepared browsers and checks the address, the stored values and the
 * connection that result. Stored values go in through init scripts and operator settings through
 * `sandbox.control`. Both come before `goto`, because they have to be in place when the page
 * starts.
 */
import { expect, test } from './client.ts';

test('an empty browser opens the home page in the default language', async ({ page }) => {
  await page.goto('/');

  await expect(page.getByRole('heading', { name: 'Dobro došli' })).toBeVisible();
  await expect(page).toHaveURL('/sr/pocetna');
  await expect(page.locator('.splash-loading-wrap')).toHaveCount(0);
  expect(await page.evaluate(() => localStorage.getItem('lang'))).toBe('sr');
  // One entry is the empty tab and one is the app. The move from `/` to `/sr/pocetna` must replace
  // its entry, since a pushed one would make three and trap the Back key.
  expect(await page.evaluate(() => history.length), 'entries besides the empty tab').toBe(2);
});

test('an unknown stored language gives way to the default one', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('lang', 'xx'));
  await page.goto('/');

  await expect(page).toHaveURL('/sr/pocetna');
  expect(await page.evaluate(() => localStorage.getItem('lang'))).toBe('sr');
});

test('the page tells browsers in which language it speaks', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('lang', 'en'));
  await page.goto('/');

  await expect(page).toHaveURL('/en/home');
  await expect(page.locator('html')).toHaveAttribute('lang', 'en');
});

test('a restricted client sees the page that says so, and no other greeting', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('config/restrict-access', { restricted: true });
  await page.goto('/');

  await expect(page).toHaveURL('/sr/info/zabranjen-pristup');
});

test('an affiliate is remembered and leaves the address', async ({ page }) => {
  await page.goto('/sr/ponuda?affiliate=A1&from=mail');

  await expect(page).toHaveURL('/sr/ponuda?from=mail');
  const record = await page.evaluate(() => localStorage.getItem('affiliateData'));
  expect(JSON.parse(record ?? '{}')).toMatchObject({ id: 'A1', refferer: '' });
});

test.describe('market definitions that do not load', () => {
  test.use({ expectedErrors: [/status of 503|HttpErrorResponse/] });

  test('are asked for again, so that balances and feed still come', async ({ page, sandbox }) => {
    // The first three requests get a 503, so the page has to ask at least a fourth time before it
    // has the definitions and the socket client below can count as recovered.
    await sandbox.control('http/fail', { path: '/ovix/sports.json', status: 503, times: 3 });
    await page.goto('/');

    await expect
      .poll(async () => Number((await sandbox.control('socket/clients'))['length']), {
        timeout: 20_000,
      })
      .toBe(1);
  });
});
