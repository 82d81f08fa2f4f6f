/*
 * Plays the Android app in a phone browser with a fake shell that records calls to native plugins,
 * then publishes new versions and watches how the client asks for the update. The shell has to be
 * in place before the client starts. Afterwards its record tells what was downloaded and opened.
 */
import type { Page } from '@playwright/test';
import {
  type FakePhoneShell,
  installPhoneShell,
} from '../../app/platform/native/phone-shell.fake.ts';
import { expect, test } from '../client.ts';

test.beforeEach(({}, { project }) => {
  test.skip(project.name !== 'phone', 'the app runs on phones');
});

const question = (page: Page) => page.getByRole('alertdialog', { name: 'Nova verzija' });
const callsOf = (page: Page, name: string) =>
  page.evaluate(
    (wanted) =>
      (globalThis as unknown as { Capacitor: FakePhoneShell }).Capacitor.calls
        .filter(([call]) => call === wanted)
        .map(([, options]) => options),
    name,
  );

/** Starts the client as the Android app, which can download files into its folder. */
async function openApp(page: Page): Promise<void> {
  const answers = { 'Filesystem.downloadFile': { path: '/data/sorvanqwel.apk' } };
  // The function travels to the page as source text, so it can use nothing from this module except
  // the options written into the call here.
  await page.addInitScript(
    `(${installPhoneShell.toString()})(${JSON.stringify({ platform: 'android', answers })})`,
  );
  await page.goto('/sr/ponuda');
}

test('the Android app asks for an update while it runs, and insists when it is too old', async ({
  page,
  sandbox,
}) => {
  await openApp(page);
  await expect.poll(() => callsOf(page, 'StatusBar.setStyle')).toHaveLength(1);
  await sandbox.control('app/publish', { version: '99.0.0' });
  await question(page).getByRole('button', { name: 'Odustani' }).click();
  await expect(question(page)).toHaveCount(0);

  // The lowest allowed version is now above that of the running app, so the button to refuse must
  // be gone and a single one is left.
  await sandbox.control('app/publish', { version: '99.0.1', lowest: '99.0.0' });
  await expect(question(page).getByRole('button')).toHaveCount(1);
  await question(page).getByRole('button').click();
  const address = `${sandbox.address}/ovix/app/sorvanqwel.apk`;
  await expect
    .poll(() => callsOf(page, 'Filesystem.downloadFile'))
    .toEqual([{ path: 'sorvanqwel.apk', url: address, directory: 'DATA' }]);
  await expect.poll(() => callsOf(page, 'FileOpener.open')).toHaveLength(1);
  expect((await page.request.get(address)).ok()).toBe(true);
  await expect(question(page), 'the app is still too old').toBeVisible();
});
