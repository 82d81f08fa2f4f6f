/*
 * Drives the side menu by keyboard, mouse and touch, and checks focus, addresses, languages and
 * what happens when files fail to load. Each test except the one with lost scripts goes through
 * openMenu, which returns only when the pages behind the menu are inert. The locators are
 * functions of the page and search anew at each use, so they survive navigation and a change of
 * language. What the first page must already show is set in the sandbox before openMenu, while
 * failures meant for the change of language are set after it.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import {
  changePage,
  clientFolder,
  expect,
  pressEnter,
  readAndTap,
  readFirst,
  test,
} from '../client.ts';

const menu = (page: Page) => page.locator('ion-menu');
/**
 * Without "exact", the name would also match links that merely contain it.
 */
const entry = (page: Page, name: string) => menu(page).getByRole('link', { name, exact: true });
/**
 * Finds the button only while the texts are Serbian; after a change to English a test must ask for
 * "Menu".
 */
const button = (page: Page) => page.getByRole('banner').getByRole('button', { name: 'Meni' });
/**
 * The name holds both languages, so this finds the switch before and after a change.
 */
const languages = (page: Page) => page.getByRole('switch', { name: 'Srpski / English' });

/** Waits until the menu has opened: the pages behind it are inert then. */
const expectAtRest = (page: Page) => expect(page.locator('#main-content > [inert]')).toHaveCount(1);

/** Opens the menu by keyboard, as soon as the page is there. */
async function openMenu(page: Page, path = '/sr/ponuda'): Promise<void> {
  await page.goto(path);
  await button(page).focus();
  await page.keyboard.press('Enter');
  await expect(entry(page, 'Klađenje')).toBeVisible();
  await expectAtRest(page);
}

/**
 * Sends raw touch events over the DevTools protocol, which needs Chromium, because Playwright's
 * own touchscreen only taps. The finger moves at a fixed height in ten equal steps: from 20 to 300
 * it goes by 28 pixels, to 48, 76 and so on up to 300.
 */
async function swipe(page: Page, fromX: number, toX: number): Promise<void> {
  const browser = await page.context().newCDPSession(page);
  const touch = (type: string, ...touchPoints: object[]) =>
    browser.send('Input.dispatchTouchEvent' as never, { type, touchPoints } as never);
  await touch('touchStart', { x: fromX, y: 600 });
  for (let step = 1; step <= 10; step++) {
    await touch('touchMove', { x: fromX + ((toX - fromX) * step) / 10, y: 600 });
  }
  // The protocol wants an empty list of points when the last finger is lifted.
  await touch('touchEnd');
}

for (const reducedMotion of ['no-preference', 'reduce'] as const) {
  test(`the menu keeps the focus inside and gives it back (motion: ${reducedMotion})`, async ({
    page,
  }) => {
    await page.emulateMedia({ reducedMotion });
    await openMenu(page);
    // After the last link the focus goes to the browser's own controls, and then to the menu again.
    await languages(page).last().focus();
    for (let step = 0; step < 3; step++) await page.keyboard.press('Tab');
    await expect(menu(page).locator('.logo-img')).toBeFocused();

    await page.keyboard.press('Escape');
    await expect(menu(page)).toBeHidden();
    await expect(button(page)).toBeFocused();
  });
}

test('a page that is chosen in the menu by keyboard begins at its heading', async ({ page }) => {
  await openMenu(page);
  // The second "Rezultati" leads to a page that was visited before, whose heading must take the
  // focus again.
  for (const name of ['Rezultati', 'Turniri', 'Rezultati']) {
    await pressEnter(page, entry(page, name));
    await expect(page.getByRole('heading', { level: 1, name })).toBeFocused();
    await pressEnter(page, button(page));
    // The next Enter must not meet a menu that is still moving.
    await expectAtRest(page);
  }
});

test('the menu leads to sections and pages, and closes then', async ({ page }) => {
  await openMenu(page);
  await expect(menu(page).locator('[aria-current=page]')).toHaveText('Klađenje');
  for (const [name, path] of [
    ['Kazino uživo', '/sr/lobby-live'],
    ['Načini uplate', '/sr/info/nacin-uplate'],
  ]) {
    await changePage(page, path, () => entry(page, name).click());
    await expect(menu(page)).toBeHidden();
    // This also runs after the last entry, so the step back below starts with an open menu and has
    // to close it.
    await button(page).click();
  }

  await page.goBack();
  await expect(page).toHaveURL('/sr/lobby-live');
  await expect(menu(page)).toBeHidden();
});

test('a swipe opens the menu, and a tap beside it closes it', async ({ page }, info) => {
  test.skip(info.project.name !== 'phone', 'a desktop has no touch screen');
  await openMenu(page);
  // The point must lie beside the open menu and still inside the screen of the phone.
  await page.mouse.click(380, 400);
  await expect(menu(page)).toBeHidden();

  await swipe(page, 20, 300);
  await expectAtRest(page);
  await swipe(page, 300, 20);
  await expect(menu(page)).toBeHidden();

  // A swipe of 40 pixels is too short to open the menu. The button must work after it, so a
  // gesture that was broken off may leave nothing blocked.
  await swipe(page, 20, 60);
  await expect(menu(page)).toBeHidden();
  await button(page).click();
  await expect(menu(page)).toBeVisible();
});

test.describe('on a bad line', () => {
  // Covers the messages that the test causes itself by aborting scripts.
  test.use({ expectedErrors: [/ERR_FAILED|imported module/] });

  test('the menu comes with its swipe', async ({ page, findsLostScripts }, info) => {
    test.skip(!findsLostScripts);
    test.skip(info.project.name !== 'phone', 'a desktop has no touch screen');
    let losses = 0;
    await page.route('**/chunk-*.js', async (route) => {
      const script = join(clientFolder, new URL(route.request().url()).pathname);
      // The name of a chunk does not tell what is in it, so the script of the gesture is
      // recognised by a word in its text.
      const isOfGesture = (await readFile(script, 'utf8')).includes('maxAngle');
      // Only scripts of the gesture are counted, since the right side of && is skipped for others.
      // The counts 0, 1 and 2 abort the request; the fourth request finds 3, goes through and
      // leaves 4, which the last check of the test relies on.
      if (isOfGesture && losses++ < 3) await route.abort();
      else await route.continue();
    });
    await page.goto('/sr/ponuda');

    // A swipe does nothing until the script has arrived, so swipe and check are repeated together.
    // The short timeout lets the next attempt follow soon.
    await expect(async () => {
      await swipe(page, 20, 300);
      await expect(menu(page)).toBeVisible({ timeout: 1000 });
    }).toPass();
    expect(losses).toBeGreaterThan(3);
  });
});

test('more sections than have room follow on a second slide', async ({ page, sandbox }) => {
  await sandbox.control('toolbar/show-every-type');
  await openMenu(page);
  const esports = entry(page, 'E-sport');
  // The entry is in the document from the start, so the test asks whether it is in view and not
  // whether it exists.
  await expect(esports).not.toBeInViewport();

  await menu(page).getByRole('button', { name: '2 / 3' }).click();
  await expect(esports).toBeInViewport();
});

test('of three languages, each can be chosen', async ({ page, sandbox }) => {
  await sandbox.control('config/set-languages', { languages: ['sr', 'xx', 'en'] });
  await openMenu(page);
  // With three languages the choice is a group of buttons in place of the switch. Its label
  // changes with the language, so the pattern accepts both.
  const choice = menu(page).getByRole('group', { name: /Jezik|Language/ });
  for (const [name, address] of [
    ['xx', '/xx/home'],
    ['English', '/en/home'],
    ['Srpski', '/sr/pocetna'],
  ]) {
    await choice.getByRole('button', { name }).click();
    await expect(page).toHaveURL(address);
    // Two pressed buttons would fail here too, because the locator must match a single element.
    await expect(choice.getByRole('button', { pressed: true })).toHaveText(name);
  }
});

test('a change of language leads home, and changes texts, paths and address', async ({ page }) => {
  await openMenu(page);
  await languages(page).last().focus();
  await readFirst(page);
  await page.keyboard.press('Space');

  await expect(page).toHaveURL('/en/home');
  await expect(page.locator('html')).toHaveAttribute('lang', 'en');
  await expect(menu(page).locator('[aria-current=page]')).toHaveText('Betting');
  await expect(entry(page, 'Casino')).toBeVisible();
  await entry(page, 'Ways to pay in').click();
  await expect(page).toHaveURL('/en/info/way-of-payin');
  // After a reload nothing is left in memory, so language and page must come from what the browser
  // keeps and from the address.
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Ways to pay in' })).toBeVisible();

  await page.getByRole('banner').getByRole('button', { name: 'Menu' }).click();
  await languages(page).last().click();
  await expect(page).toHaveURL('/sr/pocetna');
  await expect(entry(page, 'Načini uplate')).toBeVisible();
});

test.describe('without the texts of the other language', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('the client keeps the old language and says so', async ({ page, sandbox }) => {
    await openMenu(page);
    // Set after the menu is open, so the first page still gets its texts. Four answers fail and
    // later ones succeed, which is why the second tap below works without another order to the
    // sandbox.
    await sandbox.control('http/fail', { path: '/ovix/translations/en', status: 503, times: 4 });
    await languages(page).last().click();
    await expect(page.getByText('Jezik trenutno ne može da se promeni')).toBeVisible();
    await expect(languages(page).last()).not.toBeChecked();

    await readAndTap(languages(page).last());
    await expect(page).toHaveURL('/en/home');
  });
});

test.describe('without the configuration of the other language', () => {
  test.use({ expectedErrors: [/Failed to load resource|^Not loaded/] });

  test('the client asks until it gets the configuration', async ({ page, sandbox }) => {
    const path = '/ovix/configuration.json';
    // Gives one item for each request of this path that the sandbox has seen, so its length is a
    // count.
    const requests = async () =>
      Object.values(await sandbox.control('http/requests')).filter((asked) => asked === path);
    await openMenu(page);
    // The start of the page has already asked for the configuration, and those requests must not
    // count.
    const before = (await requests()).length;
    await sandbox.control('http/fail', { path, status: 503, times: 4 });

    await languages(page).last().click();
    // Four failed requests and the one that succeeds make five.
    await expect.poll(async () => (await requests()).length - before).toBe(5);
  });
});

test('the menu is accessible', async ({ page }) => {
  await openMenu(page);
  await expectAccessible(page);
});
