import { expect, test } from './client.ts';
import { loggedIn } from './players.ts';

test('tokens in an address log the player in and leave the address', async ({ page, sandbox }) => {
  const address = await loggedIn(sandbox, 'demo', '/sr/ponuda');
  await page.goto(address);

  await expect(page).toHaveURL('/sr/ponuda');
  const token = new URLSearchParams(address.split('?')[1]).get('token');
  await expect.poll(() => sandbox.control('socket/clients')).toContainEqual({ token });
});
