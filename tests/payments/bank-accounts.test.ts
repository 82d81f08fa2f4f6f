import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import { expect, test, type Sandbox, readAndTap } from '../client.ts';
import { loggedIn } from '../players.ts';

const account = '160000000012345654';
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const alert = (page: Page) => page.getByRole('alertdialog', { name: 'Isplata' });
const field = (page: Page) => page.getByRole('textbox', { name: 'Broj računa u banci' });
const picture = (page: Page) => page.getByRole('img', { name: 'Slika dokumenta' });

async function openPage(page: Page, sandbox: Sandbox): Promise<string> {
  const { username } = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, username, '/sr/bank-payout'));
  return username;
}

/** A photo of 12 megapixels. What follows the picture in the file makes it as large as those of a phone. */
async function takePhoto(page: Page): Promise<Buffer> {
  const base64 = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 3000 });
    canvas.getContext('2d')!.fillRect(500, 500, 3000, 2000);
    return canvas.toDataURL('image/jpeg').split(',')[1];
  });
  return Buffer.concat([Buffer.from(base64, 'base64'), Buffer.alloc(4_000_000)]);
}

async function chooseFile(page: Page, buffer: Buffer): Promise<void> {
  const chooser = page.waitForEvent('filechooser');
  await page.locator('tq-photo-tile').getByRole('button').click();
  await (await chooser).setFiles({ name: 'kartica.jpg', mimeType: 'image/jpeg', buffer });
}

test('a new bank account is proven with a photo, approved at the desk, and paid out to', async ({
  page,
  sandbox,
}) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await openPage(page, sandbox);
  await expect(page.getByText('Nemate potvrđen račun.')).toBeVisible();
  await button(page, 'Prijavi račun').press('Enter');
  await expect(page.getByRole('form', { name: 'Prijavi račun' })).toBeFocused();
  await expectAccessible(page);

  await field(page).fill('160-123456-54');
  await field(page).blur();
  await expect(field(page)).toHaveValue(account);
  await chooseFile(page, await takePhoto(page));
  // Twice as many bytes as the largest photo that keeps its size.
  await expect(picture(page)).toHaveJSProperty('naturalWidth', 2000);
  await expectAccessible(page);
  await button(page, 'Pošalji na proveru').click();
  await expect(alert(page)).toContainText('Račun je poslat na proveru.');
  await readAndTap(alert(page).getByRole('button'));
  await expect(page.getByRole('row', { name: `${account} Na proveri` })).toBeVisible();

  const desk = await page.context().newPage();
  await desk.goto('/document-desk');
  await expect(desk.getByRole('heading', { name: /^Bank account/ })).toBeVisible();
  await button(desk, 'Approve').click();
  await page.reload();
  await page.getByRole('textbox', { name: 'Iznos za isplatu' }).fill('600');
  await expect(page.locator('tq-payout-bank-account')).toContainText(account);
  await page.locator('tq-payout-bank-account').getByRole('button', { name: 'Isplati' }).click();
  await expect(alert(page)).toContainText('600,00 RSD');
});

test('the player sees which accounts wait, and how many he may register', async ({
  page,
  sandbox,
}) => {
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/bank-payout'));

  await expect(page.getByRole('row')).toHaveText([/Broj računa/, /Na proveri/, /Odbijen/]);
  await expect(page.getByText('Možete da prijavite najviše 5 računa.')).toBeVisible();
  await sandbox.control('config/set-parameter', { key: 'OVIX_MAX_BANK_ACCOUNT_NUMBER', value: 4 });
  await page.reload();
  await expect(page.getByText('Prijavili ste najveći broj računa.')).toBeVisible();
  await expect(button(page, 'Prijavi račun')).toHaveCount(0);
});

test.describe('what goes wrong', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('is told, and the player loses nothing that he has entered', async ({ page, sandbox }) => {
    await openPage(page, sandbox);
    await button(page, 'Prijavi račun').click();
    await field(page).fill('160-123465-54');
    await chooseFile(page, Buffer.alloc(3_000_000, 'no picture'));
    await expect(alert(page)).toContainText('Slika ne može da se pročita.');
    await readAndTap(alert(page).getByRole('button'));
    await expect(field(page)).toHaveAccessibleDescription(/nije ispravan/);

    await field(page).fill(account);
    await chooseFile(page, await takePhoto(page));
    await expect(button(page, 'Poništi')).toBeFocused();
    await page.route('**/account/documents', (route) => route.abort(), { times: 1 });
    await button(page, 'Pošalji na proveru').click();
    await expect(alert(page)).toContainText('Račun nije poslat.');
    await readAndTap(alert(page).getByRole('button'));
    await expect(alert(page)).toHaveCount(0);
    await button(page, 'Pošalji na proveru').click();
    await expect(alert(page)).toContainText('Račun je poslat na proveru.');
  });
});
