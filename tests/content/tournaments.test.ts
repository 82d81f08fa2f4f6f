import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { changePage, expect, isDesktop, readFirst, test } from '../client.ts';
import { loggedIn } from '../players.ts';

/** Shows the ways to play a game. */
async function openTile(page: Page, name: string): Promise<void> {
  const tile = page.getByRole('button', { name, exact: true });
  if (isDesktop()) await tile.hover();
  else await tile.click();
}

test('from the header to a tournament, on to one of its games and back', async ({ page }) => {
  await page.goto('/sr/ponuda');
  await page.getByRole('link', { name: 'Turniri' }).click();
  await expectAccessible(page);
  await changePage(page, '/sr/turnir/101', () =>
    page.getByRole('link', { name: 'Detalji: Jesenja trka' }).click(),
  );
  await expect(page.getByRole('timer')).toHaveText(/^0\d:\d\d:\d\d:\d\d/);
  await expectAccessible(page);
  const shown = await page.getByRole('timer').innerText();
  await expect(page.getByRole('timer')).not.toHaveText(shown);

  // The last game of the strip.
  await openTile(page, 'Gate of Ra');
  await page.getByRole('button', { name: 'Igraj zabavno' }).click();
  await expect(page).toHaveURL(/lobby-game.*gate-of-ra$/);
  await page.goBack();
  await expect(page).toHaveURL('/sr/turnir/101');
  await expect(page.getByRole('heading', { name: 'Jesenja trka' }).first()).toBeVisible();
  await expect(page.getByRole('button', { name: 'Gate of Ra' })).toBeInViewport();
  if (isDesktop()) await page.getByRole('link', { name: 'Nazad' }).click();
  else await page.goBack();
  await expect(page).toHaveURL('/sr/turniri');
});

test('a player finds his place in the ranking of each round', async ({ page, sandbox }) => {
  const { username } = await sandbox.control('player/create');
  await sandbox.control('tournament/end-round', { id: '107', round: 1 });
  await sandbox.control('tournament/set-points', { id: '107', player: username, points: 50_000 });
  await page.goto(await loggedIn(sandbox, username, '/sr/turnir/107'));

  const first = page.getByRole('row').nth(1);
  await expect(first).toContainText('50.000,00');
  await expect(first).toHaveClass(/awarded highlight/);
  await expect(page.getByText('50.000,00 (Br. 1)')).toBeVisible();

  await page.getByRole('button', { name: 'Prethodna runda' }).click();
  await expect(page.getByText('Runda je završena')).toBeVisible();
  await expect(page.locator('.highlight')).toHaveCount(0);
  if (!isDesktop()) {
    await page.getByRole('button', { name: 'Runda 1' }).click();
    await page.getByRole('button', { name: 'RUNDA 2' }).click();
    await expect(first).toHaveClass(/highlight/);
  }
});

test('a game for money asks a visitor to log in, and then opens', async ({ page, sandbox }) => {
  const { username } = await sandbox.control('player/create');
  await page.goto('/sr/turnir/103');
  await openTile(page, 'Roulette');
  await readFirst(page);
  await page.getByRole('button', { name: 'Igraj', exact: true }).click();
  await page.getByLabel('Korisničko ime').fill(String(username));
  await page.getByLabel('Lozinka', { exact: true }).fill('Demo1234');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/sr/lobby-game/OAKSTUDIO/114/roulette');
});

test.describe('when something is missing', () => {
  test.use({ expectedErrors: [/Failed to load resource|Not loaded/] });

  test('the page says so and offers a way on', async ({ page }) => {
    await page.route('**/tournaments.json?*', (route) => route.fulfill({ status: 400 }));
    await page.goto('/sr/turniri');
    await expect(page.getByRole('alert')).toBeVisible();
    await page.route('**/tournaments.json?*', (route) => route.fulfill({ json: [] }));
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await expect(page.getByText('Trenutno nema turnira.')).toBeVisible();
    await page.unrouteAll();

    await page.goto('/sr/turnir/nonsense');
    await expect(page.getByText('Ovaj turnir više ne postoji.')).toBeVisible();
    await page.getByRole('link', { name: 'Svi turniri' }).click();
    await expect(page.getByRole('link', { name: /^Detalji/ }).first()).toBeVisible();
  });
});
