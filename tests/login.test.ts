import type { Page } from '@playwright/test';
import { expect, test } from './client.ts';

const password = 'Demo1234';

async function openLogin(page: Page, path = '/sr/ponuda'): Promise<void> {
  await page.goto(path);
  await page.getByRole('button', { name: 'Prijava' }).click();
  await expect(page.getByRole('dialog', { name: 'Prijava' })).toBeVisible();
}

async function signIn(page: Page, username: string, secret = password): Promise<void> {
  await page.getByLabel('Korisničko ime').fill(username);
  await page.getByLabel('Lozinka', { exact: true }).fill(secret);
  await page.keyboard.press('Enter');
}

test('a wrong password is told, the right one lets the player in', async ({ page }) => {
  await openLogin(page);
  await expect(page).toHaveURL('/sr/prijava');

  await signIn(page, 'plain', 'wrong');
  const alert = page.getByRole('alertdialog', { name: 'Prijava nije uspela' });
  await expect(alert).toContainText('Korisničko ime ili lozinka nisu ispravni.');
  await alert.getByRole('button', { name: 'Ok' }).click();

  await signIn(page, 'plain');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page).toHaveURL('/sr/ponuda');
  await expect(page.getByRole('button', { name: 'Prijava' })).toHaveCount(0);
});
