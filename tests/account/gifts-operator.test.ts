import { randomUUID } from 'node:crypto';
import type { Gift, GiftsReply } from '../../app/platform/account/gift-records.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import { newBettor, sendMoney, type Bettor } from '../bettor.ts';
import { expect, test, type Sandbox } from '../client.ts';

const giftsOf = ({ ask }: Bettor) => ask<Gift[]>('account/gifts');

async function grant(sandbox: Sandbox, player: Bettor, gift: object): Promise<() => unknown> {
  const granted = { player: player.username, name: 'Gift', ...gift };
  const { uuid } = await sandbox.control('gift/grant', granted);
  return () => player.ask<OvixResponse>(`account/gifts/${String(uuid)}/activation`, {});
}

async function payIn(sandbox: Sandbox, { ask }: Bettor, amount: number): Promise<void> {
  const { code } = await sandbox.control('qr-voucher/create', { amount });
  await ask(`payments/qr-vouchers/${String(code)}`, {}, { 'Idempotency-Key': randomUUID() });
}

test('a gift for a deposit opens with the next one, and adds to that one alone', async ({
  sandbox,
}) => {
  const player = await newBettor(sandbox);
  const bonuses = [{ id: 1, title: 'Bonus', bonusPercent: 100, maxBonus: 10_000 }];
  const activate = await grant(sandbox, player, { giftType: 'LD', bonuses });

  await sendMoney(sandbox, await newBettor(sandbox), player, 500);
  expect(await activate()).toMatchObject({ message: expect.stringMatching(/too small/) });

  await payIn(sandbox, player, 300);
  await payIn(sandbox, player, 600);
  expect(await activate()).toMatchObject({ ovixResponseStatus: 'OK' });
  await payIn(sandbox, player, 100);
  expect(await giftsOf(player)).toMatchObject([{ lastDeposit: { amount: 600 } }]);
  expect(await player.balance()).toBe(1000 + 500 + 300 + 600 + 600 + 100);
});

test('during a break there is no gift, and what was activated before stays', async ({
  sandbox,
}) => {
  const player = await newBettor(sandbox);
  const { username } = player;
  const names = async () => (await giftsOf(player)).map(({ name }) => name);
  const bonuses = [{ id: 1, title: 'Bonus', bonusAmount: 500 }];
  const activate = await grant(sandbox, player, { bonuses });
  await grant(sandbox, player, { name: 'Theirs', status: 'ACTIVATED' });
  await grant(sandbox, player, { name: 'Promotion', promotion: true });
  await sandbox.control('ticket/grant-gift', { player: username, amount: 200 });

  await player.ask('account/pause', { type: 'h', value: '24' });

  expect(await names()).toEqual(['Theirs']);
  expect(await player.ask<GiftsReply>('account/gifts/summary')).toMatchObject({
    state: { count: 1 },
    promotions: [],
  });
  expect(await player.ask('ticket/gift')).toBeNull();
  expect(await activate()).toMatchObject({ message: expect.stringMatching(/^You are excluded/) });
  expect(await player.balance()).toBe(1000);

  await sandbox.control('player/set', { player: username, exclusion: null });
  expect(await names()).toEqual(['Gift', 'Theirs', 'Promotion']);
  expect(await activate()).toMatchObject({ ovixResponseStatus: 'OK' });
});
