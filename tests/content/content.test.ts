import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import {
  changePage,
  expect,
  expectNothingBefore,
  isDesktop,
  openInside,
  pressEnter,
  test,
  type Sandbox,
} from '../client.ts';
import { loggedIn } from '../players.ts';

/** On the phone, pages that the player has left stay alive under the open one. */
const text = (page: Page) => page.locator('.content-text:visible');
const title = (page: Page) => page.getByRole('heading', { level: isDesktop() ? 1 : 2 });

const setPage = (sandbox: Sandbox, slug: string, markup: string) =>
  sandbox.control('content/set-page', { language: 'sr', slug, markup });

test('from help to terms and contact, and a reload shows the same page', async ({ page }) => {
  if (isDesktop()) {
    await page.goto('/sr/ponuda');
    await page.getByRole('contentinfo').scrollIntoViewIfNeeded();
    await page.getByRole('link', { name: 'Pomoć' }).click();
  } else {
    await page.goto('/sr/pocetna');
    await page.getByRole('button', { name: 'Meni' }).click();
    await page.getByRole('link', { name: 'Pomoć' }).click();
  }
  await expect(text(page)).toContainText('Kako da otvorim nalog?');

  await text(page).getByRole('link', { name: 'javite nam se' }).click();
  await expect(page).toHaveURL('/sr/info/kontakt');
  await text(page).getByRole('link', { name: 'Opštim uslovima' }).click();
  await expect(page).toHaveURL('/sr/info/opsti-uslovi');
  await expect(text(page)).toContainText('1.1. Nalog može da otvori');

  await text(page).getByRole('link', { name: 'Greške' }).click();
  await expect(text(page).getByRole('heading', { name: '5. Greške' })).toBeInViewport();
  await expect(page).toHaveURL('/sr/info/opsti-uslovi');
  await page.reload();
  await expect(text(page)).toContainText('1.1. Nalog može da otvori');

  await page.goto('/sr/info/opsti-uslovi#greske');
  await expect(text(page).getByRole('heading', { name: '5. Greške' })).toBeInViewport();
});

test('the strip of the phone changes the page in place, and its old address still opens', async ({
  page,
}) => {
  test.skip(isDesktop(), 'the desktop has these links in its footer');
  const strip = page.getByRole('navigation', { name: 'Info' });
  await page.goto('/sr/pocetna');
  await page.getByRole('button', { name: 'Meni' }).click();
  await changePage(page, '/sr/info/pomoc', () => page.getByRole('link', { name: 'Pomoć' }).click());

  await strip.getByRole('button', { name: 'Kontakt' }).click();
  await expect(page).toHaveURL('/sr/info/kontakt');
  await expect(strip.getByRole('button', { name: 'Kontakt' })).toHaveAttribute('aria-current');
  await expect(text(page)).toContainText('Besplatan poziv');

  await page.getByRole('button', { name: 'Meni' }).click();
  await page.getByRole('link', { name: 'Pomoć' }).click();
  await expect(page).toHaveURL('/sr/info/pomoc');
  await expect(text(page)).toContainText('Kako da otvorim nalog?');

  await strip.getByRole('button', { name: 'Video uputstva' }).click();
  const lesson = text(page).frameLocator('iframe').first();
  await expect(lesson.getByRole('button', { name: 'Full screen' })).toBeVisible();

  await strip.getByRole('button', { name: 'Promo blog' }).click();
  await expect(page).toHaveURL('/sr/info/promoblog');
  await expect(text(page)).toContainText('Šta kvota zapravo govori');
  await page.goBack();
  await expect(page).toHaveURL('/sr/info/kontakt');
  await page.goBack();
  await expect(page).toHaveURL('/sr/pocetna');
});

test('nothing of a hostile page runs, loads or covers the client', async ({ page, sandbox }) => {
  const stranger = sandbox.outsideAddress.replace('localhost', '127.0.0.1');
  await setPage(
    sandbox,
    'help',
    `<p>Pomoć</p>
    <script>document.title = 'Taken over'</script>
    <style>tq-nav-top { display: none }</style>
    <img src="data:," onerror="document.title = 'Taken over'">
    <img src="${stranger}/spy.svg" srcset="${stranger}/spy2.svg 2x">
    <div style="position: fixed; inset: 0; background: url(${stranger}/spy3.svg)">Nagrada</div>
    <iframe src="${stranger}/login"></iframe>
    <form action="${stranger}/steal"><input name="password"></form>
    <a href="javascript:document.title = 'Taken over'">Klik</a>
    <button onclick="location.href = 'javascript:document.title = 1'">Dugme</button>
    <svg><image href="${stranger}/spy4.svg" /><script>document.title = 'Taken over'</script></svg>
    <video src="${stranger}/spy.mp4" autoplay></video>`,
  );
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  await page.goto('/sr/info/pomoc');
  await expect(text(page)).toContainText('Nagrada');
  await text(page).getByText('Klik').click();
  await text(page).getByText('Dugme').click();

  expect(asked.filter((address) => address.startsWith(stranger))).toEqual([]);
  await expect(page).not.toHaveTitle(/Taken|1/);
  // The part that wanted to cover everything stays inside the text.
  await page.getByRole('button', { name: 'Meni' }).click();
  await expect(page.getByRole('link', { name: 'Kontakt' }).first()).toBeVisible();
});

test('only visitors are asked to open an account', async ({ page, sandbox }) => {
  const registration = page.getByRole('link', { name: 'Otvorite nalog' });
  await page.goto('/sr/promo/welcome');
  await expect(registration).toBeVisible();
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/promo/welcome'));
  await expect(text(page)).toContainText('Prva uplata');
  await expect(registration).toBeHidden();
});

test('a promotion has sections, links and parts that wait for their time', async ({
  page,
  sandbox,
}) => {
  const inAnHour = new Date(Date.now() + 3_600_000).toISOString();
  const before = new Date(Date.now() - 3_600_000).toISOString();
  await setPage(
    sandbox,
    'race',
    `<p id="hide" data-datetime="${before}">Počela je</p>
    <p id="hide" data-datetime="${inAnHour}">Završena je</p>
    <button name="collapser" value="prizes">Nagrade <i id="prizes-icon" class="icon-arrow-down"></i></button>
    <div id="prizes" style="display: none">Prvo mesto</div>
    <button onclick="location.href='sr/ponuda/top-offer'">Složite tiket</button>
    <a href="sr/promo/combo" target="_blank">Bonus</a>`,
  );
  await page.goto('/sr/promo/race');
  await expect(page.getByText('Počela je')).toBeVisible();
  await expect(page.getByText('Završena je')).toBeHidden();

  const prizes = page.getByRole('button', { name: 'Nagrade' });
  await prizes.click();
  await expect(page.getByText('Prvo mesto')).toBeVisible();
  await expect(page.locator('#prizes-icon')).toHaveClass('icon-arrow-up');
  await prizes.click();
  await expect(page.getByText('Prvo mesto')).toBeHidden();

  await changePage(page, '/sr/promo/combo', () =>
    page.getByRole('link', { name: 'Bonus', exact: true }).click(),
  );
  await expect(text(page)).toContainText('Što duža kombinacija');
  if (isDesktop()) {
    await page.getByRole('link', { name: 'Nazad' }).click();
    await expect(page).toHaveURL('/sr/info/promocije');
    await page.goto('/sr/promo/welcome');
    await expect(text(page).getByRole('link', { name: 'Sve promocije' })).toBeVisible();
    await expect(page.getByRole('link', { name: 'Nazad' })).toHaveCount(0);
  }
  await page.goto('/sr/promo/race');
  await page.getByRole('link', { name: 'Složite tiket' }).click();
  await expect(page).toHaveURL('/sr/ponuda/top-offer');
});

test('a text of the blog leads back to all texts', async ({ page }) => {
  await page.goto('/sr/info/blog');
  const link = text(page).getByRole('link', { name: 'Pročitajte za četiri minuta' });
  await link.press('Enter');
  await expect(page).toHaveURL('/sr/blog/saveti/reading-odds');
  await expect(title(page).first(), 'a keyboard begins at the new page').toBeFocused();
  await page.goBack();
  await expect(link, 'and goes on where it was').toBeFocused();
  await pressEnter(page);
  await expect(text(page)).toContainText('Od kvote do verovatnoće');
  await page.getByRole('link', { name: 'Nazad' }).click();
  await expect(page).toHaveURL('/sr/info/blog');
});

test('Back leads to the link that was followed, not to another one with the same aim', async ({
  page,
  sandbox,
}) => {
  test.skip(!isDesktop(), 'the phone has no footer');
  await page.goto(await loggedIn(sandbox, 'plain', '/sr/promo/welcome'));
  await page.getByRole('contentinfo').scrollIntoViewIfNeeded();
  await expect(
    page.getByRole('contentinfo').getByRole('link', { name: 'Promocije' }),
  ).toBeVisible();
  const link = text(page).getByRole('link', { name: 'Sve promocije' });
  await link.press('Enter');
  await expect(page).toHaveURL('/sr/info/promocije');

  await page.goBack();

  await expect(link).toBeFocused();

  await pressEnter(page, page.getByRole('button', { name: 'Uplati', exact: true }));
  await expect(page.getByRole('heading', { level: 1, name: 'Uplata' })).toBeFocused();
  await page.goBack();
  await expect(page.getByRole('heading', { level: 1, name: 'Promocije' })).toBeFocused();
});

test('the rules of a tournament open in a dialog, with links that leave it', async ({
  page,
  sandbox,
}) => {
  await page.goto('/sr/turnir/101');
  await page.getByRole('button', { name: 'Pravila' }).click();
  const dialog = page.getByRole('dialog', { name: 'Pravila' });
  await expect(text(page)).toContainText('Prijava nije potrebna');
  await page.getByRole('button', { name: 'Zatvori' }).click();
  await expect(dialog).toHaveCount(0);

  await setPage(sandbox, 'tournament-rules', '<a href="sr/info/kontakt">Pitajte nas</a>');
  await page.getByRole('button', { name: 'Pravila' }).click();
  await page.getByRole('link', { name: 'Pitajte nas' }).click();
  await expect(page).toHaveURL('/sr/info/kontakt');
  await expect(dialog).toHaveCount(0);
});

test('the choice about cookies is kept', async ({ page }) => {
  const statistics = page.getByRole('checkbox', { name: /Statistika/ });
  await page.goto('/sr/ban/politika-kolacica');
  await expect(page.getByRole('img', { name: 'Početna' })).toHaveCount(isDesktop() ? 0 : 1);
  await statistics.check();
  await page.reload();
  await expect(statistics).toBeChecked();
});

test('without access every way leads to the reason, until the operator lets the visitor in', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('config/restrict-access', { restricted: true });
  await page.goto('/sr/rezultati');
  await expect(text(page)).toContainText('nemamo dozvolu');
  await expect(page).toHaveURL('/sr/info/zabranjen-pristup');
  await expectNothingBefore(page);

  await page.getByRole('link', { name: 'Početna' }).first().click();
  await expect(page).toHaveURL('/sr/info/zabranjen-pristup');
  await openInside(page, '/sr/uzivo');
  await expect(page).toHaveURL('/sr/info/zabranjen-pristup');
  await expect(text(page)).toContainText('nemamo dozvolu');

  await sandbox.control('config/restrict-access', { restricted: false });
  await page.reload();
  await expect(page, 'the page that he wanted last').toHaveURL('/sr/uzivo');
});

test.describe('when the content site', () => {
  test.use({ expectedErrors: [/Failed to load resource|Content page not loaded/] });

  test('refuses a page, the player can try again', async ({ page, sandbox }) => {
    await sandbox.control('content/fail-next', { slug: 'contact', status: 403 });
    await page.goto('/sr/info/kontakt');
    await expect(page.getByText('Tekst nije učitan.')).toBeVisible();
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await expect(text(page)).toContainText('Besplatan poziv');
  });

  test('has no page of this name, it says so', async ({ page, sandbox }) => {
    await sandbox.control('content/remove-page', { language: 'sr', slug: 'contact' });
    await page.goto('/sr/info/kontakt');
    await expect(page.getByText('Ova stranica trenutno nije dostupna.')).toBeVisible();
    await expect(title(page)).toHaveText('Kontakt');
  });

  test('is slow, only the page chosen last is shown', async ({ page, sandbox }) => {
    await sandbox.control('content/delay-next', { slug: 'help', milliseconds: 1500 });
    await page.goto('/sr/info/pomoc');
    await page.getByRole(isDesktop() ? 'link' : 'button', { name: 'Kontakt' }).click();
    await expect(text(page)).toContainText('Besplatan poziv');
    await page.waitForResponse(/slug=help/, { timeout: 3000 }).catch(() => undefined);
    await expect(text(page)).toContainText('Besplatan poziv');
  });
});

test('pages to read are accessible', async ({ page }) => {
  for (const path of ['/sr/info/nacin-uplate', '/sr/promo/autumn-race']) {
    await page.goto(path);
    await expect(text(page)).toBeVisible();
    await expectAccessible(page);
  }
});

test('Back leads to the place on a page to read where the player had left it', async ({ page }) => {
  test.skip(!isDesktop(), 'On the phone, the page itself stays open');
  await page.goto('/sr/info/opsti-uslovi');
  const content = page.locator('#content');
  const help = page.getByRole('contentinfo').getByRole('link', { name: 'Pomoć' });
  await help.scrollIntoViewIfNeeded();
  await expect.poll(() => content.evaluate((area) => area.scrollTop)).toBeGreaterThan(300);
  const top = await content.evaluate((area) => area.scrollTop);

  // The casino has another layout, so the way back from there makes the one of this page anew.
  const casino = page.getByRole('banner').getByRole('link', { name: 'Kazino', exact: true });
  for (const link of [help, casino]) {
    await link.click();
    await expect(page).not.toHaveURL('/sr/info/opsti-uslovi');
    await page.goBack();
    await expect.poll(() => content.evaluate((area) => area.scrollTop)).toBe(top);
  }
});
