/*
 * Takes the operator away in several ways, paused, failing, silent or absent from the start, and
 * checks that the client recovers by itself or offers to try again. Where a test needs the loss to
 * be noticed, it waits for a visible sign before it goes on, because an operator who came back too
 * early might never have been missed. Each group lists the errors that its failures cause, so that
 * they count as expected.
 */
import type { Page } from '@playwright/test';
import { expect, openInside, test, type Sandbox } from '../client.ts';

const clientsOf = async (sandbox: Sandbox): Promise<number> =>
  Number((await sandbox.control('socket/clients'))['length']);

async function openHome(page: Page, sandbox: Sandbox): Promise<void> {
  await page.goto('/');
  await expect(page).toHaveURL('/sr/pocetna');
  await expect.poll(() => clientsOf(sandbox)).toBe(1);
}

test.describe('an operator who does not answer for a while', () => {
  // The browser reports each connection that failed. On a busy machine, it also loads parts of the screen
  // kit and the tags of the offer only after the connection is lost.
  test.use({
    expectedErrors: [/WebSocket connection|ERR_|imported module|NG0750|Not loaded|No \w+-tags/],
  });

  test('is noticed, and the client connects again without a reload', async ({ page, sandbox }) => {
    await openHome(page, sandbox);
    const notice = page.getByText('Veza je prekinuta');

    await sandbox.pause();
    await expect(notice).toBeVisible();
    await sandbox.resume();

    await expect(notice).toBeHidden();
    await expect(page).toHaveURL('/sr/pocetna');
    await expect.poll(() => clientsOf(sandbox)).toBe(1);
  });

  test('locks all odds until it is back', async ({ page, sandbox }) => {
    await page.goto('/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1');
    const odds = page.locator('.odd-prematch').filter({ visible: true });
    const prices = odds.locator('.odd-btn--odd');
    const picked = page.locator('.odd-prematch.active-odd').filter({ visible: true });
    await odds.first().click();
    await expect(picked).toHaveCount(1);

    await sandbox.pause();
    await expect(page.getByText('Veza je prekinuta')).toBeVisible();
    // Collecting the texts in a set checks all prices at once: any price still shown would add a
    // second entry beside the dash.
    expect(new Set(await prices.allTextContents())).toEqual(new Set(['-']));
    // The same odd is clicked twice. Locked, it must not be picked and the count stays at 1; after
    // the return it is, and the count becomes 2.
    await odds.nth(4).click({ force: true });
    await expect(picked).toHaveCount(1);

    await sandbox.resume();
    await expect(prices.first()).toHaveText(/^\d+\.\d\d$/);
    await odds.nth(4).click();
    await expect(picked).toHaveCount(2);
  });

  test('brings the matches that could not be loaded in the meantime', async ({ page, sandbox }) => {
    await page.goto('/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1');
    await expect(page.locator('.odd-prematch').first()).toBeVisible();
    await sandbox.pause();
    await expect(page.getByText('Veza je prekinuta')).toBeVisible();
    await page.getByText('3 dana', { exact: true }).click();
    const failures = page.getByText('Mečevi nisu učitani').filter({ visible: true });
    await expect(failures.first()).toBeVisible();

    await sandbox.resume();

    await expect(failures).toHaveCount(0, { timeout: 40_000 });
  });

  test('still opens the page that the player has chosen in the meantime', async ({
    page,
    sandbox,
  }) => {
    await openHome(page, sandbox);
    await sandbox.pause();
    await openInside(page, '/sr/rezultati');
    // The old address stays while the operator is away. The chosen page must not be forgotten,
    // though: it opens after the return without another click.
    await expect(page).toHaveURL('/sr/pocetna');

    await sandbox.resume();
    await expect(page).toHaveURL('/sr/rezultati');
  });
});

test.describe('an operator who sends messages but no answers', () => {
  test.use({ expectedErrors: [/status of 503|Not loaded/] });

  for (const { name, status } of [
    { name: 'that fail', status: 503 },
    { name: 'that get no answer', status: 0 },
  ]) {
    test(`brings the leagues of requests ${name} once he can`, async ({ page, sandbox }) => {
      await page.clock.install();
      await openHome(page, sandbox);
      const requests = '**/ovix/offer/**';
      // With status 0 the handler neither answers nor aborts, so the request stays open.
      await page.route(requests, (route) => (status ? route.fulfill({ status }) : undefined));
      await openInside(page, '/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1');
      // An open request fails only with time, so the page's clock is moved on by 20 seconds. A 503
      // needs no such help.
      if (!status) await page.clock.runFor(20_000);
      const failures = page.getByText('Mečevi nisu učitani').filter({ visible: true });
      await expect(failures.first()).toBeVisible();

      await page.unroute(requests);

      const odds = page.locator('.odd-prematch').filter({ visible: true });
      await expect(async () => {
        // Each try moves the page's clock on by 10 seconds, so the client's pauses between its
        // requests pass without a real wait.
        await page.clock.runFor(10_000);
        await expect(odds.first()).toBeVisible({ timeout: 1000 });
      }).toPass();
      await expect(failures).toHaveCount(0);
    });
  }
});

test.describe('a start without the operator', () => {
  test.use({ expectedErrors: [/status of 503|Configuration not loaded|HttpErrorResponse/] });

  test('offers to try again', async ({ page, sandbox }) => {
    await sandbox.control('http/fail', { path: '/ovix/configuration.json', status: 503, times: 9 });
    await page.goto('/sr/pocetna');
    const retry = page.getByRole('button', { name: 'Pokušajte ponovo' });
    await expect(retry).toBeFocused();

    // The reset has to come before the click, or the second try could still meet the failure set
    // above, which is meant for up to nine requests.
    await sandbox.control('sandbox/reset');
    await retry.click();

    await expect(page).toHaveURL('/sr/pocetna');
    await expect(retry).toHaveCount(0);
  });

  test('uses the default language when the chosen one does not load', async ({ page, sandbox }) => {
    // This script runs before the client's own code, so the client already finds English as the
    // stored choice when it starts.
    await page.addInitScript(() => localStorage.setItem('lang', 'en'));
    await sandbox.control('http/fail', { path: '/ovix/translations/en', status: 503, times: 9 });
    await page.goto('/');

    await expect(page).toHaveURL('/sr/pocetna');
  });
});
