import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import {
  changePage,
  expect,
  isDesktop,
  openInside,
  pressEnter,
  test,
  type Sandbox,
} from '../client.ts';
import { loggedIn } from '../players.ts';

const header = (page: Page) => page.getByRole('banner');
const navigation = (page: Page) => page.getByRole('navigation', { name: 'Glavni odeljci' });

async function openAsPlayer(page: Page, sandbox: Sandbox, balance = 0): Promise<string> {
  const { username } = await sandbox.control('player/create', { balance });
  await page.goto(await loggedIn(sandbox, username, '/sr/ponuda'));
  await expect(page.getByRole('button', { name: 'Uplati' })).toBeVisible();
  return String(username);
}

test('the balance follows each payment, and stays hidden on the next page', async ({
  page,
  sandbox,
}) => {
  const balance = page.locator('#header-balance');
  const player = await openAsPlayer(page, sandbox, 12450);
  await expect(balance).toHaveText('12.450,00');
  await expect(balance.locator('.header--balance-decimal')).toHaveText('00');
  await sandbox.control('balance/set', { player, amount: 99.5 });
  await expect(balance).toHaveText('99,50');

  await header(page).getByRole('button', { name: 'Sakrij stanje' }).click();
  await expect(balance).toHaveCount(0);
  await navigation(page).getByRole('link', { name: 'Turniri' }).click();
  await expect(page.getByRole('heading', { name: 'Turniri' })).toBeVisible();
  await page.reload();
  await header(page).getByRole('button', { name: 'Prikaži stanje' }).click();
  await expect(balance).toHaveText('99,50');
});

test('a player on a break who wants to pay in stays on the page and is told why', async ({
  page,
  sandbox,
}) => {
  await page.goto(await loggedIn(sandbox, 'paused', '/sr/ponuda/tenis/t'));
  await header(page).getByRole('button', { name: 'Uplati' }).click();
  await expect(page.locator('tq-default-modal')).toContainText('na pauzi');
  await expect(page).toHaveURL(/tenis/);
});

test('the gifts come into a place of their own beside the areas', async ({ page, sandbox }) => {
  test.skip(isDesktop(), 'there, they stand beside the balance');
  const answer = Promise.withResolvers<void>();
  await page.route('**/account/gifts/summary', async (route) => {
    await answer.promise;
    await route.continue();
  });
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/ponuda'));
  const areas = page.locator('#navigation-scrollbar');
  const width = async () => (await areas.boundingBox())?.width;
  await expect(areas.getByRole('link', { name: 'Virtuelne' })).toBeAttached();
  const early = await width();
  await expect(page.getByRole('button', { name: 'Uplati' })).toBeVisible();
  expect(await width()).toBe(early);
  answer.resolve();
  await expect(page.getByRole('button', { name: /^Pokloni: / })).toBeVisible();
  expect(await width()).toBe(early);
});

test('the header shows new gifts and unread messages', async ({ page, sandbox }) => {
  const player = await openAsPlayer(page, sandbox);
  const gifts = page.getByRole('button', { name: 'Pokloni: 1' });
  await expect(gifts).toHaveCount(0);

  await sandbox.control('gift/grant', { player, name: 'Bonus' });
  await sandbox.control('notification/push', { player, title: 'Zdravo', body: 'Dobro došli' });
  await expect(header(page).getByRole('button', { name: /nepročitane/ })).toBeVisible();
  await gifts.click();
  await expect(page).toHaveURL('/sr/profile-gifts');
  // On the phone no gift calls the player away from the pages about his account and his money.
  await expect(gifts).toHaveCount(isDesktop() ? 1 : 0);
});

test('the link to the live offer counts the running matches', async ({ page, sandbox }, info) => {
  test.skip(info.project.name !== 'desktop', 'the strip of the phone shows no numbers');
  await sandbox.control('live/freeze');
  await page.goto('/sr/ponuda');
  const live = navigation(page).getByRole('link', { name: /^Uživo \d+$/ });
  const count = Number((await live.innerText()).replace(/\D/g, ''));

  const { code } = await sandbox.control('live/start-match', { home: 'Jug', away: 'Sever' });
  await expect(live).toHaveText(`Uživo ${count + 1}`);
  await sandbox.control('live/end-match', { code });
  await expect(live).toHaveText(`Uživo ${count}`);
  await sandbox.control('live/run');
});

test('each section opens by keyboard and is marked', async ({ page }) => {
  await page.goto('/sr/ponuda');
  const links = navigation(page).getByRole('link');
  await expect(links).toHaveText([
    'Ponuda',
    /Uživo/,
    'Kazino',
    'Kazino uživo',
    'Virtuelne',
    'Turniri',
    /Promo/,
  ]);
  for (const [name, path] of [
    ['Kazino', '/sr/lobby-classic'],
    ['Kazino uživo', '/sr/lobby-live'],
    ['Virtuelne', '/sr/lobby-virtual'],
    ['Turniri', '/sr/turniri'],
    ['Uživo', '/sr/uzivo'],
    ['Ponuda', '/sr/ponuda'],
    ['Promo', '/sr/info/promoblog'],
  ]) {
    const caption = new RegExp(`^\\s*${name}(?! uživo)`);
    const link = links.filter({ hasText: caption });
    await pressEnter(page, link);
    await expect(page).toHaveURL(path);
    // On the phone, texts have a way back in place of the sections.
    if (name === 'Promo' && !isDesktop()) break;
    // `toHaveText` with a list waits until only one link is marked: the old page keeps its own
    // mark until it is hidden.
    await expect(navigation(page).locator('[aria-current]')).toHaveText([caption]);
    await expect(navigation(page), 'the page left behind is hidden').toHaveCount(1);
    await expect(link).toHaveAttribute('aria-current', 'page');
    if (name === 'Promo') break;
    await expect(page.locator(':focus'), 'the keyboard has a place to go on').toHaveCount(1);
  }
});

test('a section without a page in this client says so', async ({ page, sandbox }) => {
  const caption = { sr: 'Novo', en: 'New' };
  await sandbox.control('toolbar/set', {
    place: 'toolbar',
    items: [{ type: 'UNKNOWN', iconId: 'rocket', caption }],
  });
  await page.goto('/sr/ponuda');
  await navigation(page).getByRole('link', { name: 'Novo' }).click();

  await expect(page.getByRole('alertdialog')).toBeVisible();
  await sandbox.control('toolbar/reset');
});

test('the paths of login and registration open one dialog each', async ({ page }) => {
  await page.goto('/sr/ponuda');
  await changePage(page, '/sr/turniri', () =>
    navigation(page).getByRole('link', { name: 'Turniri' }).click(),
  );
  // The pages behind this one are still alive, and each of them has a header.
  await openInside(page, '/sr/prijava');
  await expect(page.getByRole('dialog')).toHaveAccessibleName('Prijava');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await header(page).getByRole('link', { name: 'Registracija' }).click();
  await expect(page.getByRole('dialog')).toHaveAccessibleName('Registracija');
  await expect(page).toHaveURL('/sr/registracija');
  await page.reload();
  await expect(page.getByRole('dialog')).toHaveAccessibleName('Registracija');
});

test('a notice makes the columns below it lower', async ({ page, sandbox }, info) => {
  test.skip(info.project.name !== 'desktop', 'a phone has no columns');
  await page.goto(await loggedIn(sandbox, 'paused', '/sr/ponuda'));
  await expect(page.getByText('Vaš nalog je na pauzi')).toBeVisible();

  const lowerEdge = () =>
    page.getByRole('complementary').evaluate((column) => column.getBoundingClientRect().bottom);
  await expect.poll(lowerEdge).toBe(900);
});

test('the header of a player is accessible', async ({ page, sandbox }) => {
  const player = await openAsPlayer(page, sandbox, 12450);
  await sandbox.control('gift/grant', { player, name: 'Bonus' });
  await expect(page.getByRole('button', { name: 'Pokloni: 1' })).toBeVisible();

  await expectAccessible(page);
});

for (const path of ['/sr/ponuda', '/sr/ticket-status']) {
  test(`the gift button does not cover the page at ${path}`, async ({ page, sandbox }, {
    project,
  }) => {
    test.skip(project.name !== 'phone', 'the desktop has it in its bar');
    await page.goto(await loggedIn(sandbox, 'demo', path));
    const lowerEdge = (element: Element) => element.getBoundingClientRect().bottom;
    const gifts = page.getByRole('button', { name: /^Pokloni: / });
    await gifts.click({ trial: true });
    expect(await gifts.evaluate(lowerEdge)).toBeLessThanOrEqual(
      await page.locator('.page-header--below').evaluate(lowerEdge),
    );
  });
}
