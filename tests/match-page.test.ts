import type { Page } from '@playwright/test';
import { expect, test, type Sandbox } from './client.ts';

const hour = 3600;

/** A football match of our own; its id and its code are the same number. */
async function addMatch(sandbox: Sandbox, seconds = 3 * hour): Promise<number> {
  const teams = { home: 'Sloga Vračar', away: 'Mladost Zvezdara' };
  const { match } = await sandbox.control('offer/add-match', { league: 1, seconds, ...teams });
  return Number(match);
}

/** The page reads no other word of its path than the last ones. */
const pathOf = (match: number, ending = '') =>
  `/sr/ponuda/fudbal/S/liga/1/special/domaci-v-gosti/${match}${ending}`;

const market = (page: Page, name: string) =>
  page.locator('section').filter({ has: page.getByRole('heading', { name, exact: true }) });

test('a match opens by its id and by its code, and a tapped odd lights up', async ({
  page,
  sandbox,
}) => {
  const match = await addMatch(sandbox);
  const ownPath = new RegExp(`/sr/ponuda/fudbal/S/[^/]+/1/special/sloga-vracar-v-.*/${match}$`);
  const home = market(page, 'Konačan ishod').getByRole('button', { name: /^1/ });

  await page.goto(pathOf(match, '/true'));
  await expect(page).toHaveURL(ownPath);
  await home.click();
  await expect(home).toHaveAttribute('aria-pressed', 'true');

  await page.goto(pathOf(match));
  await expect(page.getByRole('heading', { level: 1 })).toContainText('Sloga Vračar');
  await expect(page).toHaveURL(ownPath);
  await expect(home, 'the slip survives').toHaveAttribute('aria-pressed', 'true');
  await home.click();
  await expect(home).toHaveAttribute('aria-pressed', 'false');
});
