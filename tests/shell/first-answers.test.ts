/*
 * Checks that the answers printed in the guide for back ends are valid and sufficient. JSON,
 * websocket talk and orders are cut out of the Markdown when the module loads, so a change of the
 * guide changes what is tested. answerByGuide turns them into routes and a socket, and must be
 * called before the first navigation. The tests then compare the answers with the contract, or use
 * the client as a visitor or player would and compare what it shows and sends with the guide.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page, WebSocketRoute } from '@playwright/test';
import { Ajv2020 } from 'ajv/dist/2020.js';
import type { PrematchMatch } from '../../app/platform/offer/offer-records.ts';
import type { PlayedTicketsPage } from '../../app/platform/ticket/played-ticket.ts';
import { expect, isDesktop, openInside, test } from '../client.ts';
import { isPhone } from '../filter-bar.ts';
import { logInByForm } from '../players.ts';

const read = (name: string) => readFileSync(join(import.meta.dirname, '../../docs', name), 'utf8');
const guide = read('first-answers.md');
/**
 * Blocks are found by their fence and returned in the order of the text, which callers rely on
 * when they take the first. A block that is not valid JSON throws here.
 */
const recordsIn = (text: string) =>
  [...text.matchAll(/```json\n(.*?)```/gs)].map(([, json]) => JSON.parse(json) as object);

/** The answers of the guide by their addresses, in which "*" stands for any word. */
const answers = Object.assign({}, ...recordsIn(guide)) as Record<string, unknown>;

/** What both sides say over the websocket, in each of the guide's examples. */
const [greeting, ...news] = [...guide.matchAll(/```text\n(.*?)```/gs)].map(([, talk]) => [
  ...talk.matchAll(/^(client|you): +(.*"kind":"(\w+)".*)$/gm),
]);
/** The orders that the client sends. */
const orders = [...guide.matchAll(/```http\nPOST .*?\n\n(.*?)```/gs)].map(
  ([, order]) => JSON.parse(order) as object,
);

/**
 * The client speaks with a back end that knows only the answers of the guide. Returns a function that sends the
 * guide's message of a kind.
 */
async function answerByGuide(page: Page): Promise<(kind: 'offer' | 'balance') => void> {
  const [configuration] = recordsIn(read('settings.md'));
  const served = { '/ovix/configuration.json': configuration, ...answers };
  // Added first, this is asked last: whatever the guide does not answer gets a 404, except
  // translations and pictures, which pass through.
  await page.route(/\/ovix\/(?!translations|img)/, (route) => route.fulfill({ status: 404 }));
  // The route that is added last is asked first.
  for (const [path, json] of Object.entries(served).reverse()) {
    // A query may have slashes, as "Europe/Belgrade" does.
    const address = path.replace(/[.?]/g, '\\$&').replaceAll('*', '[^/?]*');
    // The pattern is open at its end, so /ovix/offer/match also answers
    // /ovix/offer/match?code=101. Since several patterns may fit one request, the order is
    // reversed above, and the address that stands earlier in the guide wins.
    await page.route(RegExp(`${address}[^/?]*(\\?.*)?$`), (route) => route.fulfill({ json }));
  }

  // The guide tells how the next two answers follow from others.
  const match = answers['/ovix/offer/match'] as PrematchMatch;
  // Only key 1 is replaced and the other bets stay. Its odds of 1.8 are what a test later looks
  // for as 1.80, after the message about the offer.
  const betMap = { ...match.betMap, 1: { NULL: { s: 'U', ov: 1.8 } } };
  await page.route('**/ovix/offer/changed-matches?*codes=101*', (route) =>
    route.fulfill({ json: [{ ...match, tmstmp: 2, betMap }] }),
  );
  const { tickets = [] } = answers['/ovix/ticket/played'] as PlayedTicketsPage;
  await page.route('**/ovix/ticket/played/*', (route) => {
    // The single ticket is picked from the list by the uuid at the end of the address. For an
    // unknown one the value is undefined, which JSON leaves out, so the answer is an empty object.
    const ITicket = tickets.find(({ uuid }) => route.request().url().endsWith(`/${uuid}`));
    return route.fulfill({ json: { ITicket } });
  });

  // A reload opens a new socket, so the function returned below has to send through the latest
  // one.
  let newest: WebSocketRoute | undefined;
  await page.routeWebSocket('**/ovix/socket', (socket) => {
    newest = socket;
    socket.onMessage((message) => {
      const { kind } = JSON.parse(String(message)) as { kind: string };
      // The first example is replayed by kind: a message of the client is looked up there, and the
      // lines of the other side that follow are sent until the client speaks again. A kind that is
      // not in the example gets no reply.
      const place = greeting.findIndex(([, who, , asked]) => who === 'client' && asked === kind);
      for (const [, who, text] of place < 0 ? [] : greeting.slice(place + 1)) {
        if (who === 'client') break;
        socket.send(text);
      }
    });
  });
  return (kind) => newest?.send(news.flat().find(([, , , told]) => told === kind)![2]);
}

async function logIn(page: Page): Promise<void> {
  await logInByForm(page, { username: 'demo', password: 'any' });
  // The balance comes from the guide. Waiting for it ensures that the login is complete before a
  // test goes on.
  await expect(page.locator('#header-balance')).toHaveText('100.00');
}

test('the first answers of the guide are as the contract says', () => {
  test.skip(!isDesktop(), 'opens no page');
  const contract = JSON.parse(read('openapi.json')) as { paths: Record<string, object> };
  const schemas = new Ajv2020({ strict: false, validateFormats: false });
  schemas.addSchema(contract, 'contract');
  // Builds the pointer to a schema inside the contract. A slash within a step is written ~1 and
  // the step is then percent-encoded, so /offer/{code} becomes ~1offer~1%7Bcode%7D.
  const schemaOf = (...place: string[]) => {
    const steps = ['paths', ...place, 'responses', '200', 'content', 'application/json', 'schema'];
    return steps.map((step) => encodeURIComponent(step.replaceAll('/', '~1'))).join('/');
  };
  const faults = Object.entries(answers).filter(([address, answer]) => {
    const [asked] = address.split('?');
    const fits = (path: string) => RegExp(`^${path.replace(/{\w+}/, '[^/]+')}$`).test(asked);
    // An address that the contract lists literally is preferred; otherwise a template is sought,
    // in which {code} stands for one part of the path, the guide's * included.
    const path = asked in contract.paths ? asked : Object.keys(contract.paths).find(fits)!;
    // The guide's answers are keyed by address without a method, so it is enough that the schema
    // of one method accepts the answer.
    return !Object.keys(contract.paths[path]).some((method) =>
      schemas.validate(`contract#/${schemaOf(path, method)}`, answer),
    );
  });
  expect(faults).toEqual([]);
});

test('the first answers of the guide are enough for a match with its odds', async ({ page }) => {
  const tell = await answerByGuide(page);
  const [start, ...pages] = [...guide.matchAll(/`(\/en\/.*?)`/g)].map(([, path]) => path);
  await page.goto(start);
  await expect(page.getByRole('link', { name: 'Betting', exact: true }).first()).toBeVisible();

  // Without this count, a guide whose addresses are no longer found would leave the loop with
  // nothing to check.
  expect(pages).toHaveLength(3);
  for (const path of pages) {
    // Without a greeting over the websocket, the client does not ask what it has missed, and locks the odds later.
    const caughtUp = page.waitForResponse('**/ovix/offer/changes');
    await page.goto(path);
    await caughtUp;
    await expect(page.getByRole('button', { name: '1.85' }).first()).toBeVisible();
  }
  await expect(page.getByRole('heading', { name: 'Total goals' })).toBeVisible();

  // The message only announces a change. The client must then fetch the changed match, where 1.80
  // has taken the place of 1.85.
  tell('offer');
  await expect(page.getByRole('button', { name: '1.80' }).first()).toBeVisible();
});

test('with them a player logs in, buys a single and a system, and finds his ticket', async ({
  page,
}) => {
  test.skip(isPhone(page), 'the requests are the same');
  const tell = await answerByGuide(page);
  const button = (name: string) => page.getByRole('button', { name, exact: true }).first();
  const odd = (value: string) => page.getByRole('button', { name: value }).first();
  const balance = page.locator('#header-balance');
  const stake = page.locator('tq-ticket-column input').first();
  // Returns the body of the order that was sent, for comparison with the one in the guide. The
  // confirmation is closed first, so that the next bet can begin.
  const placeBet = async () => {
    const request = page.waitForRequest('**/ovix/ticket/orders/*');
    await button('Place bet').click();
    await expect(page.getByText('Your ticket is placed.')).toBeVisible();
    await button('OK').click();
    return (await request).postDataJSON() as object;
  };

  await page.goto('/en/offer/football/s/england/101/premier-league/11');
  await logIn(page);
  // The login has to survive a reload, with the balance shown again without the form.
  await page.reload();
  await expect(balance).toHaveText('100.00');

  await odd('1.85').click();
  await expect(button('Place bet')).toBeVisible();
  await expect(button('Save as an express ticket')).toBeHidden();
  await stake.fill('5');
  expect(await placeBet()).toEqual(orders[0]);
  // The routes keep no account, so the new balance has to be told: 100 less the stake of 5 is 95.
  tell('balance');
  await expect(balance).toHaveText('95.00');

  for (const value of ['1.85', '2.10', '1.50']) await odd(value).click();
  await button('System').click();
  await button('F').click();
  await stake.fill('6');
  const sum = page.locator('tq-ticket-sum');
  // The figures fit 1.85 combined with each of the other two: 1.85 × 1.50 = 2.775 and 1.85 × 2.10
  // = 3.885. The stake of 6 gives 3 to each, so the lower one alone pays 8.325, shown as 8.33, and
  // both together pay 3 × 6.66 = 19.98.
  for (const figure of ['2.78', '3.89', '8.33', '19.98']) await expect(sum).toContainText(figure);
  expect(await placeBet()).toEqual(orders[1]);
  // The answer that follows each bet is older than the message.
  await expect(balance).toHaveText('95.00');

  await button('My tickets').click();
  await page.locator('tq-user-played-tickets').getByRole('listitem').first().click();
  const ticket = page.locator('tq-played-ticket');
  for (const text of ['Arsenal', 'Burnley', '1/2', '8.33', '19.98']) {
    await expect(ticket).toContainText(text);
  }
});

test('with them he pays in, and finds his bet among the transactions', async ({ page }) => {
  test.skip(isPhone(page), 'the requests are the same');
  await answerByGuide(page);
  await page.goto('/en/offer');
  await logIn(page);

  await page.locator('#header-payin-btn').click();
  const voucher = page.locator('tq-payin-activate-voucher');
  await voucher.locator('#voucher-code').fill('7000');
  await voucher.locator('#voucher-pin').fill('1234');
  await voucher.getByRole('button').click();
  await expect(page.getByText('50.00 are on your account.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();

  await openInside(page, '/en/bank-history/transactions');
  // No bet is placed in this test; the row with 6.00 comes from the guide's own transactions.
  await page.getByRole('row').filter({ hasText: '6.00' }).getByRole('button').click();
  await expect(page.locator('tq-played-ticket')).toContainText('Burnley');
});

test('the example of a running match shows its odds, and new ones after a goal', async ({
  page,
}) => {
  await answerByGuide(page);
  const text = read('back-end.md');
  const [state] = recordsIn(text);
  const [, talk] = /```text\n(client: .*?"live-odds".*?)```/s.exec(text)!;
  // The three messages are taken by position: the odds, their closing and their reopening. Another
  // line of that side in the example would shift them.
  const [withOdds, closed, opened] = [...talk.matchAll(/^you: +(.*)$/gm)].map(([, told]) => told);
  const pages = answers['/ovix/offer/pages'] as { pmTop: object };
  const answer = (path: string, json: object) =>
    page.route(`**/ovix/${path}*`, (route) => route.fulfill({ json }));
  // These routes are added after those of answerByGuide and therefore take precedence, as does the
  // socket below.
  await answer('live/state.json', state);
  await answer('offer/pages', { ...pages, liveTop: pages.pmTop });
  let newest: WebSocketRoute | undefined;
  await page.routeWebSocket('**/ovix/socket', (socket) => {
    newest = socket;
    socket.onMessage((message) => {
      if (String(message).includes('"hello"')) {
        socket.send('{"kind":"welcome","number":1}');
        socket.send('{"kind":"live","version":5,"greeting":true,"number":2}');
      } else if (String(message).includes('"live-odds"')) socket.send(withOdds);
      else if (String(message).includes('"ping"')) socket.send('{"kind":"pong"}');
    });
  });

  await page.goto('/en/live-offer');
  const odd = (value: string) => page.getByRole('button', { name: value }).first();
  await expect(odd('1.85')).toBeEnabled();
  newest?.send(closed);
  await expect(odd('1.85')).toBeHidden();
  newest?.send(opened);
  await expect(odd('1.30')).toBeEnabled();
  await expect(page.getByText('Lyon').first()).toBeVisible();
});

test('with them nothing in menu, footer and account is a dead end', async ({ page }) => {
  // An address without an answer would also be an error on the page.
  await answerByGuide(page);
  /** Loads the page anew: after a tap the former one still stands for a moment, and it has its content. */
  const expectContent = async (path = page.url()) => {
    // Waiting for the network to rest matters here, because placeholders may not have appeared yet
    // right after loading, and their absence would prove nothing.
    await page.goto(path, { waitUntil: 'networkidle' });
    const waiting = page.locator('.skeleton, .spin, tq-not-loaded, [role=progressbar]');
    await expect(waiting.filter({ visible: true })).toHaveCount(0);
    await expect(page.getByText('This page is not available')).toBeHidden();
  };
  await page.goto('/en/offer');
  await expect(page.getByRole('button', { name: '1.85' }).first()).toBeVisible();
  await page.locator('#side-menu-button').click();
  await expect(page.locator('#side-menu--results')).toBeVisible();
  const links = page.locator('a[href^="/en/"]').filter({ visible: true });
  // The addresses are copied as text while the menu is open, since the links themselves are gone
  // after the first navigation. The set below visits an address once even if menu and footer share
  // it.
  const paths = await links.evaluateAll((all) => all.map((link) => link.getAttribute('href')!));
  await page.keyboard.press('Escape');
  for (const path of new Set(paths)) {
    await test.step(path, () => expectContent(path));
  }

  await page.goto('/en/offer');
  await logIn(page);
  await page.locator('#header-payin-btn').click();
  await expect(page.getByRole('heading', { name: 'Activate a voucher' })).toBeVisible();
  await expect(page.getByText('Betting shop')).toBeHidden();

  // The column beside the account pages, or the phone's menus of them.
  for (const menu of isPhone(page) ? ['/en/user-bank', '/en/user-account'] : ['/en/bank-payin']) {
    // The entry of the page that is already open is left out, because pressing it would not change
    // the address, as the loop expects.
    const entries = page
      .locator('tq-option-list button:not([aria-current=page])')
      .filter({ visible: true });
    await openInside(page, menu);
    await expect(entries.first()).toBeVisible();
    for (const entry of await entries.allInnerTexts()) {
      await test.step(entry, async () => {
        await openInside(page, menu);
        await entries.filter({ hasText: entry }).first().click();
        // The address must have changed before expectContent runs, which reads it at the call and
        // would otherwise load the menu again.
        await expect(page).not.toHaveURL(menu);
        await expectContent();
      });
    }
  }

  await openInside(page, isPhone(page) ? '/en/user-settings' : '/en/profile-details');
  // The switch that must exist is awaited first; on a page not yet drawn, the missing one would be
  // absent anyway.
  await expect(page.getByRole('switch', { name: 'SMS' })).toBeVisible();
  await expect(page.getByRole('switch', { name: 'Push' })).toHaveCount(0);

  await openInside(page, '/en/bank-history/transactions');
  await expect(page.getByText('7 days')).toBeVisible();
  await expect(page.getByText(/Sorvan bonus|Loyalty/)).toHaveCount(0);
});
