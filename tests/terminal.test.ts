/*
 * Plays customers at a betting terminal, where a host page with keyboard, card reader and printer
 * surrounds the betting client in an iframe. `client` and `slip` look inside the frame, while
 * `host` finds the buttons around it, so a typed text crosses from one to the other. Each test
 * opens the terminal anew and then works by clicks alone.
 */
import type { FrameLocator, Page } from '@playwright/test';
import { expect, test } from './client.ts';

test.use({ viewport: { width: 1920, height: 1080 } });
test.beforeEach(({}, { project }) => {
  test.skip(project.name !== 'desktop', 'a terminal is no phone');
});

/**
 * The frame is looked up again at each use, so the locators stay valid when it loads another page.
 */
const client = (page: Page): FrameLocator => page.frameLocator('iframe');
const slip = (page: Page) => client(page).locator('tq-content-ticket');
const host = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function openTerminal(page: Page, settings = ''): Promise<void> {
  await page.goto(`/terminal${settings}`);
  await expect(page.locator('#waiting')).toBeHidden();
}

/**
 * Clicks one host button per character, so `300` needs the buttons "3", "0" and "0". The field
 * must have been tapped in the client before.
 */
async function press(page: Page, keys: string): Promise<void> {
  for (const key of keys) await host(page, key).click();
}

/**
 * Waits for the full balance of 10,000.00, so it suits only a demo player who has not bet yet.
 */
async function insertCard(page: Page): Promise<void> {
  await page.locator('#reader').click();
  await page.locator('.terminal-choice').getByText('demo', { exact: true }).click();
  await expect(page.locator('#player')).toContainText('10.000,00');
}

/** Searches for a match by touch and picks its home win. */
async function findAndPick(page: Page, text: string): Promise<void> {
  await client(page).locator('#search-btn').click();
  await press(page, text);
  await host(page, 'Gotovo').click();
  const match = client(page).locator('tq-prematch-search-results tq-match-top-desk').first();
  await match.locator('button.odd-btn').first().click();
  await client(page).locator('#search-close-btn').click();
}

test('a customer bets by touch alone, and takes a paper slip with the same figures', async ({
  page,
}) => {
  await openTerminal(page);
  for (const team of ['arsenal', 'real', 'partizan']) await findAndPick(page, team);
  await expect(slip(page).locator('tq-ticket-match')).toHaveCount(3);

  await client(page).getByRole('textbox', { name: 'Uplata' }).click();
  await press(page, '300');
  await host(page, 'Gotovo').click();
  await insertCard(page);
  await expect(slip(page).locator('tq-ticket-match'), 'the picks stay').toHaveCount(3);
  const sums = await client(page).locator('tq-ticket-sum .win').innerText();
  // Takes the first amount with two decimals out of the text, such as `1.234,50`, so that the
  // paper is compared with what the screen showed.
  const [win] = /[\d.]+,\d\d/.exec(sums)!;
  await client(page).getByRole('button', { name: 'Uplati tiket' }).click();

  const paper = page.locator('.terminal-slip');
  await expect(paper.locator('li')).toHaveCount(3);
  await expect(paper).toContainText('300,00');
  await expect(paper).toContainText(win);
  // 10,000.00 less the stake of 300.00.
  await expect(page.locator('#player')).toContainText('9.700,00');
  await host(page, 'Sledeći tiket').click();
  await expect(slip(page)).toContainText('Tiket je prazan');
});

test('the next customer finds nothing of the last one', async ({ page }) => {
  await openTerminal(page, '?idle=15');
  await insertCard(page);
  await client(page).locator('button.odd-btn').first().click();
  await expect(slip(page).locator('tq-ticket-match')).toHaveCount(1);

  await expect(page.getByText('Da li ste još tu?')).toBeVisible();
  await host(page, 'Nastavi').click();
  // The question about being there has been answered, so the pick must survive. Afterwards nobody
  // touches anything, and the terminal has to reset itself.
  await expect(slip(page).locator('tq-ticket-match'), 'a touch goes on').toHaveCount(1);

  await expect(page.locator('#player')).toHaveText('Ubacite karticu');
  await expect(slip(page)).toContainText('Tiket je prazan');
  expect(await page.evaluate(() => Object.keys(localStorage))).toEqual([]);
});

test('banners lead to pages of the terminal, or cannot be tapped', async ({ page }) => {
  await openTerminal(page);
  const banners = client(page).locator('tq-home-banner');
  await expect(banners.locator('.side').first(), 'no terminal has tournaments').toBeDisabled();

  await banners.locator('.slide:enabled').first().click();
  // The banner moves the iframe and not the host page, so the paths of all frames are collected.
  const addresses = () => page.frames().map((frame) => new URL(frame.url()).pathname);
  await expect.poll(addresses).toContain('/sr/kiosk/ponuda/top-offer');
});
