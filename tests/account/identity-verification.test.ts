/*
 * Checks how a player sends a picture of his document and learns what became of it. The picture
 * enters through a file chooser or, on the desktop, also by a drop, and both ways use the same
 * drawn photo. openPage returns the name of a new player, with which a test can end his session
 * from outside. The upload is then confirmed, lost, or overtaken by the end of the session, and
 * the tests follow the picture, the alert and the keyboard's focus through each outcome.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { expect, isDesktop, test, type Sandbox, readAndTap } from '../client.ts';
import { loggedIn } from '../players.ts';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const alert = (page: Page) => page.getByRole('alertdialog', { name: 'Slanje dokumenta' });
const dropZone = (page: Page) => page.getByRole('button', { name: /^Prevucite sliku/ });
/** What stands first while there is no picture. */
const capture = (page: Page) => (isDesktop() ? dropZone(page) : button(page, 'Kamera'));
const picture = (page: Page) => page.getByRole('img', { name: 'Slika dokumenta' });

/** A photo of 12 megapixels, as base64. */
const drawPhoto = (page: Page): Promise<string> =>
  page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 3000 });
    canvas.getContext('2d')!.fillRect(500, 500, 3000, 2000);
    // A data address is a prefix, a comma and the base64 text. Only the text is wanted.
    return canvas.toDataURL('image/jpeg').split(',')[1];
  });

async function openPage(page: Page, sandbox: Sandbox): Promise<string> {
  const { username } = await sandbox.control('player/create');
  // The status is set before the login, so the page starts with it.
  await sandbox.control('player/set', { player: username, documentStatus: 0 });
  await page.goto(await loggedIn(sandbox, username, '/sr/profile-identity-verification'));
  return String(username);
}

/** The phone's camera and the file dialog of the desktop both fill a field of the page. */
async function chooseFile(page: Page, mimeType = 'image/jpeg'): Promise<void> {
  // The wait begins before the click and is awaited only later. Started after the click, it could
  // miss the chooser.
  const chooser = page.waitForEvent('filechooser');
  await capture(page).click();
  const buffer = Buffer.from(await drawPhoto(page), 'base64');
  await (await chooser).setFiles({ name: 'licna-karta.jpg', mimeType, buffer });
}

async function dropFile(page: Page): Promise<void> {
  // A DataTransfer exists only in the browser, so it is built there and the test keeps a handle to
  // it. The photo travels as base64 text, and atob with charCodeAt turns each sign back into one
  // byte.
  const files = await page.evaluateHandle(
    (base64) => {
      const transfer = new DataTransfer();
      const bytes = Uint8Array.from(atob(base64), (sign) => sign.charCodeAt(0));
      transfer.items.add(new File([bytes], 'licna-karta.jpg', { type: 'image/jpeg' }));
      return transfer;
    },
    await drawPhoto(page),
  );
  await dropZone(page).dispatchEvent('drop', { dataTransfer: files });
}

test('a document approved at the desk turns the mark of the player without a reload', async ({
  page,
  sandbox,
}) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await openPage(page, sandbox);
  await expectAccessible(page);
  await page.getByText('Pasoš').click();
  // The desktop run tests the drop here; the other tests cover its file chooser.
  await (isDesktop() ? dropFile(page) : chooseFile(page));

  // Three tenths of the photo.
  await expect(picture(page)).toHaveJSProperty('naturalWidth', 1200);
  await expect(page.getByText('Dokument: licna-karta.jpg')).toBeVisible();
  await expectAccessible(page);
  await button(page, 'Potvrdi').click();
  await expect(alert(page)).toContainText('Dokument je primljen.');
  await readAndTap(alert(page).getByRole('button'));
  // The picture leaves the page once it is received, and the chosen kind of document is marked as
  // being checked.
  await expect(picture(page)).toHaveCount(0);
  await expect(page.getByRole('radio', { name: 'Pasoš Na proveri' })).toBeAttached();

  // On the phone the mark is in the player's menu.
  if (!isDesktop()) await page.getByRole('button', { name: /^Profil/ }).click();
  await expect(page.getByText('Nalog nije verifikovan')).toBeVisible();
  // The desk is a second tab, so the approval has to reach the first one without any action there.
  const desk = await page.context().newPage();
  await desk.goto('/document-desk');
  await expect(desk.getByRole('heading', { name: /^Passport/ })).toBeVisible();
  await button(desk, 'Approve').click();
  await expect(page.getByText('Nalog je verifikovan')).toBeVisible();
  // After a reload the page has only the operator's data, which must say the same.
  await page.reload();
  await expect(page.getByRole('radio', { name: 'Pasoš Prihvaćeno' })).toBeAttached();
});

test('a file that is no picture is refused, and the next one is taken', async ({
  page,
  sandbox,
}) => {
  await openPage(page, sandbox);
  // The bytes are a JPEG and the name ends in .jpg. Only the declared type is wrong, and that is
  // enough for the refusal.
  await chooseFile(page, 'image/gif');
  const error = page.getByRole('alertdialog', { name: 'Greška' });
  await expect(error).toContainText('Podržani formati: jpg, jpeg, png');
  await error.getByRole('button').click();

  await chooseFile(page);
  await expect(picture(page)).toBeVisible();
  // The focus follows the picture: to the button that removes it, and back to the first control
  // when it is gone. Without this, a player at the keyboard would lose his place.
  await expect(button(page, 'Poništi')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(picture(page)).toHaveCount(0);
  await expect(capture(page)).toBeFocused();
});

test.describe('without an answer', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('the player is told, and can send the picture again', async ({ page, sandbox }) => {
    await openPage(page, sandbox);
    await chooseFile(page);
    // Only one request is lost. The second tap sends the picture that is still on the page,
    // without a new choice.
    await page.route('**/account/documents', (route) => route.abort(), { times: 1 });
    await button(page, 'Potvrdi').click();
    await expect(alert(page)).toContainText('Server ne odgovara.');
    await readAndTap(alert(page).getByRole('button'));
    await expect(alert(page)).toHaveCount(0);

    await button(page, 'Potvrdi').click();
    await expect(alert(page)).toContainText('Dokument je primljen.');
    await readAndTap(alert(page).getByRole('button'));
    await expect(capture(page)).toBeFocused();
  });

  test('a picture does not outlive the session of its player', async ({ page, sandbox }) => {
    const username = await openPage(page, sandbox);
    await chooseFile(page);
    await expect(picture(page)).toBeVisible();
    // The session ends while the upload is held here, so the request arrives when the player is
    // already logged out.
    await page.route('**/account/documents', async (route) => {
      await sandbox.control('player/end-session', { player: username });
      await route.continue();
    });
    await button(page, 'Potvrdi').click();

    await expect(page.getByText(/^Odjavljeni ste\./)).toBeVisible();
    await expect(picture(page)).toHaveCount(0);
    // The message about the logout stands alone, without an alert about the upload.
    await expect(alert(page)).toHaveCount(0);
  });
});
