import type { Locator, Page } from '@playwright/test';
import { blankDetails } from '../../sandbox/account/newcomer.ts';
import { newBettor, offerMatches, orderOf, uuidOf } from '../bettor.ts';
import { expect, isDesktop, test, type Sandbox } from '../client.ts';
import { loggedIn } from '../players.ts';

/** Sets the text size as the player does in his browser, where 16 is usual. Breakpoints in em follow it, too. */
async function setTextSize(page: Page, standard: number): Promise<void> {
  const browser = await page.context().newCDPSession(page);
  await browser.send('Page.setFontSizes', { fontSizes: { standard } });
}

/** Texts that are wider than their place, so that their end is cut off or covered. */
const cutTexts = (part: Locator) =>
  part.evaluateAll((parts) =>
    parts
      .flatMap((element) => [element, ...element.querySelectorAll('*')])
      // What only screen readers get is one pixel wide.
      .filter(({ clientWidth, scrollWidth }) => clientWidth > 1 && scrollWidth > clientWidth + 1)
      .map((element) =>
        element instanceof HTMLInputElement ? element.value : element.textContent,
      ),
  );

/** A player who may win millions, or sell his ticket for one. */
async function newWinner(sandbox: Sandbox): Promise<string> {
  const bettor = await newBettor(sandbox);
  const { username: player } = bettor;
  await sandbox.control('balance/set', { player, account: 'cash', amount: 100_000 });
  const codes = await offerMatches(sandbox, 9, 5.5);
  uuidOf(await bettor.order(orderOf(codes, [9, 5.5], 85_000)));
  for (const match of codes)
    await sandbox.control('offer/set-odd', { match, tipType: 1, odd: 1.5 });
  return player;
}

interface Example {
  name: string;
  size: number;
  /** Width of the window on a desktop. */
  width?: number;
  open(page: Page, sandbox: Sandbox): Promise<unknown>;
  part: string;
}

const examples: Example[] = [
  {
    name: 'the history of tickets',
    size: 20,
    width: 1366,
    open: async (page, sandbox) =>
      page.goto(await loggedIn(sandbox, await newWinner(sandbox), '/sr/bank-history/tickets')),
    part: 'tq-played-tickets-accordion-list td',
  },
  {
    name: '"my tickets" beside the offer',
    size: 24,
    width: 1600,
    open: async (page, sandbox) => {
      await page.goto(await loggedIn(sandbox, await newWinner(sandbox), '/sr/ponuda'));
      await page.getByRole('button', { name: 'Moji tiketi' }).click();
    },
    part: 'tq-played-tickets-accordion-list li',
  },
  {
    name: 'the question before a cash-out',
    size: 24,
    open: async (page, sandbox) => {
      await page.goto(
        await loggedIn(sandbox, await newWinner(sandbox), '/sr/bank-history/tickets'),
      );
      await page.getByRole('button', { name: 'Cashout 1.354.400,00' }).click();
    },
    part: 'tq-cash-out-question',
  },
  {
    name: 'the makers of casino games',
    size: 20,
    width: 1366,
    open: (page) => page.goto('/sr/lobby-classic'),
    part: 'tq-casino-provider-tag',
  },
  {
    name: 'the second step of the registration',
    size: 24,
    open: async (page, sandbox) => {
      const fields = { registrationStatus: 1, ...blankDetails };
      const { username } = await newBettor(sandbox, fields);
      await page.goto(await loggedIn(sandbox, username, '/sr/ponuda'));
      await page.getByRole('button', { name: 'Završite registraciju' }).first().click();
      await page.getByLabel('JMBG').fill('0509988715033');
      await expect(page.getByRole('button', { name: 'Datum rođenja 05.09.1988' })).toBeVisible();
    },
    part: 'tq-finish-registration form',
  },
  {
    name: 'the state of bank accounts',
    size: 24,
    open: async (page, sandbox) => page.goto(await loggedIn(sandbox, 'demo', '/en/bank-payout')),
    part: 'tq-bank-account-verification-options:has(td)',
  },
  {
    name: 'the limits',
    size: 24,
    open: async (page, sandbox) => {
      await page.goto(await loggedIn(sandbox, 'demo', '/sr/profile-limits'));
      await page.getByRole('button', { name: 'limit za klađenje' }).click();
    },
    part: 'tq-user-limits form',
  },
  {
    name: 'the count of live results',
    size: 24,
    open: (page) => page.goto('/sr/rezultati'),
    part: 'tq-results-tabs:has-text(")")',
  },
];

// The size would stay for the next flow in this tab.
test.afterEach(({ page }) => setTextSize(page, 16));

for (const { name, size, width, open, part } of examples) {
  test(`a text of ${size} px cuts nothing off ${name}`, async ({ page, sandbox }) => {
    test.skip(isDesktop() !== Boolean(width), 'It is cut only on the other device');
    if (width) await page.setViewportSize({ width, height: 900 });
    await setTextSize(page, size);
    await open(page, sandbox);
    await expect(page.locator(part).first()).toBeVisible();
    await expect.poll(() => cutTexts(page.locator(part))).toEqual([]);
  });
}
