import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { bettorNamed, newBettor, offerMatches, orderOf, type Bettor } from './bettor.ts';
import { expect, test, type Sandbox } from './client.ts';
import { withQrCamera } from './fake-camera.ts';
import { loggedIn } from './players.ts';

const history = '/sr/bank-history/tickets';

/** On home wins at 1.50 and 2.20; tells the uuid. */
async function placeTicket(sandbox: Sandbox, bettor: Bettor, payin: number): Promise<string> {
  const codes = await offerMatches(sandbox, 1.5, 2.2);
  const placed = await bettor.order(orderOf(codes, [1.5, 2.2], payin));
  return (placed as { ticketUuid: string }).ticketUuid;
}

const isPhone = (page: Page) => (page.viewportSize()?.width ?? 0) < 1000;
const slipPage = (page: Page) => (isPhone(page) ? '/sr/tiket' : '/sr/ponuda');

test('the player finds his tickets and opens one with its picks and figures', async ({
  page,
  sandbox,
}) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const bettor = await newBettor(sandbox);
  const codes = await offerMatches(sandbox, 1.5, 2.2);
  await bettor.order(orderOf(codes, [1.5, 2.2], 300));

  await page.goto(await loggedIn(sandbox, bettor.username, history));
  await expectAccessible(page);
  await page.getByRole('button', { name: /\d\d-\d{4}-\d{4}/ }).click();

  await expect(page.getByRole('dialog', { name: 'Kombinacija' })).toBeVisible();
  const ticket = page.locator('tq-played-ticket');
  await expect(ticket.getByText('Konačan ishod')).toHaveCount(2);
  await expect(ticket.getByText('2.20')).toBeVisible();
  await expect(ticket.getByText('Ukupna uplata (RSD)')).toBeVisible();
  await expect(ticket.getByText('990,00')).toBeVisible();
  await expectAccessible(page);

  await sandbox.control('ticket/settle-match', { match: codes[0], result: '2:0' });
  await expect(ticket.getByRole('img', { name: 'Pogođeno' })).toBeVisible();
  await ticket.getByRole('button', { name: 'Zatvori' }).click();
  await expect(ticket).toHaveCount(0);
});

test('filters and pages lead through a long past', async ({ page, sandbox }) => {
  const { username } = await bettorNamed(sandbox, 'demo');
  await page.goto(await loggedIn(sandbox, username, history));
  const rows = page.getByRole('button', { name: /\d\d-\d{4}-\d{4}/ });
  const choose = async (field: RegExp, option: string) => {
    if (isPhone(page)) await page.getByRole('button', { name: field }).click();
    await page.getByRole('button', { name: option, exact: true }).click();
  };

  await choose(/^Period/, 'Mesec dana');
  await expect(rows).toHaveCount(20);
  const newest = (await rows.first().innerText()).match(/[\d-]{12}/)![0];
  await page.getByRole('button', { name: 'Stariji tiketi' }).click();
  await expect(rows.first()).not.toContainText(newest);
  await page.getByRole('button', { name: 'Noviji tiketi' }).click();
  await expect(rows.first()).toContainText(newest);

  await choose(/^Status/, 'Gubitni');
  await expect(page.getByText('Dobitan', { exact: true })).toHaveCount(0);
  await expect(rows.first()).toBeVisible();
});

test('anybody sees a ticket by its code and PIN', async ({ page, sandbox }) => {
  const bettor = await newBettor(sandbox);
  const ticket = await placeTicket(sandbox, bettor, 100);
  const { code, pin } = await sandbox.control('ticket/show-pin', { ticket });
  await page.goto('/sr/ticket-status');
  const form = page.locator('tq-ticket-status-page tq-ticket-status');
  const check = form.getByRole('button', { name: 'Proveri' });

  await form.getByRole('textbox', { name: 'Šifra tiketa' }).fill(String(code));
  await form.getByRole('textbox', { name: 'PIN' }).fill('12a4');
  await expect(check).toBeDisabled();
  await form.getByRole('textbox', { name: 'PIN' }).fill(pin === '0000' ? '0001' : '0000');
  await check.click();
  await expect(page.getByText('PIN nije ispravan', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: 'U redu' }).click();

  await form.getByRole('textbox', { name: 'PIN' }).fill(String(pin));
  await check.click();
  await expect(page.locator('tq-played-ticket').getByText(String(code))).toBeVisible();
  await expect(page.getByRole('button', { name: /^Cashout/ })).toHaveCount(0);
});

test('a phone finds a ticket by the QR code before its camera', async ({ sandbox }, {
  project,
}) => {
  test.skip(project.name !== 'phone', 'The desktop offers no camera');
  const bettor = await newBettor(sandbox);
  const uuid = await placeTicket(sandbox, bettor, 100);
  const { uisQrUrl, code } = await bettor.ticket(uuid);

  await withQrCamera(uisQrUrl!, async (page) => {
    await page.goto(`${sandbox.address}/sr/ticket-status`);
    await page.getByRole('button', { name: 'Skeniraj QR kod' }).click();

    await expect(page.locator('tq-played-ticket').getByText(code)).toBeVisible();
    await expect(page.locator('video'), 'the camera has gone off').toHaveCount(0);
  });
});

test('a ticket from "my tickets" is copied to the slip', async ({ page, sandbox }) => {
  const bettor = await newBettor(sandbox);
  await placeTicket(sandbox, bettor, 100);
  await page.goto(await loggedIn(sandbox, bettor.username, slipPage(page)));

  await page.getByRole('button', { name: 'Moji tiketi' }).click();
  await page.getByRole('button', { name: /^\d\d\/\d\d.*Kombinacija/ }).click();
  await page.getByRole('button', { name: 'Kopiraj na tiket' }).click();

  await expect(page.locator('tq-played-ticket')).toHaveCount(0);
  await expect(page.locator('tq-ticket-match:visible')).toHaveCount(2);
});

test('the cash-out offered is what the account gets, once', async ({ page, sandbox }) => {
  const bettor = await newBettor(sandbox);
  await placeTicket(sandbox, bettor, 100);
  await page.goto(await loggedIn(sandbox, bettor.username, history));

  await page.getByRole('button', { name: 'Cashout' }).click();
  const offer = page.getByRole('button', { name: /^Cashout \d/ });
  const amount = (await offer.innerText()).match(/[\d,]+/)![0];
  await offer.click();
  await page.getByRole('alertdialog').getByText(amount).waitFor();
  await page.getByRole('button', { name: 'U redu' }).dblclick();

  await expect(page.getByText(/isplaćen/i).first()).toBeVisible();
  expect(await bettor.balance()).toBe(900 + Number(amount.replace(',', '.')));
  await expect(page.locator('tq-played-tickets-accordion-list').getByText('Cashout')).toBeVisible();
});

test('the picks of an express ticket come to the slip by its code', async ({ page }) => {
  await page.goto('/sr/express-ticket-status');
  const search = page.locator('tq-express-ticket-status tq-express-ticket-search');
  const code = search.getByRole('textbox');
  await code.fill('NO-SUCH-CODE');
  await search.getByRole('button', { name: 'Proveri' }).click();
  await page.getByRole('button', { name: 'U redu' }).click();
  await expect(code).toHaveValue('NO-SUCH-CODE');

  await code.fill('EXPRESS-1');
  await search.getByRole('button', { name: 'Proveri' }).click();
  await expect(page.locator('tq-ticket-match:visible')).toHaveCount(3);
});

test('a bell brings the results of a match to this device', async ({ page, sandbox }) => {
  await page.context().grantPermissions(['notifications']);
  // A browser without a window says "denied" whatever it was granted.
  await page.addInitScript(() =>
    Object.defineProperty(Notification, 'permission', { value: 'granted' }),
  );
  const bettor = await newBettor(sandbox);
  await placeTicket(sandbox, bettor, 100);
  const topics = async () =>
    (await sandbox.control('account/push-topics', { pushToken: 'local-web-push' }))['topics'];
  await page.goto(await loggedIn(sandbox, bettor.username, history));
  await page.getByRole('button', { name: /\d\d-\d{4}-\d{4}/ }).click();
  const [whole, ofMatch] = ['Poruke o svim rezultatima', 'Poruke o rezultatu'].map((name) =>
    page.getByRole('button', { name, exact: true }),
  );

  await whole.click();
  await expect(ofMatch.first()).toHaveAttribute('aria-pressed', 'true');
  expect(await topics()).toHaveLength(2);
  await ofMatch.first().click();
  await expect(whole).toHaveAttribute('aria-pressed', 'false');
  expect(await topics()).toHaveLength(1);
});
