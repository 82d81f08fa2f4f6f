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
