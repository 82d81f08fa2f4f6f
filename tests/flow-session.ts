import type { BrowserContext } from '@playwright/test';

/** Name of the session in the addresses with which a flow begins as a player. */
export const sessionField = 'flow-session';

/**
 * Stores the session from such an address before the client starts, as if the player had logged in on an
 * earlier visit. The client itself would ask him first.
 */
export async function acceptSessions(context: BrowserContext): Promise<void> {
  await context.addInitScript(acceptSession, sessionField);
}

/** The same as the text of a script, for browsers that Playwright does not drive. */
export const sessionScript = (): string => `(${acceptSession.toString()})('${sessionField}');`;

/** Runs in the page. */
function acceptSession(field: string): void {
  const address = new URL(location.href);
  const session = address.searchParams.get(field);
  if (!session) return;
  localStorage.setItem('platform.session', session);
  address.searchParams.delete(field);
  history.replaceState(history.state, '', address);
}
