import type { Sandbox } from './client.ts';

/** Address that opens the client with this player logged in: `page.goto(await loggedIn(sandbox, "demo"))`. */
export async function loggedIn(sandbox: Sandbox, player: unknown, path = '/'): Promise<string> {
  const tokens = (await sandbox.control('player/log-in', { player })) as Record<string, string>;
  return `${path}?${new URLSearchParams(tokens).toString()}`;
}
