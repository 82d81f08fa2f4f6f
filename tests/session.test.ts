/*
 * Follows a player's session from both ends: one that the operator closes must lead the page home
 * and call the logout of the CRM script, and one that arrives as tokens in an address must log in
 * and vanish from there.
 */
import { expect, test } from './client.ts';
import { loggedIn } from './players.ts';

test('a session that ends elsewhere leads home from the pages of the account', async ({
  page,
  sandbox,
}) => {
  const crmCalls = async () =>
    (await sandbox.control('scripts/calls', {})) as unknown as { script: string; call: string }[];
  await page.goto(await loggedIn(sandbox, 'plain', '/sr/profile-details'));
  await expect(page.getByRole('heading', { name: 'Lični podaci' })).toBeVisible();
  await expect.poll(crmCalls).toContainEqual({ script: 'crm.js', call: 'login' });

  await sandbox.control('player/end-session', { player: 'plain' });

  await expect(page).toHaveURL('/sr/pocetna');
  await expect.poll(crmCalls).toContainEqual({ script: 'crm.js', call: 'logout' });
});

test('tokens in an address log the player in and leave the address', async ({ page, sandbox }) => {
  const address = await loggedIn(sandbox, 'demo', '/sr/ponuda');
  await page.goto(address);

  await expect(page).toHaveURL('/sr/ponuda');
  // The token is taken from the address handed to the page, as the page's own address has lost it
  // by now.
  const token = new URLSearchParams(address.split('?')[1]).get('token');
  await expect.poll(() => sandbox.control('socket/clients')).toContainEqual({ token });
});
