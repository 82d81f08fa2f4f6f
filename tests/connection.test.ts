import { expect, test, type Sandbox } from './client.ts';

const clientsOf = async (sandbox: Sandbox): Promise<number> =>
  Number((await sandbox.control('socket/clients'))['length']);

test.describe('an operator who goes away for a while', () => {
  // The browser reports each connection that it could not make, and a busy one fetches the idle parts
  // of the screen kit late.
  test.use({
    expectedErrors: [/WebSocket connection|ERR_CONNECTION|ERR_EMPTY_RESPONSE|imported module/],
  });

  test('is missed and found again without a reload', async ({ page, sandbox }) => {
    await page.goto('/', { waitUntil: 'networkidle' });
    await expect.poll(() => clientsOf(sandbox)).toBe(1);
    const notice = page.getByText('Veza je prekinuta');

    await sandbox.pause();
    await expect(notice).toBeVisible();
    await sandbox.resume();

    await expect(notice).toBeHidden();
    await expect(page).toHaveURL('/sr/pocetna');
    expect(await clientsOf(sandbox)).toBe(1);
  });
});

test.describe('a start without the operator', () => {
  test.use({ expectedErrors: [/status of 503|Configuration not loaded|HttpErrorResponse/] });

  test('offers another try', async ({ page, sandbox }) => {
    await sandbox.control('http/fail', { path: '/ovix/configuration.json', status: 503, times: 9 });
    await page.goto('/');
    const retry = page.getByRole('button', { name: 'Pokušajte ponovo' });
    await expect(retry).toBeFocused();

    await sandbox.control('sandbox/reset');
    await retry.click();

    await expect(page).toHaveURL('/sr/pocetna');
    await expect(retry).toHaveCount(0);
  });

  test('speaks the default language when the chosen one does not load', async ({
    page,
    sandbox,
  }) => {
    await page.addInitScript(() => localStorage.setItem('lang', 'en'));
    await sandbox.control('http/fail', { path: '/ovix/translations/en', status: 503, times: 9 });
    await page.goto('/');

    await expect(page).toHaveURL('/sr/pocetna');
    await sandbox.control('sandbox/reset');
  });
});
