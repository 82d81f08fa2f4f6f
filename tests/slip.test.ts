import type { Page } from '@playwright/test';
import { newBettor, offerMatches, type Bettor } from './bettor.ts';
import { expect, test, type Sandbox } from './client.ts';
import { loggedIn } from './players.ts';

/** The page of a match reads no other word of its path than the last ones. */
const matchPath = (code: number) =>
  `/sr/ponuda/fudbal/S/liga/1/special/domaci-v-gosti/${code}/true`;

/** Puts a home win of each match on the ticket. */
async function pick(page: Page, codes: number[]): Promise<void> {
  for (const code of codes) {
    await page.goto(matchPath(code));
    const odd = page
      .locator('section')
      .filter({ has: page.getByRole('heading', { name: 'Konačan ishod', exact: true }) })
      .getByRole('button', { name: /^1/ });
    await odd.click();
    await expect(odd).toHaveAttribute('aria-pressed', 'true');
  }
}

/** On the phone the ticket is a page of its own. */
async function openSlip(page: Page): Promise<void> {
  if (page.viewportSize()!.width < 1000) await page.locator('#floating-ticket').click();
}

const stake = (page: Page) => page.getByRole('textbox', { name: 'Uplata' });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const popup = (page: Page) => page.locator('#ticket-notification-modal');

/** A player with 1000.00 and home wins of new matches on the ticket. */
async function fillSlip(
  page: Page,
  sandbox: Sandbox,
  odds = [1.5, 2.1, 1.85],
  fields: object = {},
): Promise<{ bettor: Bettor; codes: number[] }> {
  const bettor = await newBettor(sandbox, fields);
  const codes = await offerMatches(sandbox, ...odds);
  await page.goto(await loggedIn(sandbox, bettor.username));
  await expect(page.locator('#header-balance')).toBeVisible();
  await pick(page, codes);
  await openSlip(page);
  return { bettor, codes };
}

test('a bet is placed: the money goes, the ticket is there, and the slip is empty', async ({
  page,
  sandbox,
}) => {
  const { bettor } = await fillSlip(page, sandbox);
  await stake(page).fill('200');
  await expect(page.locator('tq-ticket-sum')).toContainText('1.223,78');

  await button(page, 'Uplati tiket').dblclick();

  await expect(popup(page)).toContainText('je uplaćen');
  await expect(page.locator('tq-ticket-match')).toHaveCount(0);
  await expect(page.locator('#header-balance').filter({ visible: true })).toHaveText('800,00');
  expect(await sandbox.control('ticket/count', { player: bettor.username })).toEqual({ count: 1 });
  await popup(page).getByRole('button', { name: 'OK' }).click();
  await expect(popup(page)).toHaveCount(0);
});
