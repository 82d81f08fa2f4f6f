import { expect, test } from './client.ts';

test('an unreadable address is refused, and the next request answered', async ({ sandbox }) => {
  expect((await fetch(`${sandbox.address}//`)).status).toBe(400);
  expect((await fetch(sandbox.address)).status).toBe(200);
});

test('hosts whose pages are shown may run no scripts', async ({ sandbox }) => {
  const partner = 'https://partner.example';
  await sandbox.control('config/set-property', {
    key: 'outsidePages',
    value: [`${partner}/promo`],
  });

  const policy = (await fetch(sandbox.address)).headers.get('Content-Security-Policy') ?? '';
  const allowed = policy.split('; ').filter((rule) => rule.split(' ').includes(partner));
  expect(allowed.map((rule) => rule.split(' ')[0])).toEqual(['img-src', 'frame-src']);
  await sandbox.restore();
});

test('controls and mailbox open under the names of this machine only', async ({
  request,
  sandbox,
}) => {
  const { port } = new URL(sandbox.address);
  const answers = async (host: string) => {
    const headers = { Host: `${host}:${port}` };
    const mailbox = await request.get(`${sandbox.address}/mailbox`, { headers });
    const control = await request.post(`${sandbox.address}/control/mailbox/list`, {
      headers,
      data: {},
    });
    return [mailbox.status(), control.status()];
  };

  for (const own of ['localhost', '127.0.0.1', '[::1]'])
    expect(await answers(own)).toEqual([200, 200]);
  // Its owner can let this name lead here.
  for (const other of ['rebound.example', 'localhost.example']) {
    expect(await answers(other)).toEqual([403, 403]);
  }
});
