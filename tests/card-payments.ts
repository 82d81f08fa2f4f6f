import type { Page } from '@playwright/test';
import type { Sandbox } from './client.ts';

/** Each of them ends in its own way, with every card system. */
export const cards = {
  paid: '4111111111111111',
  asks: '5500000000000004',
  declined: '4000000000000002',
  fails: '4012888888881881',
};

/** What the player has paid in, in hundredths. */
export async function payInsOf(sandbox: Sandbox, player: string): Promise<number[]> {
  const { movements } = await sandbox.control('transaction/show-ledger', { player });
  return (movements as { amount: number; details: { method?: string } }[])
    .filter(({ details }) => details.method)
    .map(({ amount }) => amount);
}

/** A message that covers the page. */
export const told = (page: Page, text: string | RegExp) =>
  page.getByRole('alertdialog').filter({ hasText: text });
