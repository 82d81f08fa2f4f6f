import type { Locator, Page } from '@playwright/test';
import { newBettor, placeTodaysTicket } from '../bettor.ts';
import { expect, isDesktop, readFirst, test } from '../client.ts';
import { loggedIn } from '../players.ts';

interface Case {
  /** What the second press would do if it counted. */
  name: string;
  path: string;
  control: (page: Page) => Locator;
  /** What the first press brings, and the second must not reach. */
  risk: (page: Page) => Locator;
  /** What the first press does. */
  expectFirst: (page: Page) => Promise<void>;
}

const cases: Case[] = [
  {
    name: 'sell a ticket',
    path: '/sr/bank-history/tickets',
    control: (page) => page.locator('tq-row-cash-out .btn--gold').first(),
    risk: (page) => page.locator('tq-cash-out-question .btn--gold'),
    expectFirst: (page) => expect(page.locator('tq-cash-out-question')).toBeVisible(),
  },
  {
    name: 'start a game',
    path: '/sr/lobby-classic',
    control: (page) => page.getByRole('button', { name: 'Burning Sevens', exact: true }).first(),
    risk: (page) => page.locator('tq-lobby-game-play .btn--main'),
    expectFirst: (page) => expect(page.locator('tq-lobby-game-play')).toBeVisible(),
  },
];

/**
 * Too early to have read what has come, also on a busy machine, where it takes longer. A dialog must have come before a
 * second tap, but the focus moves at once.
 */
const pauseMs: Record<string, number> = { tap: 400, Enter: 0 };

async function centreOf(control: Locator): Promise<{ x: number; y: number }> {
  const { x, y, width, height } = (await control.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** Lets the dialog appear with the risk over the control, as it may on a screen of another size. */
async function layOver(page: Page, control: Locator, risk: Locator): Promise<void> {
  await control.click();
  await readFirst(page);
  const there = await centreOf(risk);
  await page.keyboard.press('Escape');
  await expect(risk).toBeHidden();
  const here = await centreOf(control);
  await page.evaluate(
    ([x, y]) => {
      const styles = new CSSStyleSheet();
      styles.insertRule(`ion-modal { translate: ${x}px ${y}px }`);
      document.adoptedStyleSheets.push(styles);
    },
    [here.x - there.x, here.y - there.y],
  );
}

/** Presses where the control was, whatever lies there by now. */
async function pressTwice(page: Page, control: Locator, way: string): Promise<void> {
  await control.scrollIntoViewIfNeeded();
  const { x, y } = await centreOf(control);
  const press = () => (way === 'Enter' ? page.keyboard.press('Enter') : page.mouse.click(x, y));
  if (way === 'Enter') await control.focus();
  await readFirst(page);
  await press();
  await page.waitForTimeout(pauseMs[way]);
  await press();
}

for (const { name, path, control, risk, expectFirst } of cases) {
  for (const way of ['tap', 'Enter']) {
    test(`a second ${way} at the same place does not ${name}`, async ({ page, sandbox }) => {
      const isHovered = isDesktop() && way === 'tap' && path === '/sr/lobby-classic';
      test.skip(isHovered, 'the desktop shows the ways to play as soon as the pointer comes');
      const bettor = await newBettor(sandbox);
      await placeTodaysTicket(sandbox, bettor, 100);
      await page.goto(await loggedIn(sandbox, bettor.username, path));
      await expect(control(page)).toBeEnabled();
      if (way === 'tap') await layOver(page, control(page), risk(page));
      await pressTwice(page, control(page), way);
      await readFirst(page);
      await expectFirst(page);
      expect(await bettor.balance()).toBe(900);
      expect(await sandbox.control('game/list-starts')).toEqual({ starts: [] });
    });
  }
}

test('who has tapped the wrong game closes its dialog at once', async ({ page }) => {
  test.skip(isDesktop(), 'the desktop shows the ways to play without a dialog');
  await page.goto('/sr/lobby-classic');
  await page.getByRole('button', { name: 'Burning Sevens', exact: true }).first().click();
  const dialog = page.locator('ion-modal');
  await expect(dialog).toBeVisible();
  await page.mouse.click(4, 4);
  await expect(dialog).toHaveCount(0);
});
