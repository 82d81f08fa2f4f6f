import type { Page } from '@playwright/test';
import { expect, type Sandbox } from './client.ts';

/** Address that opens the client with this player logged in: `page.goto(await loggedIn(sandbox, "demo"))`. */
export async function loggedIn(sandbox: Sandbox, player: unknown, path = '/'): Promise<string> {
  const tokens = (await sandbox.control('player/log-in', { player })) as Record<string, string>;
  return `${path}?${new URLSearchParams(tokens).toString()}`;
}

/** Logs in through the form. What the open client keeps in memory stays, unlike with `loggedIn`. */
export async function logInByForm(page: Page, player: Record<string, unknown>): Promise<void> {
  await page.locator('#navSignInBtn').click();
  await page.getByLabel('Korisničko ime').fill(String(player['username']));
  await page.getByLabel('Lozinka', { exact: true }).fill(String(player['password']));
  await page.keyboard.press('Enter');
  await expect(page.locator('#navSignInBtn')).toHaveCount(0);
}
