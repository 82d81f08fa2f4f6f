/*
 * Checks that the switches of the user settings keep what the player has chosen, go back when it
 * cannot be stored, and respect what the browser allows. Each test opens the settings as a new
 * bettor through openSettings. A test that needs messages calls allowMessages first, because the
 * permission must be in place when the page loads.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import { expect, isDesktop, test, type Sandbox, readAndTap } from '../client.ts';
import { loggedIn } from '../players.ts';

const toggle = (page: Page, name: string) =>
  page.locator('tq-user-settings').getByRole('switch', { name, exact: true });

/**
 * Waits for the switch named by first, so that no test clicks too early. A caller has to name
 * another one where the default is not shown.
 */
async function openSettings(page: Page, sandbox: Sandbox, first = 'Klađenje'): Promise<void> {
  const { username } = await newBettor(sandbox);
  const path = isDesktop() ? '/sr/profile-details' : '/sr/user-settings';
  await page.goto(await loggedIn(sandbox, username, path));
  await expect(toggle(page, first)).toBeVisible();
}

/** The browser of the tests always says "denied", even after the permission was granted. */
async function allowMessages(page: Page): Promise<void> {
  await page.context().grantPermissions(['notifications']);
  // Runs before the page's own scripts at every load, so the permission also holds after a reload.
  await page.addInitScript(() =>
    Object.defineProperty(Notification, 'permission', { value: 'granted' }),
  );
}

test('the settings are as chosen after a reload', async ({ page, sandbox }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await allowMessages(page);
  await openSettings(page, sandbox);
  await expectAccessible(page);
  const all = toggle(page, 'Push obaveštenja');
  const chosen = ['Klađenje', 'Rezultati', 'Telefonski pozivi'];
  // "Uplate" is clicked twice, on and off again, so the reload has to bring back the last choice
  // and not the first.
  for (const name of [...chosen, 'Uplate', 'Uplate']) await toggle(page, name).click();
  // Nobody has clicked this switch: it is on because of those below it.
  await expect(all).toBeChecked();
  const vibration = toggle(page, 'Isključi/uključi');
  if (!isDesktop()) {
    await expect(vibration).toBeChecked();
    await vibration.click();
  }
  // A reload could cut off a request that is still storing a choice.
  await page.waitForLoadState('networkidle');

  await page.reload();
  for (const name of chosen) await expect(toggle(page, name)).toBeChecked();
  await expect(toggle(page, 'Uplate')).not.toBeChecked();
  if (!isDesktop()) await expect(vibration).not.toBeChecked();
  // The main switch takes the single ones with it, offers and news included.
  await all.click();
  for (const name of ['Klađenje', 'Rezultati', 'Ponude i novosti']) {
    await expect(toggle(page, name)).not.toBeChecked();
  }

  // Recognized by its body, and awaited before the click that sends it. A request without a body
  // counts as no match.
  const consent = page.waitForRequest((request) => request.postData()?.includes('ft_') ?? false);
  await toggle(page, 'Ponude i novosti').click();
  // Both values are sent as true, but previous names only the push value, which was false until
  // now.
  expect((await consent).postDataJSON()).toEqual({
    ft_pushNotification_enabled: true,
    ft_siteNotification_enabled: true,
    previous: { ft_pushNotification_enabled: false },
  });
  await page.getByRole('button', { name: 'Promena početne stranice' }).click();
  await expect(page.locator('tq-home-page-selection')).toBeVisible();
});

test.describe('what is not stored', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('goes back, and the player learns why', async ({ page, sandbox }) => {
    await allowMessages(page);
    await openSettings(page, sandbox);
    // Set after the page has loaded, so the settings are read normally and only storing fails.
    await page.route(/contact-consents|notification-settings$/, (route) => route.abort());
    for (const name of ['Klađenje', 'SMS']) {
      // The starting value is read, not assumed, so the check holds for a switch that begins on or
      // off.
      const before = await toggle(page, name).getAttribute('aria-checked');
      await toggle(page, name).click();
      const alert = page.getByRole('alertdialog').filter({ hasText: 'nije sačuvana' });
      await readAndTap(alert.getByRole('button', { name: 'Ok' }));
      // The next round looks for the same text, so this message must be gone first.
      await expect(alert).toHaveCount(0);
      await expect(toggle(page, name)).toHaveAttribute('aria-checked', before!);
    }
  });
});

test('a browser that denies messages gets none, and says so', async ({ page, sandbox }) => {
  // Without allowMessages, the permission stays "denied" here.
  await openSettings(page, sandbox);
  await toggle(page, 'Klađenje').click();
  const alert = page.getByRole('alertdialog').filter({ hasText: 'Obaveštenja su zabranjena' });
  await readAndTap(alert.getByRole('button', { name: 'Ok' }));
  await expect(toggle(page, 'Klađenje')).not.toBeChecked();
});

test('the player chooses about offers and news also where there are no push messages', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('config/set-property', { key: 'firebase.web.apiKey', value: '' });
  // The default switch is missing in this case, so the one for offers has to show that the page is
  // ready.
  await openSettings(page, sandbox, 'Ponude i novosti');
  await expect(toggle(page, 'Klađenje')).toHaveCount(0);
  await toggle(page, 'Ponude i novosti').click();
  await page.waitForLoadState('networkidle');

  await page.reload();
  await expect(toggle(page, 'Ponude i novosti')).toBeChecked();
});
