/*
 * Drives the results page as a player does: choosing a day and a sport, searching, trying again
 * after a failure and going back. The helpers hide that desktop and phone have different controls,
 * and they wait until the control has settled before a test goes on. One calculated day carries
 * its address, its form for the operator's controls and its form on the page, so that the three
 * belong to the same date.
 */
import type { Locator, Page } from '@playwright/test';
import { brandName } from '../../brand.ts';
import { expectAccessible } from '../accessibility.ts';
import { expect, isDesktop, test } from '../client.ts';

const rows = (page: Page) => page.locator('tq-result-row');

function dayBefore(days: number) {
  const date = new Date();
  // A day number of zero or less rolls back into the month before, so this also works on the first
  // of a month.
  date.setDate(date.getDate() - days);
  const [day, month, year] = date.toLocaleDateString('en-GB').split('/');
  return {
    date,
    address: `/sr/rezultati?day=${year}-${month}-${day}`,
    /** In the form of the operator's controls. */
    written: `${date.toLocaleDateString('de', { dateStyle: 'medium' })}.`,
    shown: date.toLocaleDateString('sr-Latn', { dateStyle: 'medium' }),
  };
}

async function choose(page: Page, { date }: { date: Date }): Promise<void> {
  await page.locator('#open-modal').click();
  const month = date.toLocaleDateString('sr-Latn', { month: 'long' });
  if (isDesktop()) {
    const isEarlierMonth = date.getMonth() !== new Date().getMonth();
    // One click goes back one month, so the date has to lie in this month or the one before.
    // December and January differ too, so the turn of the year works.
    if (isEarlierMonth) await page.locator('.calendar-next-prev ion-button').first().click();
    // While the calendar moves to another month, its days cannot be chosen.
    await expect(page.locator('.calendar-month-year')).toContainText(month);
    await page
      .locator(`.calendar-day[data-day="${date.getDate()}"][data-month="${date.getMonth() + 1}"]`)
      .click();
  } else {
    for (const name of ['dan', 'mesec', 'godina']) {
      await expect(page.getByRole('slider', { name })).toBeVisible();
    }
    // Each wheel offers only what fits the one before.
    for (const [wheel, text] of [
      ['year', date.getFullYear()],
      ['month', month],
      ['day', date.getDate()],
    ]) {
      const option = page.locator(`.${wheel}-column ion-picker-column-option`);
      // The anchors keep day 1 from matching 11 or 21, and the optional dot allows for a label
      // such as "1." as well.
      await option.filter({ hasText: new RegExp(`^${text}\\.?$`) }).click();
    }
    await page.getByRole('button', { name: 'Potvrdi' }).click();
  }
  await expect(page.locator('ion-datetime')).toHaveCount(0);
}

async function chooseSport(page: Page, name: string): Promise<void> {
  if (isDesktop()) {
    const sport = page.locator('tq-results-list-tree .tree-row').filter({
      has: page.getByText(name, { exact: true }),
    });
    await sport.click();
    await expect(sport).toHaveClass(/selected/);
  } else {
    const chosen = page.locator('#results-filter-sport-list');
    await chosen.click();
    const sports = page.locator('tq-sport-categories-modal');
    await sports.getByRole('button', { name, exact: true }).click();
    await expect(chosen).toHaveText(name);
  }
}

test('a player looks up yesterday, one sport after another, and searches a team', async ({
  page,
}) => {
  const yesterday = dayBefore(1);
  await page.goto('/sr/rezultati');
  await expect(rows(page).first()).toBeVisible();
  await expectAccessible(page);

  await choose(page, yesterday);
  await expect(page.locator('#open-modal')).toHaveText(yesterday.shown);
  // Waiting until the label of running matches is gone keeps the next line from reading a row of
  // today's list.
  await expect(page.getByText('U toku')).toHaveCount(0);
  const football = await rows(page).first().innerText();
  await chooseSport(page, 'Tenis');
  await expect(rows(page).first()).not.toHaveText(football);
  await chooseSport(page, 'Fudbal');

  if (isDesktop()) {
    await page.getByRole('button', { name: 'Poređaj po ligama' }).click();
    const league = page.locator('.es-matches-list-id').first();
    await league.click();
    await expect(league).toHaveAttribute('aria-expanded', 'false');
    await league.click();
  }
  const team = await rows(page).nth(2).locator('.teams > span').first().innerText();
  await page.getByRole('button', { name: 'Pretraži' }).click();
  await page.getByPlaceholder('Pretraži mečeve').fill(team);
  await expect(rows(page).filter({ hasNotText: team })).toHaveCount(0);
  // The check above also holds for an empty list, so this one makes sure that the team is found.
  await expect(rows(page).filter({ hasText: team })).not.toHaveCount(0);

  await page.getByPlaceholder('Pretraži mečeve').fill('qwxz');
  await expect(page.getByText('Nema rezultata')).toBeVisible();
  await expectAccessible(page);
});

test.describe('when the operator fails', () => {
  test.use({ expectedErrors: [[/500/, /Not loaded/], { scope: 'test' }] });

  test('the page says which day is missing, does not show another one, and tries again', async ({
    page,
    sandbox,
  }) => {
    const before = dayBefore(1);
    await page.goto('/sr/rezultati');
    await expect(rows(page).first()).toBeVisible();
    // The failure is set after the first list has loaded, so there are old rows that could wrongly
    // stay under the new day.
    await sandbox.control('result/fail-day', { date: before.written });
    await choose(page, before);

    await expect(page.getByText(`Rezultati za ${before.written} nisu učitani.`)).toBeVisible();
    await expect(page.locator('#open-modal')).toHaveText(before.shown);
    await expect(page).toHaveURL(before.address);
    await expect(rows(page)).toHaveCount(0);
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await expect(rows(page).first()).toBeVisible();
    await expect(page.locator('tq-not-loaded')).toHaveCount(0);
  });
});

test('the address tells day and sport, and the way back leads out of the results at once', async ({
  page,
  context,
}) => {
  const before = dayBefore(1);
  const tennis = `${before.address}&sport=T`;
  const area = page.locator('tq-results-page ion-content .inner-scroll');
  const scroll = () => area.evaluate(({ scrollTop }) => scrollTop);
  // Takes the first row whose teams lie more than 300 pixels below the top of the window, so the
  // place in the list is also known by its content and not just by its offset.
  const firstInView = () =>
    rows(page)
      .locator('.teams')
      .evaluateAll(
        (all) => all.find((teams) => teams.getBoundingClientRect().top > 300)?.textContent,
      );
  await page.goto('/sr/ponuda/top-offer');
  await page.goto(before.address);
  await expect(rows(page).first()).toBeVisible();
  for (const times of [1, 2, 3]) {
    // Counted from 0, rows 50, 100 and 150 must appear in turn on the desktop, and rows 11, 22 and
    // 33 on the phone.
    const grown = rows(page).nth((isDesktop() ? 50 : 11) * times);
    // The list grows when it is scrolled, also a second time when the first came too early.
    await expect(async () => {
      // A step up first makes the jump to the end a real movement, even when the list already
      // stands at its end.
      await area.evaluate((element) => element.scrollBy(0, -1));
      await area.evaluate((element) => element.scrollTo(0, element.scrollHeight));
      await expect(grown).toBeAttached({ timeout: 1000 });
    }).toPass();
  }
  // The last rows may still be on their way.
  await area.evaluate((element) => element.scrollBy(0, -300));
  const [left, match] = [await scroll(), await firstInView()];

  // On the phone, it may lie below the edge of the header.
  await page.locator('a[href="/sr/ponuda"]').first().dispatchEvent('click');
  await expect(page).toHaveURL('/sr/ponuda');
  await page.goBack();
  await expect(page).toHaveURL(before.address);
  // Polled, because the list can reach its old offset only once enough rows are there again.
  await expect.poll(scroll, 'where he left the list').toBe(left);
  expect(await firstInView()).toBe(match);

  await chooseSport(page, 'Tenis');
  await expect(page).toHaveURL(tennis);
  await expect(page).toHaveTitle(`Tenis | ${before.shown} | Rezultati | ${brandName}`);
  await expect.poll(scroll, 'a new list').toBe(0);

  // A page opened from the address alone must show the same as the one that got there by clicks,
  // so the address has to hold the whole choice.
  const copy = await context.newPage();
  await copy.goto(tennis);
  await expect(copy.locator('#open-modal')).toHaveText(before.shown);
  await expect(copy).toHaveTitle(await page.title());
  const texts = (shown: Page) => rows(shown).first().innerText();
  await expect(rows(copy).first()).toBeVisible();
  expect(await texts(copy)).toBe(await texts(page));

  // Choosing the sport changed the address but must not have added a step to the history: a single
  // step back leads past the results to the page opened before them.
  if (isDesktop()) await page.goBack();
  else await page.locator('#results-nav-back').click();
  await expect(page).toHaveURL('/sr/ponuda/top-offer');
});

test('grey rows stand until the results come, and nothing beside them moves then', async ({
  page,
}) => {
  // Requests for results wait for this promise, so the grey rows stand as long as the measuring
  // takes.
  const answer = Promise.withResolvers<void>();
  await page.route('**/ovix/results/**', async (route) => {
    await answer.promise;
    await route.continue();
  });
  await page.goto('/sr/rezultati');
  const grey = page.locator('.waiting-row');
  await expect(grey.locator('.skeleton').first()).toBeVisible();
  const places = async (list: Locator) => {
    const parts = [page.locator('#open-modal'), page.getByText('Mečevi uživo'), list.first()];
    const boxes = await Promise.all(parts.map((part) => part.boundingBox()));
    // Rounding keeps fractions of a pixel from counting as movement. A part that is not visible
    // gives null instead of a place.
    return boxes.map((box) => box && [box.x, box.y].map(Math.round));
  };
  const before = await places(grey);
  answer.resolve();
  await expect(grey).toHaveCount(0);
  expect(await places(page.locator('.result-row'))).toEqual(before);
});

test('a day without results says so', async ({ page, sandbox }) => {
  const day = dayBefore(0);
  // Zero days back is today, the day the page opens with, so it has to be emptied before the page
  // loads.
  await sandbox.control('result/empty-day', { date: day.written });
  await page.goto('/sr/rezultati');
  await expect(page.getByText('Nema rezultata')).toBeVisible();
});
