/*
 * Checks which page an address opens and which address a page ends up with: typed, old, unknown
 * and foreign-language links, steps through the history, late scripts and changes of the window's
 * width. Tables produce the tests that differ only in their addresses. Many cases hold for one
 * layout, so tests skip themselves by project. Those that change the width run in the desktop
 * project, where 800 pixels give the phone layout and 1440 the wide one.
 */
import { newBettor } from '../bettor.ts';
import { expect, expectNothingBefore, isDesktop, openInside, test } from '../client.ts';
import { loggedIn } from '../players.ts';

test('typed addresses open their pages, and back and forward keep their order', async ({
  page,
}) => {
  const heading = page.getByRole('heading', { level: 1 });

  await page.goto('/sr/ponuda/fudbal/S');
  await expect(page.locator('tq-offer')).toBeVisible();
  await page.goto('/sr/rezultati');
  await expect(heading).toHaveText('Rezultati');
  // An old link, which still has the path before its translation.
  await page.goto('/locale/live-offer');
  await expect(heading).toHaveText('Uživo');

  // A single step back must reach the results. If the old link and its translation each had an
  // entry in the history, this would end on the live page again.
  await page.goBack();
  await expect(heading).toHaveText('Rezultati');
  await page.goForward();
  await expect(heading).toHaveText('Uživo');
});

test('the memory holds no page that was left', async ({ page }) => {
  test.skip(!isDesktop(), 'the phone keeps the pages to which Back leads');
  const visible = (selector: string) => page.locator(selector).filter({ visible: true }).first();
  await page.goto('/sr/ponuda');
  // The list lives in the page and survives because the clicks below never load a new document.
  // Weak references keep it from holding the very pages whose release is tested.
  const opened = await page.evaluateHandle((): WeakRef<Element>[] => []);
  for (let round = 0; round < 2; round++) {
    // Each pair has the link to click and an element that proves the arrival. The order matters,
    // because some links exist only on the page that the pair before has opened.
    for (const [link, shows] of [
      ['tq-nav-top [href$="/ponuda"]', 'tq-offer-highlighted .match-sides'],
      ['tq-offer-highlighted .match-sides', 'tq-prematch-special-page .odd-btn'],
      ['tq-nav-top [href$="/uzivo"]', 'tq-live-offer-page .match-sides'],
      ['tq-live-offer-page .match-sides', 'tq-live-match-special .odd-btn'],
      ['tq-nav-top [href$="/lobby-classic"]', 'tq-lobby-game'],
      ['tq-nav-top [href$="/turniri"]', 'tq-tournament a'],
    ]) {
      await visible(link).click();
      await visible(shows).waitFor();
      await opened.evaluate((pages) => {
        // A page that is still there at the next step is listed again, which does no harm to a
        // search for leftovers.
        for (const one of document.querySelectorAll('.ion-page')) pages.push(new WeakRef(one));
      });
    }
  }
  const findHeld = async () => {
    await page.requestGC();
    return opened.evaluate((pages) =>
      pages.flatMap((one) => (one.deref()?.isConnected === false ? one.deref()!.localName : [])),
    );
  };
  // One collection may not free everything, so each poll asks for another.
  await expect.poll(findHeld).toEqual([]);
});

// Besides a path that does not exist, these are parentheses, which Angular's router reads as a
// named outlet, and a lone percent sign, which cannot be decoded.
for (const address of ['/sr/nigde/nista?a=1', '/sr/ponuda(x:y)', '/sr/%']) {
  test(`the unknown address ${address} ends at home`, async ({ page }) => {
    await page.goto(address);

    await expect(
      page.getByRole('heading', { name: 'Sportsko klađenje i onlajn kazino' }),
    ).toBeVisible();
    await expect(page).toHaveURL(/\/sr\/pocetna/);
  });
}

// A stored language wins over the language of the link, and the query is kept: with "sr",
// "/en/offer/football/s?from=chat" becomes "/sr/ponuda/fudbal/s?from=chat". Without a stored
// language, the link decides.
for (const { language, link, address } of [
  // He has never chosen a language here.
  { language: null, link: '/en/offer/football/s', address: '/en/offer/football/s' },
  {
    language: 'sr',
    link: '/en/offer/football/s?from=chat',
    address: '/sr/ponuda/fudbal/s?from=chat',
  },
  { language: 'en', link: '/sr/ponuda/fudbal/s', address: '/en/offer/football/s' },
]) {
  test(`${link} opens its page for a player who has chosen "${language}"`, async ({ page }, {
    project,
  }) => {
    test.skip(project.name !== 'phone', 'the desktop has the same paths');
    // The choice must be stored before the client's scripts run, since they read it at the start.
    if (language) await page.addInitScript((code) => localStorage.setItem('lang', code), language);
    await page.goto(link);

    await expect(page.locator('tq-offer')).toBeVisible();
    await expect(page).toHaveURL(address);
    // Characters 1 and 2 of the address are its language, "sr" in "/sr/ponuda/fudbal/s".
    await expect(page.locator('html')).toHaveAttribute('lang', address.slice(1, 3));
    await expectNothingBefore(page);
  });
}

for (const { name, button, leads } of [
  { name: 'home', button: '.back-bar', leads: '/sr/pocetna' },
  { name: 'the ticket button', button: '#floating-ticket', leads: '/sr/ponuda' },
]) {
  test(`${name} leads from a ticket opened by its address to ${leads}`, async ({ page, sandbox }, {
    project,
  }) => {
    test.skip(project.name !== 'phone', 'the desktop has the ticket beside the page');
    // The browser itself would go back to this other site.
    await page.goto(`${sandbox.address.replace('localhost', '127.0.0.1')}/sr/rezultati`);
    await page.goto('/sr/tiket');
    await page.locator(button).click();
    // The full address is compared, because the other site has the same paths.
    await expect(page).toHaveURL(sandbox.address + leads);
  });
}

test('a page whose scripts arrive late shows "please wait"', async ({ page }, { project }) => {
  test.skip(project.name !== 'phone', 'the desktop has the same notice');
  const notice = page.locator('tq-connection-notice');
  // All held scripts wait for this one promise, so a single release lets them go, and later ones
  // pass at once.
  const { promise: released, resolve: release } = Promise.withResolvers<void>();
  await page.goto('/');
  const casino = page.getByRole('link', { name: 'Kazino', exact: true });
  await casino.waitFor();
  // Set only when the start page is there, so that its own scripts are not held back.
  await page.route(/\/chunk-[^/]+\.js$/, (route) => released.then(() => route.continue()));
  await casino.click();
  await expect(notice).toHaveText('Sačekajte trenutak');

  release();
  await expect(page).toHaveURL('/sr/lobby-classic');
  await expect(notice).toBeEmpty();
});

test('a narrower window shows the phone layout at the same address', async ({ page }, {
  project,
}) => {
  test.skip(project.name !== 'desktop', 'a phone stays a phone');
  const matches = page.locator('tq-offer-landing-desk');
  const timeFilter = page.getByRole('slider');

  await page.goto('/sr/ponuda/tenis/t');
  await expect(matches).toBeVisible();
  await page.setViewportSize({ width: 800, height: 900 });
  await expect(timeFilter).toBeVisible();
  // The wide layout must be gone from the document, not just hidden.
  await expect(matches).toHaveCount(0);
  await expect(page).toHaveURL('/sr/ponuda/tenis/t');
  await page.setViewportSize({ width: 1440, height: 900 });
  await expect(matches).toBeVisible();
});

test('a window that becomes wide leaves the pages of the phone, and keeps the slip', async ({
  page,
  sandbox,
}, { project }) => {
  test.skip(project.name !== 'desktop', 'a phone stays a phone');
  const { username } = await newBettor(sandbox);
  const setWidth = (width: number) => page.setViewportSize({ width, height: 900 });
  await setWidth(800);
  await page.goto(await loggedIn(sandbox, username, '/sr/ponuda/tenis/t'));
  // Odds that are disabled cannot be put on the slip.
  await page.locator('.odd-btn:enabled').first().click();
  await page.locator('#floating-ticket').click();
  await page.getByRole('textbox', { name: 'Uplata' }).fill('350');
  await expect(page).toHaveURL('/sr/tiket');

  await setWidth(1440);
  // The address of the ticket belongs to the phone layout, so the wide one leads to the offer. The
  // match and the stake must come along.
  await expect(page).toHaveURL('/sr/ponuda');
  await expect(page.locator('tq-ticket-match')).toHaveCount(1);
  // The field may add decimals to the number, so only its beginning is compared.
  await expect(page.getByRole('textbox', { name: 'Uplata' })).toHaveValue(/^350/);

  await setWidth(800);
  await openInside(page, '/sr/transfer');
  await expect(page.locator('tq-user-transfer-page')).toBeVisible();
  await setWidth(1440);
  // The transfer page of the phone leads to a different address in the wide layout, not to the
  // offer.
  await expect(page).toHaveURL(/\/sr\/bank-payout/);
});

test('captions of the phone layout keep their size after a wide window', async ({ page }, {
  project,
}) => {
  test.skip(project.name !== 'desktop', 'a phone stays a phone');
  await page.goto('/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1');
  // The two layouts have different sizes, so a style left over from the wide one would show as
  // 11px below.
  await expect(page.locator('.league-line .odd-col').first()).toHaveCSS('font-size', '11px');
  await page.setViewportSize({ width: 800, height: 900 });
  await expect(page.locator('.phone-captions .odd-col').first()).toHaveCSS('font-size', '12px');
});
