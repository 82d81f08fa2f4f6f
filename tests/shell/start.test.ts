/*
 * Follows the client from an empty browser to a usable page, first under normal conditions and
 * then with something missing: definitions, scripts, storage, or the match between old and new
 * files. Routes and sandbox controls set up each failure before the step that should meet it. The
 * tests then check that the client tries again, offers the player a way on, or keeps the open page
 * usable. The link that was asked for must survive, and reloads must not repeat without end.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { newBettor, offerMatches } from '../bettor.ts';
import { expect, expectNothingBefore, openInside, test } from '../client.ts';
import { comeByLink, loggedIn } from '../players.ts';

test('an empty browser opens the home page in the default language', async ({ page }) => {
  await page.goto('/');

  await expect(
    page.getByRole('heading', { name: 'Sportsko klađenje i onlajn kazino' }),
  ).toBeVisible();
  await expect(page).toHaveURL('/sr/pocetna');
  await expect(page.locator('.splash-loading-wrap')).toHaveCount(0);
  await expectNothingBefore(page);
});

test('the configuration with which a new operator begins is enough for odds', async ({ page }) => {
  const guide = readFileSync(join(import.meta.dirname, '../../docs/settings.md'), 'utf8');
  // Takes the first JSON block of the guide. The `s` flag lets the dot cross line breaks, and the
  // lazy match stops at the first closing fence. Without such a block, the destructuring throws
  // and the test fails.
  const [, configuration] = /```json\n(.*?)```/s.exec(guide)!;
  await page.route('**/configuration.json', (route) => route.fulfill({ body: configuration }));
  await page.goto('/');
  // No language is stored, so English comes from the guide's configuration, where the sandbox's
  // own leads to `/sr/pocetna`.
  await expect(page).toHaveURL('/en/home');

  await page.goto('/en/offer');
  await expect(page.locator('.odd-btn').first()).toBeVisible();
});

test('the default language counts when the stored one is unknown', async ({ page }) => {
  // Runs before the page's own scripts, so the client already finds the value when it starts.
  await page.addInitScript(() => localStorage.setItem('lang', 'xx'));
  await page.goto('/');

  await expect(page).toHaveURL('/sr/pocetna');
});

test('the page tells browsers its language', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('lang', 'en'));
  await page.goto('/');

  await expect(page).toHaveURL('/en/home');
  await expect(page.locator('html')).toHaveAttribute('lang', 'en');
});

test('a restricted client sees the page that says so, and no other greeting', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('config/restrict-access', { restricted: true });
  // Turns on a greeting that would otherwise appear; without it, the absence of dialogs would
  // prove little.
  await sandbox.control('config/set-ic-param', { key: 'showCookiesConsent', value: 'true' });
  await page.goto('/');

  await expect(page).toHaveURL('/sr/info/zabranjen-pristup');
  // This script is loaded after the pop-ups that greet a visitor. So no greeting can follow.
  await expect(page.locator('script[src*="allsecure.js"]')).toBeAttached();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('texts and names are asked for once, and not after the scripts', async ({ page }) => {
  // Keep this list sorted. It is compared with the sorted requests without being sorted itself.
  // The query is part of each name, so another language or kind does not count.
  const names = [
    '/ovix/offer/categories/sports?annex=WEB&language=sr',
    '/ovix/offer/definitions',
    '/ovix/offer/pages?kind=mob',
    '/ovix/sports.json',
    '/ovix/translations/sr.json',
  ];
  const asked: string[] = [];
  page.on('request', (request) => {
    const { pathname, search } = new URL(request.url());
    if (names.includes(pathname + search)) asked.push(pathname + search);
  });
  // Holds back the main script. Whatever is asked for in the meantime cannot have waited for it.
  const scripts = Promise.withResolvers<void>();
  await page.route('**/main-*.js', async (route) => {
    await scripts.promise;
    await route.continue();
  });
  // `commit` returns as soon as the answer to the navigation arrives. Waiting for the load event
  // would never end, since the main script is released only further down.
  await page.goto('/sr/ponuda', { waitUntil: 'commit' });
  await expect.poll(() => asked.toSorted()).toEqual(names);

  scripts.resolve();
  await expect(page.locator('.odd-prematch').first()).toBeVisible();
  // Repeated requests are recorded again, so a second request for one of the names would make this
  // list longer than `names`.
  expect(asked.toSorted()).toEqual(names);
});

test('an affiliate is stored and removed from the address', async ({ page }) => {
  // Only `affiliate` goes from the address; other parameters such as `from` must stay.
  await page.goto('/sr/ponuda?affiliate=A1&from=mail');

  await expect(page).toHaveURL('/sr/ponuda?from=mail');
  const record = await page.evaluate(() => localStorage.getItem('affiliateData'));
  expect(JSON.parse(record ?? '{}')).toMatchObject({ id: 'A1', refferer: '' });
});

test.describe('market definitions that do not load', () => {
  test.use({ expectedErrors: [/status of 503|HttpErrorResponse/] });

  test('are requested again, so that balances and feed still arrive', async ({ page, sandbox }) => {
    const logo = '/ovix/img/logo/mobileDevice-on-dark.svg';
    await sandbox.control('http/fail', { path: '/ovix/sports.json', status: 503, times: 3 });
    await sandbox.control('http/fail', { path: logo, status: 503, times: 1 });
    // `ok()` passes over the answer with 503, so this resolves only with a later, successful
    // request for the logo. It is set up before the page opens, so as not to miss it.
    const arrived = page.waitForResponse((answer) => answer.url().includes(logo) && answer.ok());
    await page.goto('/');
    await arrived;

    // The feed counts as arrived once exactly one client is connected. The longer timeout leaves
    // room for three failed requests before the definitions load.
    await expect
      .poll(async () => Number((await sandbox.control('socket/clients'))['length']), {
        timeout: 20_000,
      })
      .toBe(1);
  });
});

test.describe('on a bad connection', () => {
  // NG0750: a `@defer` block further down whose scripts are lost. It stays empty until the
  // client is loaded again.
  test.use({ expectedErrors: [/ERR_FAILED|Failed to fetch|imported module|NG0750/] });

  test('every file of the client that is lost once is requested again', async ({
    page,
    sandbox,
    findsLostScripts,
  }) => {
    test.skip(!findsLostScripts);
    const { username } = await sandbox.control('player/create', { balance: 100 });
    const lost = new Set<string>();
    // The first request for each file is dropped and later ones pass. The path without its query
    // serves as the name, so a repeated request with a changed query still counts as the same
    // file.
    await page.route(/(chunk|main|styles)-[^/]*$/, (route) => {
      const name = new URL(route.request().url()).pathname.slice(1);
      if (lost.has(name)) return route.continue();
      lost.add(name);
      return route.abort();
    });
    await page.goto(await loggedIn(sandbox, username, '/sr/ponuda'));

    await expect(page.locator('#header-balance')).toHaveText('100,00');
    await expect(page.locator('.odd-prematch').first()).toBeVisible();
    await expect(page.locator('script[src*="tag-manager"]')).toBeAttached();
    await expect(page.locator('.splash-loading-wrap')).toHaveCount(0);
    // The two files that are not chunks are the main script and the styles. More than five in all
    // means that at least four chunks were lost as well.
    expect([...lost].filter((name) => !name.startsWith('chunk')).length).toBe(2);
    expect(lost.size).toBeGreaterThan(5);
  });

  for (const lost of ['main', 'styles', 'chunk']) {
    test(`a link that cannot be opened without "${lost}" stays in the address for the next try`, async ({
      page,
    }) => {
      const link = '/sr/ponuda/fudbal/s';
      // Here the file is lost at every request, so trying again by itself cannot help the client
      // and it has to show its failure page.
      await page.route(`**/${lost}-*`, (route) => route.abort());
      await page.goto(link);
      const again = page.locator('.start-failure').getByRole('button');
      await again.waitFor();

      // The connection is repaired before the button is pressed. Handlers that are still running
      // may fail now without failing the test.
      await page.unrouteAll({ behavior: 'ignoreErrors' });
      await again.click();
      await expect(page.locator('.odd-prematch').first()).toBeVisible();
      await expect(page).toHaveURL(link);
    });
  }

  test('when a page cannot be loaded, the open one can still be used', async ({ page }) => {
    await page.goto('/');
    const casino = page
      .locator('tq-tile-toolbar')
      .getByRole('link', { name: 'Kazino', exact: true });
    // The start page must be ready before chunks are blocked, so that only the scripts of the next
    // page are missing.
    await casino.waitFor();
    await page.route('**/chunk-*.js', (route) => route.abort());
    await casino.click();

    await expect(page.locator('tq-connection-notice')).toContainText('Ovo se nije učitalo');
    await expect(page.locator('.start-failure')).toHaveCount(0);
  });

  test('a missing part of the page is reported, and a reload brings it', async ({ page }, {
    project,
  }) => {
    test.skip(project.name !== 'desktop', 'the notice is the same on the phone');
    // Finds the chunk of the sports tree by its content, because file names change with each
    // build. Only that one is dropped; the others are requested normally.
    await page.route('**/chunk-*.js', async (route) => {
      const response = await route.fetch();
      const isTree = (await response.text()).includes('tq-sports-tree-desk');
      await (isTree ? route.abort() : route.continue());
    });
    await page.goto('/sr/ponuda');
    const notice = page.locator('tq-connection-notice');
    await expect(notice).toContainText('Deo stranice se nije učitao.');

    await page.unrouteAll({ behavior: 'ignoreErrors' });
    await notice.getByRole('button', { name: 'Osveži' }).click();
    await expect(page.locator('tq-sports-tree-desk')).toBeVisible();
    await expect(notice).toBeEmpty();
  });
});

test.describe('while the operator serves old and new files during a release', () => {
  // LOCAL_NETWORK: the browser opens no socket from a page that the test itself has answered.
  test.use({ expectedErrors: [/status of 404|imported module|NG0750|LOCAL_NETWORK/] });

  /**
   * The scripts of all pages have gone. The main page comes from a server with the newer client, after a
   * reload from one with the old client, and so on. Counts the reloads.
   */
  async function release(page: Page): Promise<{ loads: number }> {
    // The caller gets this same object and reads the count later, after the handler has raised it.
    const seen = { loads: 0 };
    await page.route('**/chunk-*.js', (route) => route.fulfill({ status: 404 }));
    // Read from the open page, before any answer is changed. It is the text that gets replaced to
    // make the client look newer.
    const mark = (await page.locator('meta[name=client]').getAttribute('content'))!;
    // Matches the root and paths under `sr/` without a dot, such as `/sr/uzivo`, but no files. The
    // parity is taken before the count rises: load 0 is newer, load 1 old, load 2 newer again.
    await page.route(/\/(sr\/[^.]*)?$/, async (route) => {
      const isNewer = seen.loads % 2 === 0;
      // Only navigations count as reloads. When the client merely fetches the main page, it gets
      // the same changed answer but the count stays.
      if (route.request().isNavigationRequest()) seen.loads++;
      const response = await route.fetch();
      const html = await response.text();
      const body = isNewer ? html.replace(mark, 'newer') : html;
      return route.fulfill({ response, body });
    });
    return seen;
  }

  test('the client reloads once', async ({ page }) => {
    await page.goto('/');
    await expect(page.locator('tq-tile-toolbar').first()).toBeVisible();
    const seen = await release(page);
    await openInside(page, '/sr/uzivo');

    await expect(page.locator('.start-failure')).toBeVisible();
    // The reload brought the old mark and the scripts are still gone. A client that reloaded again
    // would go round for ever, so it has to stop at the failure page.
    expect(seen.loads).toBe(1);
  });

  test('a player with picks on the slip is asked first', async ({ page }) => {
    await page.goto('/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1');
    const picked = page.locator('.odd-prematch.active-odd').filter({ visible: true });
    await page.locator('.odd-prematch').filter({ visible: true }).first().click();
    const seen = await release(page);
    await openInside(page, '/sr/rezultati');

    const notice = page.locator('tq-connection-notice');
    await expect(notice).toContainText('nova verzija');
    await expect(picked).toHaveCount(1);
    // With a pick on the slip, the client must not have reloaded by itself.
    expect(seen.loads).toBe(0);

    // The release is over from here on, so the reload finds its scripts and reaches the page that
    // the player wanted.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
    await notice.getByRole('button', { name: 'Osveži' }).click();
    await expect(page).toHaveURL('/sr/rezultati');
  });
});

/** Ways in which browsers store nothing. */
const forgetfulBrowsers: Record<string, () => void> = {
  'whose cookies are blocked': () => {
    // Merely reading `window.localStorage` throws here, before any of its methods can be called.
    const get = () => {
      throw new DOMException('Access is denied for this document.', 'SecurityError');
    };
    Object.defineProperties(window, { localStorage: { get }, sessionStorage: { get } });
  },
  'without room left in its storage': () => {
    // Reading still works here, only writing fails. Changing the prototype covers local and
    // session storage alike.
    Storage.prototype.setItem = () => {
      throw new DOMException('The quota has been exceeded.', 'QuotaExceededError');
    };
  },
};

for (const [kind, forget] of Object.entries(forgetfulBrowsers)) {
  test(`a browser ${kind} works for this visit, including a bet`, async ({ page, sandbox }) => {
    const bettor = await newBettor(sandbox);
    const [match] = await offerMatches(sandbox, 1.5);
    // The function is sent to the browser as text and runs there before the page's scripts. It
    // must therefore use nothing from outside its own body.
    await page.addInitScript(forget);
    const path = `/sr/ponuda/fudbal/S/liga/1/special/domaci-v-gosti/${match}/true`;
    await comeByLink(page, sandbox, bettor.username, path);
    await expect(page.locator('#header-balance')).toBeVisible();

    await page.locator('.odd-prematch').first().click();
    const floatingTicket = page.locator('#floating-ticket');
    // In a narrow window the slip lies behind the floating button, and has to be opened before the
    // bet can be placed.
    if (page.viewportSize()!.width < 1000) await floatingTicket.click();
    await page.getByRole('button', { name: 'Uplati tiket' }).click();

    await expect(page.locator('#ticket-notification-modal')).toContainText('je uplaćen');
  });
}
