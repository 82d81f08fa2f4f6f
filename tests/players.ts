import type { Page } from '@playwright/test';
import { expect, type Sandbox } from './client.ts';
import { sessionField } from './flow-session.ts';

const newSession = (sandbox: Sandbox, player: unknown) =>
  sandbox.control('player/log-in', { player }) as Promise<Record<string, string>>;

/** Address that opens the client with this player logged in: `page.goto(await loggedIn(sandbox, "demo"))`. */
export async function loggedIn(sandbox: Sandbox, player: unknown, path = '/'): Promise<string> {
  const session = { ...(await newSession(sandbox, player)), remembered: true };
  return `${path}?${new URLSearchParams({ [sessionField]: JSON.stringify(session) }).toString()}`;
}

/** A link that hands the session of this player over, as our app does. The client asks before it begins. */
export async function sessionLink(sandbox: Sandbox, player: unknown, path: string) {
  return `${path}?${new URLSearchParams(await newSession(sandbox, player)).toString()}`;
}

/** Opens such a link and agrees to go on as this player. */
export async function comeByLink(page: Page, sandbox: Sandbox, player: unknown, path = '/') {
  await page.goto(await sessionLink(sandbox, player, path));
  await page.getByRole('button', { name: 'Nastavi', exact: true }).click();
}

/** Logs in through the form. What the open client keeps in memory stays, unlike with `loggedIn`. */
export async function logInByForm(page: Page, player: Record<string, unknown>): Promise<void> {
  await page.locator('#navSignInBtn').click();
  await page.locator('#login-username').fill(String(player['username']));
  await page.locator('#login-password').fill(String(player['password']));
  await page.keyboard.press('Enter');
  await expect(page.locator('#navSignInBtn')).toHaveCount(0);
  // The login has an entry in the browser's history. While the client goes back from it, the browser drops a reload.
  await page.waitForFunction(() => !(history.state as { isCover?: boolean } | null)?.isCover);
}
