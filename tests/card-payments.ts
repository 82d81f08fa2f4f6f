import type { Locator, Page } from '@playwright/test';
import { expect, type Sandbox } from './client.ts';

/** Each of them ends in its own way, with every card system. */
export const cards = {
  paid: '4111111111111111',
  asks: '5500000000000004',
  declined: '4000000000000002',
  fails: '4012888888881881',
};

/** Fills in the form of AllSecure. */
export async function enterCard(page: Page, number: string, amount = '2000'): Promise<void> {
  await page.getByRole('textbox', { name: 'Iznos' }).fill(amount);
  await page.getByRole('button', { name: /Način plaćanja/ }).click();
  await page.getByRole('button', { name: 'Nova kartica', exact: true }).click();
  await page.getByRole('textbox', { name: 'Ime na kartici' }).fill('Đorđe Žikić');
  await page.frameLocator('#number_div iframe').getByRole('textbox').fill(number);
  await page.getByRole('textbox', { name: 'Mesec' }).fill('11');
  await page.getByRole('textbox', { name: 'Godina' }).fill('32');
  await page.frameLocator('#cvv_div2 iframe').getByRole('textbox').fill('123');
  await page.getByRole('checkbox', { name: /uslove plaćanja/i }).check();
}

/** What the player has paid in, in hundredths. */
export async function payInsOf(sandbox: Sandbox, player: string): Promise<number[]> {
  const { movements } = await sandbox.control('transaction/show-ledger', { player });
  return (movements as { amount: number; details: { method?: string } }[])
    .filter(({ details }) => details.method)
    .map(({ amount }) => amount);
}

/** The page names a payment that the player has left without an answer. */
export const unconfirmed = (page: Page, amount: string) =>
  page.getByRole('status').filter({ hasText: `Uplata od ${amount} RSD još nije potvrđena` });

/**
 * Taps "try again" until the provider's part of the page stands. The first tap may still meet the failure of
 * the client's own try.
 */
export async function tryAgainFor(part: Locator): Promise<void> {
  const again = part.page().getByRole('button', { name: 'Pokušajte ponovo' });
  await expect(async () => {
    if (await again.isVisible()) await again.click({ timeout: 1000 });
    await expect(part).toBeVisible({ timeout: 3000 });
  }).toPass();
}

/** A message that covers the page. */
export const told = (page: Page, text: string | RegExp) =>
  page.getByRole('alertdialog').filter({ hasText: text });
