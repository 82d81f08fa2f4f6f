import { expectAccessible } from './accessibility.ts';
import { changePage, expect, isDesktop, test } from './client.ts';
import { loggedIn } from './players.ts';

test('the phone has a menu of the account pages, and each page a way back to it', async ({
  page,
  sandbox,
}) => {
  test.skip(isDesktop(), 'the desktop has the menu beside the pages');
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/user-account'));
  const pages = {
    'Podaci o korisniku': '/sr/profile-details',
    'Verifikacija identiteta': '/sr/profile-identity-verification',
    Limiti: '/sr/profile-limits',
    Obaveštenja: '/sr/profile-notifications',
    'Promena lozinke': '/sr/change-password',
  };
  await expect(page.getByRole('button', { name: 'Obaveštenja 2' })).toBeVisible();
  await expectAccessible(page);

  for (const [name, path] of Object.entries(pages)) {
    const entry = page.locator('tq-user-account').getByRole('button', { name });
    await changePage(page, path, () => entry.click());
    const back = page.getByRole('button', { name: 'Nazad' });
    await changePage(page, '/sr/user-account', () => back.click());
  }
});

test('the columns beside an account page show his money now and lead to the other pages', async ({
  page,
  sandbox,
}) => {
  test.skip(!isDesktop(), 'the phone has no columns');
  const { username } = await sandbox.control('player/create', { balance: 12450 });
  await page.goto(await loggedIn(sandbox, username, '/sr/bank-history/tickets'));
  const amount = (label: string) =>
    page.getByRole('term').filter({ hasText: label }).locator('+ dd');
  await expect(amount('Klađenje')).toHaveText('12.450,00');
  await sandbox.control('balance/set', { player: username, amount: 13000.5 });
  await expect(amount('Klađenje')).toHaveText('13.000,50');
  await sandbox.control('balance/set', { player: username, amount: 300, account: 'freebet' });
  await expect(amount('Sorvan bonus')).toHaveText('300,00');

  const menu = page.getByRole('navigation', { name: 'Korisnički nalog' });
  await expect(menu.locator('[aria-current=page]')).toHaveText('Istorija');
  await expectAccessible(page);
  await menu.getByRole('button', { name: 'Limiti' }).click();
  await expect(page).toHaveURL('/sr/profile-limits');
  await expect(menu.locator('[aria-current=page]')).toHaveText('Limiti');

  await menu.getByRole('button', { name: 'Banka' }).click();
  await expect(menu.getByRole('button', { name: 'Istorija' })).toBeHidden();
});
