import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { expect, test } from './client.ts';

const cards = (page: Page) => page.locator('tq-match-card');
const rows = (page: Page) => page.locator('tq-match-top');

test.beforeEach(({}, { project }) => {
  test.skip(project.name !== 'phone', 'the desktop has pages of its own');
});

test('the start page leads from a banner to the odds, and a tapped odd lights up', async ({
  page,
}) => {
  await page.goto('/sr/ponuda');
  await expect(page.getByRole('button', { name: 'Promocija 1', exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Premier liga (', exact: false })).toBeVisible();

  const tip = cards(page).first().locator('.odd-btn').first();
  await tip.click();
  await expect(tip).toHaveAttribute('aria-pressed', 'true');
  await expectAccessible(page);
});

test('the slider leafs through bonus tips and top matches', async ({ page }) => {
  await page.goto('/sr/ponuda');
  const bonusTip = await cards(page).first().innerText();
  await page.getByRole('button', { name: 'Top mečevi' }).click();
  await expect(cards(page)).toHaveCount(5);
  expect(await cards(page).first().innerText()).not.toBe(bonusTip);
  await expect(page.getByRole('link', { name: 'Sve', exact: true })).toHaveAttribute(
    'href',
    '/sr/ponuda/top-offer',
  );
});

test('the matches that begin next follow the chosen sport and market', async ({ page }) => {
  await page.goto('/sr/ponuda');
  const list = page.locator('tq-highlights-matches-overview');
  await page.locator('tq-top-leagues-container').getByRole('heading').click();
  await expect(rows(page)).toHaveCount(5);
  await list.getByRole('button', { name: 'Košarka' }).click();
  await expect(rows(page).first().locator('.odd-btn')).toHaveCount(2);

  await list.getByRole('button', { name: 'Pobednik' }).click();
  await expect(page.getByRole('dialog', { name: 'Izaberite igru' })).toBeVisible();
  await page.getByRole('radio', { name: 'Ukupno poena' }).click();
  await expect(list.getByRole('button', { name: 'Ukupno poena' })).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
