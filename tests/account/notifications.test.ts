import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor, placeTicket } from '../bettor.ts';
import { expect, test, type Sandbox } from '../client.ts';
import { passTime } from '../flow-time.ts';
import { comeByLink, loggedIn } from '../players.ts';

const path = '/sr/profile-notifications';

/** A new player with a ticket and an unread notification about it. */
async function playerWithNews(sandbox: Sandbox) {
  const bettor = await newBettor(sandbox);
  const { uuid } = await placeTicket(sandbox, bettor, 100);
  const { username } = bettor;
  const news = { player: username, title: 'Tiket je primljen', type: 'BET', ticket: uuid };
  await sandbox.control('notification/push', news);
  return { username, uuid };
}

async function closeTicket(page: Page): Promise<void> {
  const ticket = page.locator('tq-played-ticket');
  await ticket.getByRole('button', { name: 'Zatvori' }).click();
  await expect(ticket).toHaveCount(0);
}

test('the notifications lose their count, keep their marks and open their tickets', async ({
  page,
  sandbox,
}) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto(await loggedIn(sandbox, 'demo', path));
  const list = page.locator('tq-notifications-list');
  await expect(list.getByText('Nepročitano')).toHaveCount(2);
  await expect(list.getByText('pre 3 h')).toBeVisible();
  await expect(page.locator('.header--profile-unread-notifications')).toHaveCount(0);
  await expectAccessible(page);

  await list.getByRole('button', { name: 'Dobitni tiket' }).dblclick();
  await expect(page.locator('tq-played-ticket')).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await closeTicket(page);
  await list.getByRole('button', { name: 'Tiket je primljen' }).click();
  await expect(page.locator('tq-played-ticket')).toBeVisible();
  await page.reload();
  await expect(list.getByText('Vikend derbija')).toBeVisible();
  await expect(list.getByText('Nepročitano')).toHaveCount(0);

  // When the player enlarges the text in his browser, its lines move apart.
  const overlapping = await list.locator('*').evaluateAll((parts) => {
    document.documentElement.style.fontSize = '200%';
    return parts.filter((part) => {
      const { lineHeight, fontSize } = getComputedStyle(part);
      return parseFloat(lineHeight) < parseFloat(fontSize);
    }).length;
  });
  expect(overlapping).toBe(0);
});

test('the age of a notification goes on while the list is open', async ({ page, sandbox }) => {
  const { username } = await playerWithNews(sandbox);
  await page.clock.install();
  await page.goto(await loggedIn(sandbox, username, path));
  const list = page.locator('tq-notifications-list');
  await expect(list).toContainText('sada');
  // An answer that arrives between the changes of both clocks would tell the page of a wrong time.
  await page.waitForLoadState('networkidle');
  await passTime(page, 5 * 60_000);
  await expect(list).toContainText('pre 5 min');
});

test('what the player has read is no longer counted in another tab', async ({ page, sandbox }) => {
  const { username } = await playerWithNews(sandbox);
  await page.goto(await loggedIn(sandbox, username, '/sr/ponuda'));
  const count = page.locator('.header--profile-unread-notifications');
  await expect(count).toBeVisible();

  const other = await page.context().newPage();
  await other.goto(path);

  await expect(count).toHaveCount(0);
});

test('a notification joins the open list, and is read only where the player can see it', async ({
  page,
  sandbox,
}) => {
  const { username } = await newBettor(sandbox);
  const count = page.locator('.header--profile-unread-notifications');
  const push = (title: string) => sandbox.control('notification/push', { player: username, title });
  await page.goto(await loggedIn(sandbox, username, path));
  await expect(page.getByText('Trenutno nemate obaveštenja.')).toBeVisible();

  await push('Prvo');
  await expect(page.getByText('Prvo')).toBeVisible();
  await expect(page.getByText('Trenutno nemate obaveštenja.')).toHaveCount(0);
  await expect(count).toHaveCount(0);

  const turnAway = (isAway: boolean) =>
    page.evaluate((hidden) => {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, isAway);
  await turnAway(true);
  await push('Drugo');
  await expect(count).toBeVisible();
  await turnAway(false);
  await expect(page.getByText('Drugo')).toBeVisible();
  await expect(count).toHaveCount(0);
  // The first one keeps its mark too.
  await expect(page.getByText('Nepročitano')).toHaveCount(2);
});

test('late news are not shown to a player who has taken over the open page', async ({
  page,
  sandbox,
}) => {
  const [former, next] = [await newBettor(sandbox), await newBettor(sandbox)];
  const none = page.getByText('Trenutno nemate obaveštenja.');
  await page.goto(await loggedIn(sandbox, former.username, path));
  await expect(none).toBeVisible();

  const answer = Promise.withResolvers<void>();
  const isAsked = Promise.withResolvers<void>();
  await page.route(
    '**/account/notifications',
    async (route) => {
      const response = await route.fetch();
      isAsked.resolve();
      await answer.promise;
      await route.fulfill({ response }).catch(() => undefined);
    },
    { times: 1 },
  );
  await sandbox.control('notification/push', { player: former.username, title: 'Samo za Vas' });
  await isAsked.promise;
  const ownList = page.waitForResponse('**/account/notifications');
  await comeByLink(await page.context().newPage(), sandbox, next.username);
  await ownList;
  await expect(none).toBeVisible();

  answer.resolve();
  await page.waitForLoadState('networkidle');
  await expect(none).toBeVisible();
});

test('a long list is loaded once, and drawn as far as the player scrolls', async ({
  page,
  sandbox,
}) => {
  const { username } = await newBettor(sandbox);
  const count = 60;
  for (let number = 1; number <= count; number++) {
    await sandbox.control('notification/push', { player: username, title: `Vest ${number}` });
  }
  const loads: string[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/account/notifications')) loads.push(request.url());
  });
  await page.goto(await loggedIn(sandbox, username, path));
  await expect(page.getByText(`Vest ${count}`, { exact: true })).toBeVisible();
  await expect(page.getByText('Vest 1', { exact: true })).toHaveCount(0);

  const rows = page.locator('.notification');
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded();
    await expect(rows).toHaveCount(count, { timeout: 1000 });
  }).toPass();
  await expect(page.getByText('Vest 1', { exact: true })).toBeVisible();
  expect(loads).toHaveLength(1);
});

test('a link to a ticket and a message of the operator show the ticket', async ({
  page,
  sandbox,
}) => {
  const { username, uuid } = await playerWithNews(sandbox);
  await page.goto(await loggedIn(sandbox, username, `/sr/notification-details/${uuid}`));
  const ticket = page.locator('tq-played-ticket');
  await expect(ticket).toBeVisible();
  await closeTicket(page);
  await expect(page.getByRole('button', { name: 'Tiket je primljen' })).toBeVisible();

  await sandbox.control('notification/show-ticket', { player: username, ticket: uuid });
  await expect(ticket).toBeVisible();
});

test.describe('without an answer', () => {
  test.use({ expectedErrors: [/Not loaded|Failed to load resource/] });

  test('the list and a ticket can be asked for again', async ({ page, sandbox }) => {
    const { username } = await playerWithNews(sandbox);
    await page.route('**/account/notifications', (route) => route.abort());
    await page.goto(await loggedIn(sandbox, username, path));
    await expect(page.getByText('Obaveštenja nisu učitana.')).toBeVisible();
    await page.unroute('**/account/notifications');
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await expect(page.getByText('Nepročitano')).toHaveCount(1);

    await page.route('**/ticket/played/*', (route) => route.abort());
    const card = page.getByRole('button', { name: 'Tiket je primljen' });
    await card.click();
    await expect(page.getByText(/Nema odgovora/)).toBeVisible();
    await page.unroute('**/ticket/played/*');
    await card.click();
    await expect(page.locator('tq-played-ticket')).toBeVisible();
  });
});
