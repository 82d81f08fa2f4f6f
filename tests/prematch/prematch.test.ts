/*
 * Drives the desktop offer: the tree of sports, groups and leagues, the list of matches beside it,
 * and the address and history that have to agree with both. The helpers at the top return
 * locators, which are looked up anew on each use and so stay good across navigation and redrawing.
 * A choice in the tree shows in the state of its button, in the league lines and in the URL, and
 * tests wait for some of these before they go back, reload or resize. Routes and listeners are set
 * up before the step that sends the request they are meant for.
 */
import type { Locator, Page } from '@playwright/test';
import type { OfferCategory } from '../../app/platform/offer/offer-records.ts';
import { expectAccessible } from '../accessibility.ts';
import {
  expect,
  failUntilTriedAgain,
  keepOddsOpen,
  overhear,
  pressEnter,
  readFirst,
  test,
  type Sandbox,
} from '../client.ts';

const tree = (page: Page) => page.locator('tq-sports-tree-desk');
/** Opens a sport or league group of the tree. */
const opener = (page: Page, name: string) => tree(page).getByRole('button', { name, exact: true });
/** The number beside a name. A click on it lists all its matches. */
const count = (page: Page, name: string) =>
  tree(page).getByRole('button', { name: `Svi mečevi: ${name}, ` });
/**
 * Ionic can keep a page that was left in the DOM, hidden. Without the filter its rows would be
 * counted together with those of the current page.
 */
const rows = (page: Page): Locator => page.locator('tq-match-top-desk').filter({ visible: true });
const leagueLines = (page: Page): Locator =>
  page.locator('tq-league-line h2').filter({ visible: true });

/**
 * Asks the sandbox directly, without the browser. The argument has to bring its own question mark,
 * because the language is added with an ampersand: "top?" becomes top?&language=sr.
 */
async function categories(sandbox: Sandbox, list: string): Promise<OfferCategory[]> {
  const answer = await fetch(`${sandbox.address}/ovix/offer/categories/${list}&language=sr`);
  return (await answer.json()) as OfferCategory[];
}

/**
 * The name must be spelled as in the top list. If no league has it, find gives undefined and the
 * destructuring in the calling test throws.
 */
async function topLeague(sandbox: Sandbox, name: string): Promise<OfferCategory> {
  return (await categories(sandbox, 'top?')).find((league) => league.name === name)!;
}

test.beforeEach(({}, { project }) => {
  test.skip(project.name !== 'desktop', 'the phone has pages of its own');
});

test('a time filter narrows tree and list, and what is open stays open', async ({
  page,
  sandbox,
}) => {
  const { id, name } = await topLeague(sandbox, 'Premier liga');
  // The added match begins in half an hour, so the open league keeps a match when the filter is
  // set to three hours.
  await sandbox.control('offer/add-match', { league: Number(id), seconds: 1800 });
  await page.goto('/sr/ponuda');
  await opener(page, 'Fudbal').click();
  await opener(page, 'Engleska').click();
  await opener(page, name).click();
  await expect(leagueLines(page).first()).toContainText(name);

  // The time of the flow decides which matches begin within three hours. So the tree is compared with the
  // answers that the page gets.
  const sports = await overhear<OfferCategory>(page, /categories\/sports\?.*hours=3/);
  const leagues = await overhear<OfferCategory>(page, /categories\/leagues\?.*hours=3/);
  // The wait for the matches starts together with the click, so a quick answer cannot slip by. The
  // two lists overheard above belong to the same click and are awaited in the loop below.
  await Promise.all([
    page.waitForResponse(/matches\/picked\?.*hours=3/),
    page.getByRole('button', { name: '3h', exact: true }).click(),
  ]);

  // Both sides are compared as sorted texts without white space, so gaps and line breaks in the
  // markup do not count. A sport "Mini fudbal" with 12 matches becomes Minifudbal12 on either
  // side.
  for (const { kind, told } of [
    { kind: 'sport', told: await sports.list },
    { kind: 'league', told: await leagues.list },
  ]) {
    // The tree sorts the names differently.
    const lines = told.map(({ name, count }) => `${name} ${count}`.replace(/\s/g, '')).sort();
    const shown = async () => {
      const texts = await tree(page).locator(`.tree-row--${kind}`).allTextContents();
      return texts.map((text) => text.replace(/\s/g, '')).sort();
    };
    // The answer reaches the test before the tree is redrawn, so the rows are read again and again
    // until they agree with it.
    await expect.poll(shown).toEqual(lines);
  }
  await expect(opener(page, name)).toHaveAttribute('aria-pressed', 'true');
});

test('tree, filters and list are accessible', async ({ page }) => {
  await page.goto('/sr/ponuda');
  await count(page, 'Formula 1').press('Enter');
  // The check has to wait for the rows, or it might run on a list that is still empty and leave
  // them out.
  await expect(rows(page).first()).toBeVisible();
  await expectAccessible(page);
});

test('the last of two sports is shown under its leagues, and a tapped odd lights up', async ({
  page,
}) => {
  await keepOddsOpen(page);
  // The answer for the first sport never arrives.
  await page.route(/matches\/by-time.*sport=T(&|$)/, () => undefined);
  await page.goto('/sr/ponuda');
  // The request for Tenis is the one left hanging. Košarka has to take over heading, list and
  // address without waiting for it.
  await count(page, 'Tenis').click();
  await count(page, 'Košarka').click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Košarka');
  await expect(leagueLines(page).first()).toContainText('Evroliga');
  await expect(page).toHaveURL('/sr/ponuda/kosarka/b');

  // The selector asks only that aria-pressed exists, not for its value. The locator is evaluated
  // again after the click, so with a value of false the tapped odd would drop out and the check
  // would look at the next one.
  const odd = rows(page).locator('.odd-btn:not(.locked)[aria-pressed]').first();
  await odd.click();
  await expect(odd).toHaveAttribute('aria-pressed', 'true');
});

test('the offer begins with highlights, which lead to all of their kind', async ({ page }) => {
  await page.goto('/sr/ponuda');
  const lists = page.locator('tq-highlights-matches-overview-desk').filter({ visible: true });
  const upcoming = lists.nth(1);
  await upcoming.getByRole('button', { name: 'Košarka', exact: true }).click();
  await expect(upcoming.getByRole('heading', { level: 3 })).toHaveText('Košarka');
  // This counts the visible rows of the whole page, not only those of the list where the sport was
  // changed.
  await expect(rows(page)).toHaveCount(15);
  await expectAccessible(page);

  const captions = upcoming.locator('tq-group-captions');
  // The captions are read before the choice, since only the comparison with the former text shows
  // that the combobox changed them. The check below uses innerText as well, because textContent
  // can differ in white space and hidden parts.
  const former = await captions.innerText();
  await upcoming.getByRole('combobox').last().selectOption({ index: 1 });
  await expect(captions).not.toHaveText(former, { useInnerText: true });
  await upcoming.getByRole('link', { name: /^Uskoro počinju/ }).click();
  // The sport chosen in the highlights travels in the address, here as B for Košarka, and the next
  // page opens with it.
  await expect(page).toHaveURL('/sr/ponuda/next-offer?next=B');
  const sport = page.locator('tq-last-minute-page').getByRole('heading', { level: 3 });
  await expect(sport).toHaveText('Košarka');
  await expect(rows(page)).toHaveCount(20);
  // Bringing the last row into view makes the list load more: it grows from 20 rows to 21.
  await rows(page).last().scrollIntoViewIfNeeded();
  await expect(rows(page)).toHaveCount(21);

  await page.getByRole('main').getByRole('button', { name: 'Tenis', exact: true }).click();
  // The reload shows that the choice of Tenis does not live in the memory of the page alone.
  await page.reload();
  await expect(sport).toHaveText('Tenis');
  // One step back is enough to reach the highlights, so choosing Tenis must not add an entry of
  // its own to the history.
  await page.goBack();
  await expect(upcoming.getByRole('heading', { level: 3 })).toHaveText('Košarka');
  // Going back keeps the sport chosen in the highlights, while the link in the banner starts
  // afresh with Fudbal.
  await page.getByRole('banner').getByRole('link', { name: 'Ponuda' }).click();
  await expect(upcoming.getByRole('heading', { level: 3 })).toHaveText('Fudbal');
});

test('a tablet that is turned and turned back shows the sport chosen in the highlights again', async ({
  page,
}) => {
  const top = page.locator('tq-highlights-matches-overview-desk').last();
  await page.goto('/sr/ponuda');
  await top.getByRole('button', { name: 'Košarka', exact: true }).click();
  await expect(top.getByRole('heading', { level: 3 })).toHaveText('Košarka');
  await page.setViewportSize({ width: 768, height: 1024 });
  // The bonus tip shows that the upright layout has really taken over. Without this wait the
  // window could be turned back before the page had reacted, and nothing would have been restored.
  await expect(page.locator('tq-offer-bonus-tip').first()).toBeVisible();

  // The client may ask twice and give up the first request, so this waits for an answer that has come.
  await Promise.all([
    page.waitForEvent('requestfinished', (request) => /sports\/top\?/.test(request.url())),
    page.setViewportSize({ width: 1024, height: 768 }),
  ]);
  await expect(rows(page)).toHaveCount(15);
  await expect(top.getByRole('heading', { level: 3 })).toHaveText('Košarka');
});

test('a league without a name stands under "extras", in tree and list', async ({ page }) => {
  await page.goto('/sr/ponuda');
  // The order matters, because each click opens the level that holds the next button: first the
  // sport, then the group.
  for (const name of ['Mini fudbal', 'Bez zastave']) await opener(page, name).click();
  const league = tree(page).locator('.tree-row--league');
  await league.getByRole('button', { name: 'Ostalo', exact: true }).click();
  // Without first() the locator has to fit a single element, so this also proves that no other
  // league is listed.
  await expect(leagueLines(page)).toHaveText(/^\s*Ostalo/);
});

test('top competitions without a match in the chosen time say so', async ({ page }) => {
  // The \b keeps longer numbers out: hours=1 is caught, hours=12 is not.
  await page.route(/categories\/top\?.*hours=1\b/, (route) => route.fulfill({ json: [] }));
  await page.goto('/sr/ponuda');
  await page.getByRole('button', { name: '1h', exact: true }).click();
  await expect(page.locator('tq-top-leagues-tree-desk')).toContainText('Nema mečeva');

  // The highlights beside them are of all times.
  const note = page.getByText('Izabrani period ne važi za ove mečeve.').filter({ visible: true });
  await expect(note).toHaveCount(1);
  await page.getByRole('link', { name: 'Top mečevi' }).click();
  await expect(page).toHaveURL('/sr/ponuda/top-offer');
  await expect(note).toHaveCount(1);
  // Clearing the filter has to remove the note. The count of 0 means something because the same
  // locator found the note just before.
  await page.getByRole('button', { name: 'Sve', exact: true }).click();
  await expect(note).toHaveCount(0);
});

test('a long list gets more rows as the player scrolls', async ({ page }) => {
  await page.goto('/sr/ponuda/hokej/h');
  // The list grows from 50 rows to 100 and then by the last 20 to 120. Each check waits for the
  // rows that the scroll of the round before asked for; the scroll after 120 is followed by no
  // check.
  for (const length of [50, 100, 120]) {
    await expect(rows(page)).toHaveCount(length);
    await rows(page).last().scrollIntoViewIfNeeded();
  }
});

test('closing the last league leads to the highlights', async ({ page, sandbox }) => {
  const { id } = await topLeague(sandbox, 'ABA liga');
  await page.goto('/sr/ponuda');
  await opener(page, 'Košarka').click();
  await opener(page, 'Evropa').click();
  for (const league of ['Evroliga', 'ABA liga']) await opener(page, league).click();
  // The path carries the league opened last, and the leagues parameter appears because two are
  // open. The question mark needs a double backslash, since the pattern is built from a string.
  await expect(page).toHaveURL(new RegExp(`/${id}\\?leagues=`));

  // The values are the leagues still selected after each click: two are open, so one is left and
  // then none. Waiting for the count keeps the next round from clicking the button of a league
  // that is just going away.
  for (const left of [1, 0]) {
    await readFirst(page);
    await page
      .getByRole('button', { name: /^Ukloni sa liste/ })
      .first()
      .click();
    await expect(tree(page).locator('.tree-row--league.selected')).toHaveCount(left);
  }
  await expect(page).toHaveURL('/sr/ponuda');
  await page.goBack();
  await expect(rows(page).first()).toBeVisible();
});

test('after a reload, in a copied link and on a turned tablet the list stays the same', async ({
  page,
  context,
}) => {
  const close = (league: string) =>
    page.getByRole('button', { name: new RegExp(`^Ukloni sa liste: .*${league}`) }).click();
  // Joins the labels of all remove buttons with commas, in page order, and polls until the whole
  // text fits. A pattern from ^ to $ with a single comma therefore proves two leagues in that
  // order and no third. The second parameter lets the copied tab be checked in the same way.
  const expectLeagues = async (names: RegExp, shownBy = page) => {
    const lines = shownBy.getByRole('button', { name: /^Ukloni sa liste/ });
    const shown = async () =>
      (await lines.evaluateAll((all) => all.map((one) => one.ariaLabel))).join();
    await expect.poll(shown).toMatch(names);
  };
  await page.goto('/sr/ponuda');
  for (const name of ['Košarka', 'Evropa', 'Evroliga', 'ABA liga'])
    await opener(page, name).click();
  // The league opened last stands first: ABA liga with id 62 gives the path and leads the
  // parameter, and Evroliga with id 60 follows.
  await expect(page).toHaveURL(/\/aba-liga\/62\?leagues=62,60$/);
  await page.reload();
  await expectLeagues(/^[^,]*ABA liga,[^,]*Evroliga$/);
  // The new tab knows none of the clicks. It has the address and what the browser context stores,
  // nothing from the memory of the first tab.
  const copy = await context.newPage();
  await copy.goto(page.url());
  await expectLeagues(/^[^,]*ABA liga,[^,]*Evroliga$/, copy);
  await copy.close();

  await page.setViewportSize({ width: 768, height: 1024 });
  const opened = page.locator('tq-leagues-list-container').getByRole('button', { expanded: true });
  // The upright layout lists the open leagues the other way round, Evroliga before ABA liga.
  // Turning back has to bring the order of the wide layout again.
  await expect(opened).toHaveText([/Evroliga/, /ABA liga/]);
  await page.setViewportSize({ width: 1440, height: 900 });
  await expectLeagues(/^[^,]*ABA liga,[^,]*Evroliga$/);

  await close('ABA liga');
  // With a single league left, the path alone names it and the leagues parameter is gone.
  await expect(page).toHaveURL(/\/evroliga\/60$/);
  await count(page, 'Košarka').click();
  await expect(page).toHaveURL('/sr/ponuda/kosarka/b');
  await close('Evroliga');
  // A sport with one league taken out can no longer be told by its path alone, so the parameter
  // comes back. The reload then has to rebuild the list from it.
  await expect(page).toHaveURL(/\/kosarka\/b\?leagues=/);
  await page.reload();
  await expectLeagues(/NBA/);
  // The lookahead passes when Evroliga appears nowhere, which an empty list would satisfy too. So
  // the check for NBA comes first and proves that the list has been drawn.
  await expectLeagues(/^(?!.*Evroliga)/);

  // Adding the league that was taken out makes the sport whole again, and the address returns to
  // the plain form without a parameter.
  await opener(page, 'Evropa').click();
  await opener(page, 'Evroliga').click();
  await expect(page).toHaveURL('/sr/ponuda/kosarka/b');
});

test('a league chosen beside a match opens alone, and the way back leads to match and list', async ({
  page,
}) => {
  await page.goto('/sr/ponuda');
  for (const name of ['Košarka', 'Evropa', 'Evroliga', 'ABA liga'])
    await opener(page, name).click();
  await expect(page).toHaveURL(/leagues=/);
  const address = page.url();
  await pressEnter(page, rows(page).first().getByRole('link').first());
  await expect(page).toHaveURL(/special/);
  // Two leagues were open before the match was. Evroliga must not join them here: the address has
  // to end in its id 60, without a leagues parameter.
  await opener(page, 'Evroliga').click();
  await expect(page).toHaveURL(/\/evroliga\/60$/);
  await page.goBack();
  await expect(page).toHaveURL(/special/);
  // The match and the league chosen beside it are one history entry each, so the second step back
  // reaches the list with both leagues.
  await page.goBack();
  await expect(page).toHaveURL(address);
  await expect(page.getByRole('button', { name: /^Ukloni sa liste/ })).toHaveCount(2);
});

test('a sport chosen during a search replaces the results', async ({ page }) => {
  await page.goto('/sr/ponuda/hokej/h');
  await expect(rows(page).first()).toBeVisible();
  await page.getByRole('button', { name: 'Pretraži' }).click();
  await page.getByRole('searchbox').fill('partizan');
  const results = page.locator('tq-prematch-search-results');
  await expect(results).toContainText('Partizan');

  await count(page, 'Košarka').click();
  await expect(leagueLines(page).first()).toContainText('Evroliga');
  await expect(page).toHaveURL('/sr/ponuda/kosarka/b');
  await page.getByRole('button', { name: 'Pretraži' }).click();
  await page.getByRole('searchbox').fill('partizan');
  await expect(results).toContainText('Partizan');

  // Košarka is the current entry and the search has added none, so a single step back lands on
  // Hokej and shows its rows.
  await page.goBack();
  await expect(page).toHaveURL('/sr/ponuda/hokej/h');
  await expect(rows(page).first()).toBeVisible();
});

test('the breadcrumbs of a match lead to its league and group, and going back to the match', async ({
  page,
  sandbox,
}) => {
  const crumb = (name: string) =>
    page.locator('tq-breadcrumb-bar').getByRole('link', { name, exact: true });
  // The unusual home name lets the test find this match by its link among the others of the sport.
  await sandbox.control('offer/add-match', { league: 1, seconds: 3600, home: 'Sloga Žitorađa' });
  await page.goto('/sr/ponuda/fudbal/s');
  // By keyboard, because the breadcrumbs move away from the mouse while the markets above them are still being drawn.
  await page.getByRole('link', { name: 'Sloga Žitorađa' }).first().press('Enter');
  await expect(page).toHaveURL(/special/);
  const match = page.url();
  const group = 'Engleska';

  // The crumb of the league carries the group in its name too, so the exact match tells it from
  // the crumb of the group alone.
  await pressEnter(page, crumb('Engleska, Premier liga'));
  await expect(tree(page).locator('.tree-row--sport .selekcija')).toHaveCount(0);
  await expect(page.getByRole('button', { name: /^Ukloni sa liste/ })).toHaveCount(1);
  await pressEnter(page, crumb(group));
  await expect(count(page, group)).toHaveAttribute('aria-pressed', 'true');
  await expect(page).toHaveURL(/\/engleska\/1001$/);

  await page.goBack();
  await expect(crumb(group)).toBeVisible();
  // Two crumbs were followed, so two steps lead back: first to the league, where the crumb of the
  // group is visible again, then to the match at the address kept above.
  await page.goBack();
  await expect(page).toHaveURL(match);
});

test('going back to the highlights ends the choice of a sport, going forward restores it', async ({
  page,
}) => {
  await page.goto('/sr/ponuda');
  await count(page, 'Košarka').click();
  await expect(leagueLines(page).first()).toContainText('Evroliga');
  // The address is awaited before going back, so that the choice is surely in the history.
  // Otherwise Back could leave the offer altogether.
  await expect(page).toHaveURL('/sr/ponuda/kosarka/b');
  await page.goBack();
  await expect(count(page, 'Košarka')).toHaveAttribute('aria-pressed', 'false');
  await page.goForward();
  await expect(count(page, 'Košarka')).toHaveAttribute('aria-pressed', 'true');
  await expect(leagueLines(page).first()).toContainText('Evroliga');
});

test('a promo group is shown as a whole, also after a reload', async ({ page }) => {
  const promo = page.locator('tq-promo-groups-container').first();
  await page.goto('/sr/ponuda');
  await promo.getByRole('button', { name: 'Derbi kola' }).click();
  await promo.getByRole('button', { name: 'Svi mečevi: Evropske noći' }).click();
  // One click on the count selects both leagues of the promo group. The address then ends in the
  // id of the group, 90002, and after the reload the leagues have to be found from that.
  await expect(promo.locator('tq-league-row.selected')).toHaveText([
    /Premier liga/,
    /Liga šampiona/,
  ]);
  await expect(page).toHaveURL(/evropske-noci\/90002$/);

  await page.reload();
  await expect(leagueLines(page).first()).toContainText('Premier liga');
});

test('after a link to a top league the player can choose in the tree', async ({ page }) => {
  await page.goto('/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1?type=top');
  await expect(leagueLines(page).first()).toContainText('Premier liga');
  // The page was entered by its address, so nothing in the tree has been clicked yet. This first
  // click has to replace the linked league.
  await count(page, 'Košarka').click();
  await expect(leagueLines(page).first()).toContainText('Evroliga');
});

test('an address without matches says so', async ({ page }) => {
  // Sport and group are the ones used by other tests here; the league is the part that leads
  // nowhere.
  await page.goto('/sr/ponuda/fudbal/s/engleska/1001/nepoznata/999999');
  await expect(page.locator('tq-offer-landing-desk')).toContainText('trenutno nema mečeva');
});

test.describe('after a failure', () => {
  // Set inside the describe block, the patterns apply to its tests and to no others in the file.
  test.use({ expectedErrors: [/status of 500|^Not loaded/] });

  test('each level of the tree appears after "try again"', async ({ page }) => {
    const tryAgain = tree(page).getByRole('button', { name: 'Pokušajte ponovo' });
    let failing = 'sports';
    // The handler reads the variable at each request, so a new value moves the failure to another
    // level without a new route.
    await page.route('**/offer/categories/*', (route) =>
      route.request().url().includes(`/${failing}?`)
        ? route.fulfill({ status: 500 })
        : route.continue(),
    );
    await page.goto('/sr/ponuda');
    for (const [next, name] of [
      ['groups', 'Fudbal'],
      ['leagues', 'Engleska'],
      ['', 'Championship'],
    ]) {
      await expect(tryAgain).toBeVisible();
      // The failure has to move on before the button is clicked, or the repeated request would
      // fail again. In the first round "sports" gives way to "groups": the retry loads the sports,
      // and the click on Fudbal then meets the next failure.
      failing = next;
      await tryAgain.click();
      await expect(opener(page, name)).toBeVisible();
      await readFirst(page);
      await opener(page, name).click();
    }
    await expect(leagueLines(page).first()).toContainText('Championship');
  });

  test('matches appear after "try again"', async ({ page }) => {
    await failUntilTriedAgain(page, 'matches/by-time');
    await page.goto('/sr/ponuda');
    await count(page, 'Tenis').click();
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await expect(rows(page).first()).toBeVisible();
  });
});

test('when a time filter hides all matches of the open league, the page says so', async ({
  page,
}) => {
  // Only the answer for one hour is emptied. Requests with other times go through, so the league
  // has matches again once the filter is gone.
  await page.route(/matches\/picked\?.*hours=1\b/, (route) =>
    route.fulfill({ json: { matches: [] } }),
  );
  await page.goto('/sr/ponuda');
  for (const name of ['Fudbal', 'Engleska', 'Premier liga']) await opener(page, name).click();
  await expect(leagueLines(page).first()).toContainText('Premier liga');
  await page.getByRole('button', { name: '1h', exact: true }).click();

  await page
    .locator('tq-offer-landing-desk')
    .getByRole('button', { name: 'Prikaži sve termine' })
    .click();
  // The button takes back the time filter but not the choice of the league, whose matches return
  // without another click in the tree.
  await expect(leagueLines(page).first()).toContainText('Premier liga');
});

test('the narrowest window has room for stars and notes', async ({ page }) => {
  await page.setViewportSize({ width: 1024, height: 768 });
  await page.goto('/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1');
  await expect(leagueLines(page).first()).toContainText('Premier liga');

  await expectAccessible(page);
});

test('a name that a narrow window cuts off is shown in full under the mouse', async ({
  page,
  sandbox,
}) => {
  const home = 'Radnički Sremska Mitrovica, rezervni sastav';
  await sandbox.control('offer/add-match', { league: 1, seconds: 600, home, away: 'Rad' });
  await page.setViewportSize({ width: 1024, height: 768 });
  await page.goto('/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1');
  const name = page.locator('tq-offer .match-sides', { hasText: home });

  // The page follows the mouse only after the first screen is complete.
  await expect(async () => {
    // The mouse first goes to the corner, so that each try enters the name anew. If it stayed on
    // the name after a hover that came too early, no further enter event would follow and the
    // title could not appear.
    await page.mouse.move(0, 0);
    await name.hover();
    expect(await name.getAttribute('title')).toBe(`${home}\nRad`);
  }).toPass();
});

test('Back from another area leads to the place in the list where the player had left it', async ({
  page,
}) => {
  // The client follows the player only after its first screen stands. These come then.
  const started = page.waitForResponse('**/page-tags.json');
  await page.goto('/sr/ponuda');
  await started;
  await count(page, 'Fudbal').click();
  await expect(page).toHaveURL('/sr/ponuda/fudbal/s');
  const byTime = page.getByRole('button', { name: 'Poređaj po vremenu' });
  await byTime.click();
  // The part that scrolls lies in the shadow root of ion-content, which Playwright's CSS selectors
  // can reach into.
  const list = page.locator('.col-center ion-content .inner-scroll').filter({ visible: true });
  const reached = () => list.evaluate(({ scrollTop }) => scrollTop);
  await rows(page).nth(20).scrollIntoViewIfNeeded();
  // An offset well above 0 is needed here, because a page that remembers nothing would also come
  // back at 0.
  await expect.poll(reached).toBeGreaterThan(300);
  const top = await reached();
  // Around the list, the page scrolls on to the footer.
  const frame = page.locator('.DESK-main-page-wrapper');
  await frame.evaluate((element) => element.scrollTo(0, 100));

  await page.getByRole('banner').getByRole('link', { name: 'Kazino', exact: true }).click();
  await expect(page).toHaveURL('/sr/lobby-classic');
  await page.goBack();
  // The list can take its old offset only when it is tall enough again, hence the polling. List
  // and frame scroll separately, so both offsets are checked, and the order by time as well.
  await expect.poll(reached).toBe(top);
  await expect.poll(() => frame.evaluate(({ scrollTop }) => scrollTop)).toBe(100);
  await expect(byTime).toHaveAttribute('aria-pressed', 'true');
});

test('without a content site, the lists to print are in a dialog', async ({ page, sandbox }) => {
  await sandbox.control('config/set-property', { key: 'contentSiteUrl', value: '' });
  await page.goto('/sr/ponuda');
  await page.getByRole('button', { name: 'Liste i dopune' }).click();
  const dialog = page.locator('tq-additional-list');
  // Locators look for nothing until they are used, so the second can be made before its list is
  // open. The :visible picks the frame that is shown at that moment.
  const [lists, additions] = ['Dnevna lista', 'Dopuna'].map((name) =>
    dialog.frameLocator('iframe:visible').getByRole('heading', { name }),
  );
  await expect(lists).toBeVisible();
  await expectAccessible(page);
  await dialog.getByRole('button', { name: 'Dopune' }).click();
  await expect(additions).toBeVisible();
});
