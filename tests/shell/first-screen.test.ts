import type { Page } from '@playwright/test';
import type {} from '../../app/platform/base/requests/early-answer.ts';
import {
  findLiveMatchLink,
  findMatchLink,
  measureFirstOdds,
  measureHomeScripts,
  measureScriptsUntil,
  sizeOf,
  type Script,
} from '../../tools/bench/first-screen.ts';
import { scriptKilobytes } from '../../tools/first-screens.ts';
import { expect, isDesktop, test } from '../client.ts';
import { expectStill } from '../layout-shift.ts';
import { loggedIn } from '../players.ts';

/**
 * On a phone the kit loads its code for the keyboard when the browser is idle. Sometimes that is early
 * enough to be counted here.
 */
const kitKilobytes = 3;

function expectWithinBudget(scripts: Script[], budget: number): void {
  const list = scripts.map(
    ({ name, kilobytes, late }) => `${kilobytes.toFixed(1)} KB ${name}${late ? ' (late)' : ''}`,
  );
  const hint = `Search a file of dist/ for "selectors:" to see its components.\n${list.join('\n')}\n`;
  expect(sizeOf(scripts), hint).toBeLessThanOrEqual(budget);
  expect(
    sizeOf(scripts.filter((script) => script.late)),
    `The list of first screens is out of date: npm run first-screens. ${hint}`,
  ).toBeLessThan(kitKilobytes);
}

/** The client has taken all that the page asked for in advance. Any other answer only delayed the first screen. */
async function expectEarlyAnswersUsed(page: Page): Promise<void> {
  const findUnused = () => page.evaluate(() => [...earlyAnswers!.keys()]);
  await expect.poll(findUnused, 'asked for by assets/early-answers.js').toEqual([]);
}

/** Each flow here opens another first screen. */
async function expectSettledStill(page: Page): Promise<void> {
  // First, because the network never rests while an answer is not read.
  await expectEarlyAnswersUsed(page);
  await page.waitForLoadState('networkidle');
  await expectStill(page);
}

/** The page stays without the client until the returned function is called. */
async function holdClient(page: Page): Promise<() => void> {
  const { promise: start, resolve } = Promise.withResolvers<void>();
  await page.route('**/main-*.js', async (route) => {
    await start;
    await route.continue();
  });
  return resolve;
}

/** An address without a language would begin with the client's first one, whatever the operator's default is. */
const chooseLanguage = (page: Page) => page.addInitScript(() => localStorage.setItem('lang', 'sr'));

test('the home page stays within its budget of scripts', async ({ page }) => {
  await chooseLanguage(page);
  const scripts = await measureHomeScripts(page, '/');
  expectWithinBudget(scripts, scriptKilobytes.home);
  await expectSettledStill(page);
});

for (const [place, path] of Object.entries({
  'the offer': '/sr/ponuda',
  'the top matches': '/sr/ponuda/top-offer',
  'a sport': '/sr/ponuda/fudbal/s',
  'a league': '/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1',
})) {
  test(`the first odds of ${place} stay within their budget`, async ({ page }) => {
    expectWithinBudget(await measureFirstOdds(page, path), scriptKilobytes.odds);
    await expectSettledStill(page);
  });
}

test('the first odds of a match stay within their budget', async ({ page, sandbox }) => {
  const link = await findMatchLink(sandbox.address);
  expectWithinBudget(await measureFirstOdds(page, link), scriptKilobytes.odds);
  await expectSettledStill(page);
});

test('the first live odds keep to the same budget', async ({ page, sandbox }) => {
  // Only the client may move something, not the matches.
  await sandbox.control('live/freeze');
  for (const link of ['/sr/uzivo', await findLiveMatchLink(sandbox.address)]) {
    const scripts = await measureScriptsUntil(page, link, '.live-odd');
    // The other parts of the page may load as soon as the matches stand, which is sometimes before their odds.
    const first = scripts.filter(({ late }) => !late);
    expect(sizeOf(first)).toBeLessThanOrEqual(scriptKilobytes.odds);
    await expectSettledStill(page);
  }
});

test('the results do not move once they are drawn', async ({ page }) => {
  await page.goto('/sr/rezultati');
  await expect(page.getByRole('heading', { name: 'Rezultati' }).first()).toBeAttached();
  await expectSettledStill(page);
});

for (const [place, path] of Object.entries({
  offer: '/sr/ponuda',
  'live offer': '/sr/uzivo',
  'start page': '/sr/pocetna',
})) {
  test(`the banner of the ${place} shows before the scripts, in the place where the client draws it`, async ({
    page,
  }) => {
    test.skip(isDesktop() && place === 'live offer', 'only phones have a banner there');
    const startClient = await holdClient(page);
    const asked: string[] = [];
    page.on('request', (request) => asked.push(request.url()));
    await page.goto(path, { waitUntil: 'commit' });
    const placeOf = async (pictures: string) => {
      const picture = page.locator(pictures).first();
      await expect(picture).toHaveJSProperty('complete', true);
      const { y, width, height } = (await picture.boundingBox())!;
      return [y, width, height].map(Math.round);
    };
    const early = await placeOf('.first-look .banner img');
    const banner = await page.locator('.first-look .banner img').first().getAttribute('src');
    const isScript = (address: string) => address.includes('/chunk-');
    await expect.poll(() => asked.some(isScript)).toBe(true);
    expect(asked.slice(0, asked.findIndex(isScript))).toContain(banner);
    startClient();
    await expect(page.locator('.first-look')).toHaveCount(0);
    expect(await placeOf('tq-banner-strip img')).toEqual(early);
    await expectEarlyAnswersUsed(page);
  });
}

test('the first odds of a player who is logged in stay within it too', async ({
  page,
  sandbox,
}) => {
  const { username } = await sandbox.control('player/create', { balance: 100 });
  const link = await loggedIn(sandbox, username, '/sr/ponuda/fudbal/s');
  expectWithinBudget(await measureFirstOdds(page, link), scriptKilobytes.odds);
});

test('a player who comes back gets the scripts of the offer together with the main file', async ({
  page,
  sandbox,
}) => {
  const { username } = await sandbox.control('player/create', { balance: 100 });
  await chooseLanguage(page);
  await page.goto(await loggedIn(sandbox, username, '/sr/rezultati'));
  await expect(page.locator('#header-balance')).toHaveText('100,00');

  const startClient = await holdClient(page);
  await page.goto('/', { waitUntil: 'commit' });
  await expect(page.locator('link[rel="modulepreload"]').first()).toBeAttached();
  startClient();
  await expectEarlyAnswersUsed(page);
});
