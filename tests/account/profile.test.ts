import type { Locator, Page } from '@playwright/test';
import { shortBrandName } from '../../brand.ts';
import { expectAccessible } from '../accessibility.ts';
import { changePage, expect, pressEnter, test, type Sandbox } from '../client.ts';
import { loggedIn } from '../players.ts';

/** Opens the profile popover by keyboard. */
async function openProfile(page: Page): Promise<Locator> {
  await pressEnter(page, page.getByRole('button', { name: /^Profil/ }));
  const popover = page.locator('#userProfilePopover');
  await expect(popover.getByRole('button', { name: 'Odjava' })).toBeVisible();
  return popover;
}

async function openProfileOf(player: unknown, page: Page, sandbox: Sandbox): Promise<Locator> {
  await page.goto(await loggedIn(sandbox, player, '/sr/ponuda'));
  return openProfile(page);
}

const amount = (popover: Locator, label: string) =>
  popover.getByRole('term').filter({ hasText: label }).locator('+ dd');

test('the profile names the player, and its balance follows a payment', async ({
  page,
  sandbox,
}) => {
  const { username } = await sandbox.control('player/create', { balance: 12450 });
  const popover = await openProfileOf(username, page, sandbox);
  await expect(page.getByRole('dialog')).toHaveAccessibleName(/Petrović/);
  await expect(amount(popover, 'Stanje')).toHaveText('12.450,00');

  await sandbox.control('balance/set', { player: username, amount: 13000.5 });
  await expect(amount(popover, 'Stanje')).toHaveText('13.000,50');
  await sandbox.control('balance/set', { player: username, amount: 300, account: 'freebet' });
  await expect(amount(popover, `${shortBrandName} bonus`)).toHaveText('300,00');

  await page.keyboard.press('Escape');
  await expect(popover).toHaveCount(0);
});

const entries = {
  phone: [
    ['Banka', '/sr/user-bank'],
    ['Istorija', '/sr/bank-history/tickets'],
    ['Obaveštenja', '/sr/profile-notifications'],
    ['Korisnički nalog', '/sr/user-account'],
    ['Podešavanja', '/sr/user-settings'],
    ['Pokloni', '/sr/profile-gifts'],
  ],
  desktop: [
    ['Podaci o korisniku', '/sr/profile-details'],
    ['Odigrani tiketi', '/sr/bank-history/tickets'],
    ['Pokloni', '/sr/profile-gifts'],
  ],
};

test('each entry leads to its page by keyboard and closes the profile', async ({ page, sandbox }, {
  project,
}) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/uzivo'));
  await expect(page.locator('.live-odd').first()).toBeVisible();
  for (const [name, path] of entries[project.name as keyof typeof entries]) {
    const popover = await openProfile(page);
    // The styles of the live matches hold everywhere. Those of their yellow cards changed this panel.
    await expect(popover.locator('tq-profile-money .card')).toHaveCSS('text-align', 'start');
    await changePage(page, path, () => pressEnter(page, popover.getByRole('button', { name })));
    await expect(popover).toHaveCount(0);
    await expect(page.locator('h1:focus'), 'a keyboard begins at the new page').toBeVisible();
  }

  const popover = await openProfile(page);
  await page.goBack();
  await expect(popover).toHaveCount(0);
});

test('a logout closes the profile in every tab', async ({ page, sandbox, context }) => {
  const popover = await openProfileOf('plain', page, sandbox);
  const otherTab = await context.newPage();
  await otherTab.goto('/sr/ponuda');
  const otherPopover = await openProfile(otherTab);

  await otherPopover.getByRole('button', { name: 'Odjava' }).click();
  for (const closed of [otherPopover, popover]) await expect(closed).toHaveCount(0);
  await expect(page.locator('#navSignInBtn')).toBeVisible();
});

test('the QR code replaces the balances', async ({ page, sandbox }, { project }) => {
  test.skip(project.name === 'desktop', 'only phones are shown at a counter');
  const popover = await openProfileOf('plain', page, sandbox);
  const button = popover.getByRole('button', { name: 'Moj QR kod' });

  await button.click();
  await expect(popover.getByRole('img', { name: 'QR kod' })).toBeVisible();
  await expect(amount(popover, 'Stanje')).toHaveCount(0);
  await button.click();
  await expect(amount(popover, 'Stanje')).toHaveText('150,00');
});

test('the bank page tells a player that he still waits for approval', async ({ page, sandbox }, {
  project,
}) => {
  test.skip(project.name === 'desktop', 'the entry stands on the phone only');
  const popover = await openProfileOf('waiting', page, sandbox);
  await popover.getByRole('button', { name: 'Banka' }).click();

  await expect(page.getByRole('alertdialog')).toContainText('čeka odobrenje');
  await expect(popover).toHaveCount(0);
  await expect(page).toHaveURL('/sr/ponuda');
});

test('profile and bonus conditions are accessible', async ({ page, sandbox }) => {
  // Without animations the dialogs have their final colours at once.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const popover = await openProfileOf('demo', page, sandbox);
  await expect(popover.getByRole('progressbar')).toHaveCount(2);
  await expectAccessible(page);

  await popover.getByRole('button', { name: 'Više informacija' }).last().click();
  await expect(page.getByRole('dialog', { name: `${shortBrandName} bonus` })).toBeVisible();
  await expectAccessible(page);
});
