/*
 * Runs the client as a phone app, with a fake shell in place of the native side. openApp puts the
 * shell into the page before the client starts; the shell records calls, which callsOf reads, and
 * passes on events that a test emits. The sandbox plays the operator, who publishes versions, ends
 * sessions and keeps push topics. Native calls and topics follow with some delay, so they are
 * mostly polled.
 */
import type { Page } from '@playwright/test';
import {
  type FakePhoneShell,
  installPhoneShell,
} from '../../app/platform/native/phone-shell.fixture.ts';
import { newBettor, placeTodaysTicket } from '../bettor.ts';
import { changePage, expect, test, readAndTap } from '../client.ts';
import { loggedIn } from '../players.ts';

// Playwright insists on a destructuring pattern as the first parameter, even when no fixture is
// needed.
test.beforeEach(({}, { project }) => {
  test.skip(project.name !== 'phone', 'the app runs on phones');
});

const question = (page: Page) => page.getByRole('alertdialog', { name: 'Nova verzija' });
/**
 * Gives the options of each recorded call with this name, in order, and an empty list when there
 * was none. The name is passed in because the filter runs in the browser.
 */
const callsOf = (page: Page, name: string) =>
  page.evaluate(
    (wanted) =>
      (globalThis as unknown as { Capacitor: FakePhoneShell }).Capacitor.calls
        .filter(([call]) => call === wanted)
        .map(([, options]) => options),
    name,
  );

/** Starts the client as the Android app, which can download files into its folder. */
async function openApp(page: Page, path: string): Promise<void> {
  const answers = { 'Filesystem.downloadFile': { path: '/data/sorvanqwel.apk' } };
  // The function travels as source text and its argument as JSON, so it can use nothing that its
  // own module imports or declares outside it. An init script runs before the client's scripts,
  // which therefore find the shell at their start.
  await page.addInitScript(
    `(${installPhoneShell.toString()})(${JSON.stringify({ platform: 'android', answers })})`,
  );
  await page.goto(path);
}

test('the Android app asks for an update while it runs, and insists when it is too old', async ({
  page,
  sandbox,
}) => {
  await openApp(page, '/sr/ponuda');
  // Waits until the client has spoken to the shell, so that the new version appears while the app
  // is running.
  await expect.poll(() => callsOf(page, 'StatusBar.setStyle')).toHaveLength(1);
  await sandbox.control('app/publish', { version: '99.0.0' });
  await readAndTap(question(page).getByRole('button', { name: 'Odustani' }));
  await expect(question(page)).toHaveCount(0);

  // The lowest version allowed is now above the running one, so the question loses its button to
  // decline and a single one remains.
  await sandbox.control('app/publish', { version: '99.0.1', lowest: '99.0.0' });
  await expect(question(page).getByRole('button')).toHaveCount(1);
  await readAndTap(question(page).getByRole('button'));
  const address = `${sandbox.address}/ovix/app/sorvanqwel.apk`;
  await expect
    .poll(() => callsOf(page, 'Filesystem.downloadFile'))
    .toEqual([{ path: 'sorvanqwel.apk', url: address, directory: 'DATA' }]);
  await expect.poll(() => callsOf(page, 'FileOpener.open')).toHaveLength(1);
  // The fake shell downloads nothing, so the test fetches the file itself to prove that the
  // address works.
  expect((await page.request.get(address)).ok()).toBe(true);
  await expect(question(page), 'the app is still too old').toBeVisible();
});

test("Android's Back key closes what is open, leads back page by page and then leaves the app", async ({
  page,
}) => {
  await openApp(page, '/sr/rezultati');
  const pressKey = () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  // Together with the loop below this builds the history results, home, offer, live, which the
  // Back key later walks in reverse.
  await changePage(page, '/sr/pocetna', () => page.locator('tq-nav-top a').first().click());
  for (const [name, path] of [
    ['Klađenje', '/sr/ponuda'],
    ['Uživo', '/sr/uzivo'],
  ] as const) {
    await changePage(page, path, () =>
      page.getByRole('link', { name, exact: true }).first().click(),
    );
  }

  const menu = page.locator('ion-menu');
  await page.getByRole('button', { name: 'Meni' }).click();
  await expect(page.locator('#main-content > [inert]'), 'the menu is open').toHaveCount(1);
  await pressKey();
  await expect(menu).toBeHidden();
  await page.evaluate(() => {
    const press = () => document.dispatchEvent(new Event('backbutton'));
    // The listener is set before the click and presses the key one frame after the opening begins,
    // while the menu is still moving. A press sent from the test could come too late for that.
    document.addEventListener('ionWillOpen', () => requestAnimationFrame(press), { once: true });
  });
  await page.getByRole('button', { name: 'Meni' }).click();
  // Must come before the check for hidden, which would also pass before the menu has appeared.
  await expect(menu, 'it was still sliding open').toBeVisible();
  await expect(menu).toBeHidden();
  // The key closed the menu both times and did not leave the page.
  await expect(page).toHaveURL('/sr/uzivo');
  for (const path of ['/sr/ponuda', '/sr/pocetna', '/sr/rezultati']) {
    await changePage(page, path, pressKey);
  }

  // As long as a page was left to go back to, the app stayed in front. Only the next press, on the
  // first page, may minimize it.
  expect(await callsOf(page, 'App.minimizeApp')).toEqual([]);
  await pressKey();
  await expect.poll(() => callsOf(page, 'App.minimizeApp')).toHaveLength(1);
  await expect(page).toHaveURL('/sr/rezultati');
});

test('the operator forgets the matches of a player who has left the app', async ({
  page,
  sandbox,
}) => {
  const bettor = await newBettor(sandbox);
  await placeTodaysTicket(sandbox, bettor, 100);
  const pushToken = 'phone-1';
  const topics = async () =>
    (await sandbox.control('account/push-topics', { pushToken }))['topics'];
  const register = () =>
    page.evaluate((value) => {
      const { Capacitor: shell } = globalThis as unknown as { Capacitor: FakePhoneShell };
      // An event without a listener would be lost, so this reports false until the client listens.
      // The poll repeats it and stops at the first true, which means the token is sent once.
      if (shell.listening('PushNotifications.registration') === 0) return false;
      shell.emit('PushNotifications.registration', { value });
      return true;
    }, pushToken);
  await openApp(page, await loggedIn(sandbox, bettor.username, '/sr/bank-history/tickets'));
  await expect.poll(register).toBe(true);
  await page.getByRole('button', { name: 'Kombinacija' }).click();
  await page.getByRole('button', { name: 'Svi rezultati' }).click();
  // Topics must exist first, or the empty list at the end would prove nothing.
  await expect.poll(topics).toHaveLength(2);

  // The session ends at the operator, without any action in the page, and the client has to react.
  await sandbox.control('player/end-session', { player: bettor.username });
  await expect.poll(topics).toEqual([]);
});

test.describe('with the full address of the back end', () => {
  // The content policy of the web server does not reach an app.
  test.use({ bypassCSP: true });

  test('the app asks the phone only for its own files', async ({ page, sandbox }) => {
    // A different host makes this another origin for the browser. The route below answers for it,
    // so no server has to listen there.
    const operator = sandbox.address.replace('localhost', 'operator.localhost');
    await page.route(/\/(main-[^/]*|splash)\.js$/, async (route) => {
      const response = await route.fetch();
      const script = await response.text();
      // A replacement that finds nothing changes nothing and raises no error, so this check guards
      // the line after it.
      expect(script).toContain('OVIX_ADDRESS:"/ovix"');
      const body = script.replace('OVIX_ADDRESS:"/ovix"', `OVIX_ADDRESS:"${operator}/ovix"`);
      await route.fulfill({ response, body });
    });
    await page.route(`${operator}/**`, async (route) => {
      const url = route.request().url().replace(operator, sandbox.address);
      const response = await route.fetch({ url });
      // The page and the operator now have different origins, so the browser hands over the
      // answers only with this header.
      const headers = { ...response.headers(), 'Access-Control-Allow-Origin': '*' };
      await route.fulfill({ response, headers });
    });
    // Collects requests that still go to the page's own origin, which in an app is the phone. The
    // listener is set before the first load, so early requests count as well.
    const askedOfPhone: string[] = [];
    page.on('request', (request) => {
      if (request.url().startsWith(`${sandbox.address}/ovix`)) askedOfPhone.push(request.url());
    });

    await openApp(page, '/');
    await expect(page.getByRole('heading', { name: 'Sportsko klađenje' })).toBeVisible();
    await openApp(page, '/sr/ponuda');
    await expect(page.locator('.odd-btn').first()).toBeVisible();
    // The odds above are visible, so data did arrive, and with an empty list it can only have come
    // from the full address.
    expect(askedOfPhone).toEqual([]);
  });
});
