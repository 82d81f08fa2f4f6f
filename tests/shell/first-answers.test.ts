import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page, WebSocketRoute } from '@playwright/test';
import type { PlayedTicketsPage } from '../../app/platform/ticket/played-ticket.ts';
import { expect, test } from '../client.ts';
import { isPhone } from '../filter-bar.ts';

const read = (name: string) => readFileSync(join(import.meta.dirname, '../../docs', name), 'utf8');
const guide = read('first-answers.md');
const recordsIn = (text: string) =>
  [...text.matchAll(/```json\n(.*?)```/gs)].map(([, json]) => JSON.parse(json) as object);

/** What both sides say over the websocket, in each of the guide's examples. */
const talks = [...guide.matchAll(/```text\n(.*?)```/gs)].map(([, talk]) => [
  ...talk.matchAll(/^(client|you): +(.*"kind":"(\w+)".*)$/gm),
]);
/** The orders that the client sends. */
const orders = [...guide.matchAll(/```http\nPOST .*?\n\n(.*?)```/gs)].map(
  ([, order]) => JSON.parse(order) as object,
);

/**
 * The client speaks with a back end that knows only the answers of the guide. Returns a function that sends the
 * message about the new balance.
 */
async function answerByGuide(page: Page): Promise<() => void> {
  const [configuration] = recordsIn(read('settings.md'));
  const answers = Object.assign(
    { '/ovix/configuration.json': configuration },
    ...recordsIn(guide),
  ) as Record<string, unknown>;
  await page.route(/\/ovix\/(?!translations|img)/, (route) => route.fulfill({ status: 404 }));
  // The route that is added last is asked first.
  for (const [path, json] of Object.entries(answers).reverse()) {
    await page.route(`**${path}*`, (route) => route.fulfill({ json }));
  }

  // The guide tells how a single ticket follows from the list.
  const { tickets = [] } = answers['/ovix/ticket/played'] as PlayedTicketsPage;
  await page.route('**/ovix/ticket/played/*', (route) => {
    const ITicket = tickets.find(({ uuid }) => route.request().url().endsWith(`/${uuid}`));
    return route.fulfill({ json: { ITicket } });
  });

  const [talk, [[, , newBalance]]] = talks;
  let newest: WebSocketRoute | undefined;
  await page.routeWebSocket('**/ovix/socket', (socket) => {
    newest = socket;
    socket.onMessage((message) => {
      const { kind } = JSON.parse(String(message)) as { kind: string };
      const place = talk.findIndex(([, who, , asked]) => who === 'client' && asked === kind);
      for (const [, who, text] of place < 0 ? [] : talk.slice(place + 1)) {
        if (who === 'client') break;
        socket.send(text);
      }
    });
  });
  return () => newest?.send(newBalance);
}

test('the first answers of the guide are enough for a match with its odds', async ({ page }) => {
  await answerByGuide(page);
  const [start, ...pages] = [...guide.matchAll(/`(\/en\/.*?)`/g)].map(([, path]) => path);
  await page.goto(start);
  await expect(page.getByRole('link', { name: 'Betting', exact: true }).first()).toBeVisible();

  expect(pages).toHaveLength(3);
  for (const path of pages) {
    // Without a greeting over the websocket, the client does not ask what it has missed, and locks the odds later.
    const caughtUp = page.waitForResponse('**/ovix/offer/changes');
    await page.goto(path);
    await caughtUp;
    await expect(page.getByRole('button', { name: '1.85' }).first()).toBeVisible();
  }
  await expect(page.getByRole('heading', { name: 'Total goals' })).toBeVisible();
});

test('with them a player logs in, buys a single and a system, and finds his ticket', async ({
  page,
}) => {
  test.skip(isPhone(page), 'the requests are the same');
  const tellBalance = await answerByGuide(page);
  const button = (name: string) => page.getByRole('button', { name, exact: true }).first();
  const odd = (value: string) => page.getByRole('button', { name: value }).first();
  const balance = page.locator('#header-balance');
  const stake = page.locator('tq-ticket-column input').first();
  const placeBet = async () => {
    const request = page.waitForRequest('**/ovix/ticket/orders/*');
    await button('Place bet').click();
    await expect(page.getByText('Your ticket is placed.')).toBeVisible();
    await button('OK').click();
    return (await request).postDataJSON() as object;
  };

  await page.goto('/en/offer/football/s/england/101/premier-league/11');
  await button('Log in').click();
  await page.getByLabel('User name').fill('demo');
  await page.getByLabel('Password', { exact: true }).fill('any');
  await page.keyboard.press('Enter');
  await expect(balance).toHaveText('100.00');
  await page.reload();
  await expect(balance).toHaveText('100.00');

  await odd('1.85').click();
  await stake.fill('5');
  expect(await placeBet()).toEqual(orders[0]);
  tellBalance();
  await expect(balance).toHaveText('95.00');

  for (const value of ['1.85', '2.10', '1.50']) await odd(value).click();
  await button('System').click();
  await button('F').click();
  await stake.fill('6');
  const sum = page.locator('tq-ticket-sum');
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
