/*
 * Checks the operator's rules for gifts and bonuses without a browser page. A test acts as the
 * player through ask and order, sets the scene through sandbox.control, and compares lists,
 * notifications and balances with exact numbers. These rest on the 1000 that a new bettor has, or
 * on the state of demo after a restore. The order of the steps matters: a deposit or a stake
 * counts only for what was there before it, and a stake counts when its ticket is settled or
 * cashed out.
 */
import { randomUUID } from 'node:crypto';
import type { FreeBetAccount } from '../../app/platform/account/balance-records.ts';
import { usableFreeBet } from '../../app/platform/account/free-bet.ts';
import type { Gift, GiftsReply } from '../../app/platform/account/gift-records.ts';
import type { UserNotification } from '../../app/platform/account/notification-records.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import {
  bettorNamed,
  newBettor,
  offerMatches,
  orderOf,
  placeTicket,
  sendMoney,
  type Bettor,
  uuidOf,
} from '../bettor.ts';
import { expect, test, type Sandbox } from '../client.ts';

/**
 * The function ask is taken off the bettor here and in payIn, so it has to work without its object
 * as this.
 */
const giftsOf = ({ ask }: Bettor) => ask<Gift[]>('account/gifts');

/**
 * Grants the gift at once but returns its activation as a function, so that a test can try it at
 * several moments and see the answer change. The fields in gift win over the default name.
 */
async function grant(sandbox: Sandbox, player: Bettor, gift: object): Promise<() => unknown> {
  const granted = { player: player.username, name: 'Gift', ...gift };
  const { uuid } = await sandbox.control('gift/grant', granted);
  return () => player.ask<OvixResponse>(`account/gifts/${String(uuid)}/activation`, {});
}

/**
 * Creates a voucher and redeems it as the player. The new Idempotency-Key makes each call a
 * payment of its own; with the same key, a second one could be taken for a repetition of the
 * first.
 */
async function payIn(sandbox: Sandbox, { ask }: Bettor, amount: number): Promise<void> {
  const { code } = await sandbox.control('qr-voucher/create', { amount });
  await ask(`payments/qr-vouchers/${String(code)}`, {}, { 'Idempotency-Key': randomUUID() });
}

test('a gift for a deposit opens with the next one, and each deposit pays one bonus', async ({
  sandbox,
}) => {
  const player = await newBettor(sandbox);
  const bonuses = [{ id: 1, title: 'Bonus', bonusPercent: 100, maxBonus: 10_000 }];
  await payIn(sandbox, player, 700);
  const activate = await grant(sandbox, player, { giftType: 'LD', bonuses });
  const activateOther = await grant(sandbox, player, { giftType: 'LD', bonuses });

  // Neither the 700 paid in before the grant nor the 500 from another player opens the gift.
  await sendMoney(sandbox, await newBettor(sandbox), player, 500);
  expect(await activate()).toMatchObject({ message: expect.stringMatching(/too small/) });

  await payIn(sandbox, player, 600);
  expect(await activate()).toMatchObject({ ovixResponseStatus: 'OK' });
  // The first gift has used up the deposit of 600, so the second one waits for the next 100.
  expect(await activateOther()).toMatchObject({ message: expect.stringMatching(/too small/) });
  await payIn(sandbox, player, 100);
  expect(await activateOther()).toMatchObject({ ovixResponseStatus: 'OK' });
  const deposits = [{ lastDeposit: { amount: 600 } }, { lastDeposit: { amount: 100 } }];
  expect(await giftsOf(player)).toMatchObject(deposits);
  // 600 and 100 count twice because the bonus of 100% doubles them: 1000 + 700 + 500 + 1200 + 200
  // = 3600.
  expect(await player.balance()).toBe(1000 + 700 + 500 + 2 * 600 + 2 * 100);
});

test('a gift pays its amount once, also when its free spins were started', async ({ sandbox }) => {
  const player = await newBettor(sandbox);
  const bonuses = [{ id: 1, title: 'Both', bonusAmount: 500, fsCampaignId: 'spins-10' }];
  const activate = await grant(sandbox, player, { bonuses });
  await activate();
  const [{ uuid }] = await giftsOf(player);
  await player.ask(`account/gifts/${uuid}/use`, {});
  // The second activation is answered with OK too, so only the balance proves that the 500 came
  // once: 1500 and not 2000.
  expect(await activate()).toMatchObject({ ovixResponseStatus: 'OK' });
  expect(await player.balance()).toBe(1500);
});

test('during a break there is no gift, and what was activated before stays', async ({
  sandbox,
}) => {
  const player = await newBettor(sandbox);
  const { username } = player;
  const names = async () => (await giftsOf(player)).map(({ name }) => name);
  const bonuses = [{ id: 1, title: 'Bonus', bonusAmount: 500 }];
  const activate = await grant(sandbox, player, { bonuses });
  // Both are promotions, but the summary below lists only the one that is not activated yet.
  await grant(sandbox, player, { name: 'Theirs', status: 'ACTIVATED', promotion: true });
  await grant(sandbox, player, { name: 'Promotion', promotion: true });
  const summary = () => player.ask<GiftsReply>('account/gifts/summary');
  expect(await summary()).toMatchObject({ promotions: [{ name: 'Promotion' }] });
  await sandbox.control('ticket/grant-gift', { player: username, amount: 200 });

  await player.ask('account/pause', { type: 'h', value: '24' });

  expect(await names()).toEqual(['Theirs']);
  expect(await summary()).toMatchObject({ state: { count: 1 }, promotions: [] });
  expect(await player.ask('ticket/gift')).toBeNull();
  expect(await activate()).toMatchObject({ message: expect.stringMatching(/^You are excluded/) });
  expect(await player.balance()).toBe(1000);

  // Without the exclusion the break is over. The hidden gifts return in the order of their grants,
  // and the refused activation has not used up the gift.
  await sandbox.control('player/set', { player: username, exclusion: null });
  expect(await names()).toEqual(['Gift', 'Theirs', 'Promotion']);
  expect(await activate()).toMatchObject({ ovixResponseStatus: 'OK' });
});

test('a bonus that unlocks during a break invites to play only after it', async ({ sandbox }) => {
  const player = await newBettor(sandbox);
  const { username } = player;
  await payIn(sandbox, player, 500);
  // The bonus of 500 needs stakes of 5 × 500 = 2500. The player has 1000 + 500 = 1500, so his
  // balance is raised to let one ticket meet the condition.
  await sandbox.control('balance/set', { player: username, amount: 2500 });
  const { codes } = await placeTicket(sandbox, player, 2500);
  await sandbox.control('notification/push', { player: username, title: 'Document accepted' });
  const titles = async () =>
    (await player.ask<UserNotification[]>('account/notifications')).map(({ title }) => title);
  expect(await titles()).toEqual(['Document accepted', 'Welcome bonus']);
  await player.ask('account/pause', { type: 'h', value: '24' });

  for (const match of codes) {
    await sandbox.control('ticket/settle-match', { match, result: '0:1' });
  }
  // The break hides the older invitation as well as the new one about the unlocked bonus.
  expect(await titles()).toEqual(['Document accepted']);
  // He opens the list, which marks as read only what it has shown.
  await player.ask('account/notifications/read', {});
  expect(await player.ask('account/notifications/unread')).toBe(0);

  await sandbox.control('player/set', { player: username, exclusion: null });
  expect(await titles()).toEqual(['Bonus unlocked', 'Document accepted', 'Welcome bonus']);
  // The two that were hidden while he read the list are still unread.
  expect(await player.ask('account/notifications/unread')).toBe(2);
});

test('a stake does not count for a bonus that came after it', async ({ sandbox }) => {
  const player = await newBettor(sandbox);
  const stake = async () => (await placeTicket(sandbox, player, 100)).codes;
  const early = await stake();
  // The first pay-in brings a bonus that unlocks after five times its amount.
  await payIn(sandbox, player, 500);
  for (const match of [...early, ...(await stake())]) {
    await sandbox.control('ticket/settle-match', { match, result: '0:1' });
  }
  // Of the 2500 to be staked, the later 100 is taken off and 2400 are left. If the early ticket
  // counted as well, it would be 2300.
  expect(await player.ask('account/free-bet')).toMatchObject({
    freebetTotalBonusInfo: { freebetBonusInfoList: [{ diff: 2400 }] },
  });
});

test('stakes that meet the conditions of a locked bonus unlock it', async ({ sandbox }) => {
  // Other tests use demo too, and the figures below hold only for the state he starts with.
  await sandbox.restore();
  const player = await bettorNamed(sandbox, 'demo');
  const account = () => player.ask<FreeBetAccount>('account/free-bet');
  const isLeft = async () => (await account()).freebetTotalBonusInfo!.freebetBonusInfoList[0].diff;
  async function stake(payin: number, odds: number[], freeBet = false) {
    const codes = await offerMatches(sandbox, ...odds);
    const placed = await player.order({ ...orderOf(codes, odds, payin), freeBet });
    return { codes, ticket: uuidOf(placed) };
  }
  const settle = (match: number, result: string) =>
    sandbox.control('ticket/settle-match', { match, result });
  const fitting = [1.5, 1.5, 1.5];

  // Each case misses one condition: two matches instead of three, odds of 1.49 below 1.5, a stake
  // from the free bet, and matches that are not played. None of the four stakes of 500 may lower
  // the 5000 that are left.
  for (const { odds, result, freeBet } of [
    { odds: [1.5, 1.5], result: '0:1' },
    { odds: [1.5, 1.5, 1.49], result: '0:1' },
    { odds: fitting, result: '0:1', freeBet: true },
    { odds: fitting, result: 'postponed' },
  ]) {
    const { codes } = await stake(500, odds, freeBet);
    for (const code of codes) await settle(code, result);
  }
  const { codes } = await stake(3000, fitting);
  // The 3000 is staked but not settled, so it does not count yet.
  expect(await isLeft()).toBe(5000);
  // The ticket is lost with the first match, and the second one does not count it again.
  for (const code of codes) await settle(code, '0:1');
  expect(await isLeft()).toBe(2000);
  expect(usableFreeBet(await account())).toBe(300);

  // A cashed-out ticket counts as well. Its 2000.5 passes the 2000 that are left and unlocks 500:
  // the usable free bet grows from 300 to 800, and the next locked bonus, of 1000, shows 2000
  // still to be staked.
  const { ticket } = await stake(2000.5, fitting);
  await player.cashOut((await player.ticket(ticket)).prepaymentToken);
  expect(usableFreeBet(await account())).toBe(800);
  expect((await account()).freebetTotalBonusInfo).toMatchObject({
    totalBlockedAmount: 1000,
    freebetBonusInfoList: [{ bonusAmount: 1000, diff: 2000 }],
  });
  const [news] = await player.ask<UserNotification[]>('account/notifications');
  expect(news).toMatchObject({ title: 'Bonus unlocked' });
});
