/*
 * Covers what a visitor meets on the start page, and the payment links that open with a question.
 * The first half checks where tiles, banners and logins lead, also when the operator's lists are
 * empty. The second half follows scanned vouchers and transfers through login, ended sessions and
 * lost answers. There, the sandbox holds the balance and the tests intercept single requests, so
 * that a payment can be compared with what the player is told.
 */
import type { Route } from '@playwright/test';
import { expect, isDesktop, readFirst, test } from '../client.ts';
import { loggedIn, logInByForm } from '../players.ts';

test('tiles, banner and footer of the start page lead where they say', async ({ page }) => {
  for (const { name, path } of [
    { name: 'Uživo', path: '/sr/uzivo' },
    { name: 'Top mečevi', path: '/sr/ponuda/top-offer' },
    { name: 'Kazino uživo', path: '/sr/lobby-live' },
  ]) {
    // Each round opens the start page anew, since the click before has left it.
    await page.goto('/sr/pocetna');
    await page.locator('tq-tile-toolbar').getByRole('link', { name, exact: true }).click();
    await expect(page).toHaveURL(path);
  }
  // Returns from the last tile's page to the start page, which has the banner.
  await page.goBack();
  await page.locator('tq-landing-page-banner').getByRole('button', { name: 'Promocija 1' }).click();
  await expect(page).toHaveURL('/sr/ponuda/top-offer');
});

test('after a login on the start page, Back leads to the page before it', async ({
  page,
  sandbox,
}) => {
  await page.goto('/sr/rezultati');
  await page.goto('/sr/pocetna');
  await logInByForm(page, await sandbox.control('player/create', {}));
  await expect(page).toHaveURL('/sr/ponuda');
  // Back skips the start page, so the offer shown after the login must have taken its place in the
  // history rather than been added to it.
  await page.goBack();
  await expect(page).toHaveURL('/sr/rezultati');
});

test("a link without a language shows the player's in the address", async ({ page }) => {
  await page.goto('/locale/home');
  await expect(page).toHaveURL('/sr');
});

test('a tablet shows three banners beside each other, and they go round', async ({ page }) => {
  test.skip(isDesktop(), 'a window of this size has the same layout there');
  await page.setViewportSize({ width: 820, height: 1180 });
  await page.goto('/');
  const strip = page.locator('tq-landing-page-banner .scroll-x');
  for (const place of [0, 1, 2]) {
    // A ratio slightly below 1 leaves room for rounded widths and small gaps at the edge.
    await expect(strip.getByRole('button').nth(place)).toBeInViewport({ ratio: 0.95 });
  }
  // The browser stops at the furthest position, which leaves nothing to scroll. More than 100
  // pixels can be left afterwards only if the strip itself has moved on or grown, as one that goes
  // round does.
  await strip.evaluate((element) => element.scrollTo(element.scrollWidth, 0));
  const leftToScroll = () =>
    strip.evaluate(
      ({ scrollWidth, clientWidth, scrollLeft }) => scrollWidth - clientWidth - scrollLeft,
    );
  await expect.poll(leftToScroll).toBeGreaterThan(100);
});

test('the place of the banner closes when the operator has no picture for it', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('images/set', { set: 'landingPage', images: {} });
  // On the desktop, the jackpots would soon take the place.
  await sandbox.control('config/set-parameter', { key: 'OVIX_JACKPOT_BANNER_ORDER', value: '' });
  await page.goto('/sr/pocetna');
  // The tile is awaited first because `toBeHidden` would also pass on a page that has not drawn
  // anything yet.
  await expect(page.getByRole('link', { name: 'Top mečevi' })).toBeVisible();
  await expect(page.locator('tq-landing-page-banner')).toBeHidden();
});

test('the phone has tiles even without a list of them', async ({ page, sandbox }) => {
  test.skip(isDesktop(), 'the desktop has its navigation in the header');
  // An empty list, so the tile clicked below must come from the client itself.
  await sandbox.control('toolbar/set', { place: 'landing', items: [] });
  await page.goto('/sr/pocetna');
  await page.locator('tq-tile-toolbar').getByRole('link', { name: 'Uživo' }).click();
  await expect(page).toHaveURL('/sr/uzivo');
});

test('a scanned voucher is paid in once, after a login', async ({ page, sandbox }) => {
  const { code } = await sandbox.control('qr-voucher/create', { amount: 250.5 });
  const { username } = await sandbox.control('player/create', { balance: 100 });
  await page.goto(`/sr/qr-voucher/${String(code)}`);

  // The address was opened without a login, so the form comes before the question about the
  // voucher.
  await page.getByLabel('Korisničko ime').fill(String(username));
  await page.getByLabel('Lozinka', { exact: true }).fill('Demo1234');
  await page.keyboard.press('Enter');
  // Two quick presses must lead to one payment: 100 + 250.50 gives 350,50 below, where a second
  // one would give 601,00.
  await page.getByRole('button', { name: 'Da', exact: true }).dblclick();

  await expect(page.getByText('Na Vaš račun je uplaćeno: 250,50 RSD')).toHaveCount(1);
  // The second tap has not reached an odd under the dialog.
  await expect(page.locator('.active-odd')).toHaveCount(0);
  await readFirst(page);
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(page.locator('#header-balance:visible')).toHaveText('350,50');

  // Opening the same code again must end in a refusal and leave the balance at 350,50.
  await page.goto(`/sr/qr-voucher/${String(code)}`);
  await page.getByRole('button', { name: 'Da', exact: true }).click();
  await expect(page.getByText('Ovaj kod je već iskorišćen.')).toBeVisible();
  await expect(page.locator('#header-balance:visible')).toHaveText('350,50');
});

test('a voucher is still asked about when the player logs in later', async ({ page, sandbox }) => {
  const { code } = await sandbox.control('qr-voucher/create', { amount: 250.5 });
  const { username } = await sandbox.control('player/create');
  await page.goto(`/sr/qr-voucher/${String(code)}`);
  const login = page.locator('tq-login');
  // The login is closed without being used. The voucher has to be remembered until the player logs
  // in through the header.
  await login.getByRole('button', { name: 'Zatvori' }).click();
  await expect(login).toHaveCount(0);

  await page.locator('#navSignInBtn').click();
  await page.getByLabel('Korisničko ime').fill(String(username));
  await page.getByLabel('Lozinka', { exact: true }).fill('Demo1234');
  await page.keyboard.press('Enter');

  await expect(page.getByText('Želite li da uplatite ovaj vaučer')).toBeVisible();
});

test.describe('when the session has ended before the player agrees to a voucher', () => {
  test.use({ expectedErrors: [/status of 401/] });

  for (const isNoticed of [true, false]) {
    test(`he is asked again after his login, ${isNoticed ? '' : 'un'}noticed`, async ({
      page,
      sandbox,
    }) => {
      const { code } = await sandbox.control('qr-voucher/create', { amount: 250.5 });
      const { username } = await sandbox.control('player/create', { balance: 100 });
      const yes = page.getByRole('button', { name: 'Da', exact: true });
      await page.goto(await loggedIn(sandbox, username, `/sr/qr-voucher/${String(code)}`));
      await expect(yes).toBeVisible();
      // In the first case the page learns of the ended session before the press. In the second it
      // learns nothing: the session stays valid in the sandbox, and a single request is answered
      // with 401 in its place. `times: 1` lets the request after the login reach the server.
      if (isNoticed) {
        await sandbox.control('player/end-session', { player: username });
        await expect(page.getByText('Odjavljeni ste.')).toBeVisible();
      } else {
        const refuse = (route: Route) => route.fulfill({ status: 401 });
        await page.route('**/payments/qr-vouchers/*', refuse, { times: 1 });
      }
      await yes.click();

      await page.getByLabel('Korisničko ime').fill(String(username));
      await page.getByLabel('Lozinka', { exact: true }).fill('Demo1234');
      await page.keyboard.press('Enter');
      // The same locator now finds the new question, as it is evaluated again at each click.
      await yes.click();
      await expect(page.getByText('Na Vaš račun je uplaćeno: 250,50 RSD')).toBeVisible();
    });
  }
});

test.describe('when the answer is lost', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('the result of a scanned transfer is asked for, and names what was booked', async ({
    page,
    sandbox,
  }) => {
    const { code } = await sandbox.control('qr-transfer/create', { amount: 50 });
    const { username } = await sandbox.control('player/create', { balance: 100 });
    // The request that books the transfer does reach the server through `route.fetch`, but its
    // answer is thrown away. The client sees a failed connection although the money is booked. GET
    // requests pass, so that it can ask for the result.
    await page.route('**/payments/qr-transfers/*', async (route) => {
      if (route.request().method() === 'GET') return route.continue();
      await route.fetch();
      await route.abort();
    });
    await page.goto(
      await loggedIn(sandbox, username, `/sr/qr-transfer-deposit/${String(code)}/50000`),
    );
    // Anybody can write an amount into the address.
    const question = page.getByRole('alertdialog');
    await expect(question).toContainText('Želite li da uplatite 50,00 RSD na svoj račun?');
    await page.getByRole('button', { name: 'Da', exact: true }).click();

    await expect(page.getByText('Uplata je na Vašem računu: 50,00 RSD')).toBeVisible();
    // 100 + 50: the transfer is booked once, despite the lost answer.
    await expect(page.locator('#header-balance:visible')).toHaveText('150,00');
  });

  test('a player who waits long is told so, and later the result', async ({ page, sandbox }) => {
    const { code } = await sandbox.control('qr-voucher/create', { amount: 50 });
    const { username } = await sandbox.control('player/create', { balance: 100 });
    // Installed before the page opens, so that the client's timers follow this clock and 21
    // seconds can be skipped below.
    await page.clock.install();
    await page.goto(await loggedIn(sandbox, username, `/sr/qr-voucher/${String(code)}`));
    const yes = page.getByRole('button', { name: 'Da', exact: true });
    await expect(yes).toBeVisible();
    // Holds back the answer about the result until the test releases it, which keeps the player
    // waiting for as long as the test wants.
    const answer = Promise.withResolvers<void>();
    // Unlike in the test above, the request is stopped before it reaches the server. Nothing is
    // booked, and the final message must say that the request did not arrive.
    await page.route('**/payments/qr-vouchers/*', (route) => route.abort());
    await page.route('**/payments/deposits/result', async (route) => {
      await answer.promise;
      await route.continue();
    });
    await yes.click();
    await expect(page.getByText('Uplata je u toku…')).toBeVisible();

    await page.clock.fastForward(21_000);
    await expect(page.getByText('Uplata traje duže nego obično.')).toBeVisible();
    // Released only after the notice about the long wait has been seen; an earlier answer would
    // end the wait before that notice.
    answer.resolve();
    await expect(page.getByText('zahtev nije stigao do nas')).toBeVisible();
    // The messages must replace each other. One dialog remains, not a pile of three.
    await expect(page.getByRole('alertdialog')).toHaveCount(1);
  });
});
