/*
 * Follows the offline worker from the first visit: what it stores, what it shows without a
 * connection, and that Firefox does without it. Each test begins with visit, which controls the
 * page's clock. After that isControlled waits until the worker answers for the page, and
 * storedPaths shows how far the storing has come.
 */
import type { Page } from '@playwright/test';
import { expect, openInside, test } from '../client.ts';

// A tab that is used again keeps the stored files of the flow before.
test.use({ serviceWorkers: 'allow', reuseContext: false });

/**
 * Reads the cache storage in the page, because it belongs to the page's origin. Only paths are
 * returned, without origin or query.
 */
const storedPaths = (page: Page): Promise<string[]> =>
  page.evaluate(async () => {
    const names = (await caches.keys()).filter((name) => name.endsWith(':cache'));
    const requests = await Promise.all(names.map(async (name) => (await caches.open(name)).keys()));
    return requests.flat().map((request) => new URL(request.url).pathname);
  });

/** The first visit. It lasts until the offline worker is installed and has stored the client's files. */
async function visit(page: Page): Promise<void> {
  // The clock must be replaced before the page loads, so that the client's timers use it and
  // runFor can fire them without a real wait.
  await page.clock.install();
  await page.goto('/');
  await expect(
    page.getByRole('heading', { name: 'Sportsko klađenje i onlajn kazino' }),
  ).toBeVisible();
  await page.clock.runFor(10_000);
}

/**
 * The controller is null until a worker has taken over the page. The caller must await the
 * returned promise.
 */
const isControlled = (page: Page) =>
  expect.poll(() => page.evaluate(() => !!navigator.serviceWorker.controller)).toBe(true);

test.describe(() => {
  test.use({
    expectedErrors: [/status of 50[34]|ERR_CONNECTION_RE|ERR_FAILED|NG0750|Failed to fetch/],
  });

  test('a visit without a connection says so, and the client opens when it is back', async ({
    page,
    sandbox,
  }) => {
    await visit(page);
    await isControlled(page);
    // The page has the advice in each language.
    const advice = page.getByRole('paragraph').filter({ visible: true });

    // The worker has to be in control by now, or the reload would end at the browser's own error
    // page.
    await sandbox.pause();
    await page.reload();
    await expect(advice).toHaveText(/^Proverite internet vezu/);
    await page.evaluate(() => localStorage.setItem('lang', 'en'));
    await page.reload();
    await expect(advice).toHaveText(/^Please check your connection/);

    await sandbox.resume();
    // Nothing reloads the page here, so the client must notice by itself that the connection is
    // back, and open in the stored language.
    await expect(page).toHaveURL('/en/home');
  });
});

test('an open page goes on with its files when the operator no longer has them', async ({
  page,
  sandbox,
}) => {
  // Triples the time limit of the test, since the poll below alone may take two minutes.
  test.slow();
  await visit(page);
  // The styles are the last of some hundred files that the worker stores one after the other.
  await expect
    .poll(async () => (await storedPaths(page)).join(), { timeout: 120_000 })
    .toContain('/styles-');
  const answers = (await storedPaths(page)).filter((path) => path.startsWith('/ovix'));
  expect(answers, 'answers of the operator that were stored').toEqual([]);

  // Set only after the styles are stored: a chunk that was still to be fetched would be lost now.
  await sandbox.control('http/fail', { path: '/chunk-', status: 404, times: 99 });
  await openInside(page, '/sr/rezultati');
  await expect(page).toHaveURL('/sr/rezultati');
});

test('the first visit goes on while the offline worker stores the files', async ({ page }) => {
  await visit(page);
  await isControlled(page);
  await page.evaluate(() => fetch('/manifest.webmanifest'));
  // The styles are still missing, which proves that the request above was answered while the
  // worker was busy.
  expect((await storedPaths(page)).join()).not.toContain('/styles-');
});

test.describe(() => {
  // The browser itself stays the same, so the client can tell Firefox only by this text.
  test.use({ userAgent: 'Mozilla/5.0 (X11; Linux x86_64) Gecko/20100101 FIREFOX/150.0' });

  test('Firefox gets no offline worker', async ({ page }) => {
    await visit(page);
    const workers = await page.evaluate(() => navigator.serviceWorker.getRegistrations());
    expect(workers).toHaveLength(0);
  });
});
