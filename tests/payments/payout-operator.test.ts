/*
 * Checks the rules for withdrawals at the level of requests, with no page open. request and cancel
 * take a new Idempotency-Key unless a test passes one, which separates the repetition of an order
 * from another order. After each step, account tells what is free and what is reserved, and so
 * shows whether money moved once, twice or not at all. The end of a withdrawal comes from
 * sandbox.control, or from the forms that an ATM and a bank would send.
 */
import { randomUUID } from 'node:crypto';
import { DatabaseSync } from 'node:sqlite';
import { request as playwrightRequest } from '@playwright/test';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import type { WithdrawalRequestReply } from '../../app/platform/payments/withdrawal-records.ts';
import { MoneyResults } from '../../sandbox/account/money-results.ts';
import { newBettor, sendMoney, type Bettor } from '../bettor.ts';
import { expect, test } from '../client.ts';

const request = ({ ask }: Bettor, fields: object = {}, id: string = randomUUID()) =>
  ask<WithdrawalRequestReply>(
    'payments/withdrawals',
    {
      origin: 'PAYOUT_BETTING_SHOP',
      amount: '600.10',
      locationCode: '101',
      account: '',
      ...fields,
    },
    { 'Idempotency-Key': id },
  );

const cancel = ({ ask }: Bettor, id: string = randomUUID()) =>
  ask<OvixResponse>('payments/withdrawals/cancellations', {}, { 'Idempotency-Key': id });

/**
 * A new player has [1000, 0]. A reservation of 600.10 makes it [399.9, 600.1], so the sum stays
 * the same until the withdrawal ends.
 */
const account = async ({ ask }: Bettor) => {
  const { balance, reserved } = await ask<Record<string, number>>('account/balance');
  return [balance, reserved];
};

test('the result of a movement is told to its player only, and to the browser of his order', async ({
  request: browser,
  sandbox,
}) => {
  const [player, other] = [await newBettor(sandbox), await newBettor(sandbox)];
  const { token } = await sandbox.control('player/log-in', { player: player.username });
  const id = randomUUID();
  // Sends with the cookies of the given request context and always with the same id. A session
  // token goes along only if the caller adds it.
  const send = async (from: typeof browser, path: string, headers = {}) => {
    const data = { origin: 'PAYOUT_BETTING_SHOP', amount: 600, locationCode: '101', account: '' };
    const options = { data, headers: { 'Idempotency-Key': id, ...headers } };
    const response = await from.post(`${sandbox.address}/ovix/payments/${path}`, options);
    return { status: response.status(), text: await response.text() };
  };
  await browser.get(sandbox.address);
  const order = await send(browser, 'withdrawals', { Authorization: `Bearer ${String(token)}` });
  const { code } = JSON.parse(order.text) as WithdrawalRequestReply;
  expect(code).toMatch(/^\d{4} \d{4}$/);

  const ask = 'payments/withdrawals/result';
  const key = { 'Idempotency-Key': id };
  expect(await player.ask(ask, {}, key), 'on another device').toMatchObject({ code });
  // No token is sent this time. The browser that placed the order still gets the very same answer,
  // word for word.
  expect(await send(browser, 'withdrawals/result'), 'after the session').toMatchObject({
    status: 200,
    text: order.text,
  });
  // A fresh context shares nothing with the browser but the id, and knowing the id alone must not
  // be enough.
  const stranger = await playwrightRequest.newContext();
  expect((await send(stranger, 'withdrawals/result')).status).toBe(401);
  await stranger.dispose();
  // Every address with the id would repeat the answer.
  for (const path of [ask, 'payments/withdrawals', 'payments/transfers/result']) {
    // toEqual allows nothing beside the message, so no code or amount of the first player can slip
    // into the reply.
    expect(await other.ask(path, { origin: 'PAYOUT_ATM', amount: 100 }, key)).toEqual({
      message: 'This movement belongs to another player',
    });
  }
});

test('what is decided at once about a movement is stored before the next request', () => {
  const results = new MoneyResults(new DatabaseSync(':memory:'));
  // The result is not awaited on purpose: find on the next line has to see it already, without a
  // turn of the event loop in between.
  void results.once('movement', () => 'never arrived');
  expect(results.find('movement')).toBe('never arrived');
});

test.describe('a withdrawal', () => {
  test('reserves its amount once, and gives it back once', async ({ sandbox }) => {
    const player = await newBettor(sandbox);
    const [id, cancelId] = [randomUUID(), randomUUID()];

    // Twenty requests at once, then a question for the result and a late repetition, all with one
    // id. The 22 replies have to be identical, and 600.10 is reserved once.
    const replies = await Promise.all(Array.from({ length: 20 }, () => request(player, {}, id)));
    replies.push(
      await player.ask('payments/withdrawals/result', {}, { 'Idempotency-Key': id }),
      await request(player, {}, id),
    );

    expect(replies[0].code).toMatch(/^\d{4} \d{4}$/);
    expect(new Set(replies.map((reply) => JSON.stringify(reply))).size).toBe(1);
    expect(await account(player)).toEqual([399.9, 600.1]);
    // This call has a new id and so counts as another withdrawal, which is refused while the first
    // is open.
    expect((await request(player, { amount: 100 })).msg).toMatch(/^Another withdrawal/);

    // Twenty cancellations with one key count as one. The next has a new key and finds nothing to
    // cancel, and the balance must be back at 1000 and not above it.
    await Promise.all(Array.from({ length: 20 }, () => cancel(player, cancelId)));
    expect((await cancel(player)).ovixResponseStatus).toBe('ERROR');
    expect(await account(player)).toEqual([1000, 0]);
  });

  test('has its code among the notifications until it is cancelled', async ({ sandbox }) => {
    const player = await newBettor(sandbox);
    const news = () => player.ask('account/notifications');

    // The amounts are 600.10 and 600, so the title is compared up to the comma only.
    for (const { fields, place } of [
      { fields: {}, place: 'betting shop Beograd, Bulevar kralja Aleksandra 214' },
      { fields: { origin: 'PAYOUT_ATM', amount: 600 }, place: 'at an ATM' },
    ]) {
      const { code } = await request(player, fields);
      expect(await news()).toMatchObject([
        { title: expect.stringMatching(/^Code for withdrawing 600,/), body: `${code}, ${place}` },
      ]);
      // Without this, the order of the second turn would be refused as another withdrawal.
      await cancel(player);
      expect(await news()).toEqual([]);
    }
  });

  test('that was asked about before it arrived can no longer begin', async ({ sandbox }) => {
    const player = await newBettor(sandbox);
    const id = randomUUID();

    // The question settles the fate of the id. If the late request were still accepted, money
    // would be reserved for a player who has been told that nothing arrived.
    await player.ask('payments/withdrawals/result', {}, { 'Idempotency-Key': id });

    expect((await request(player, {}, id)).msg).toMatch('never reached us');
    expect(await account(player)).toEqual([1000, 0]);
  });

  // 1000.01 is one hundredth above the balance, and 99 lies just below the least amount. In the
  // patterns, \s also matches the no-break space before the currency.
  for (const { name, fields, text } of [
    { name: 'nothing', fields: { amount: '0.00' }, text: /^Enter an amount/ },
    { name: 'less than nothing', fields: { amount: -500 }, text: /^Enter an amount/ },
    { name: 'more than the balance', fields: { amount: 1000.01 }, text: /1.000,00\sRSD on your/ },
    {
      name: 'money at no shop',
      fields: { locationCode: '7' },
      text: /^This betting shop does not/,
    },
    { name: 'too little', fields: { amount: 99 }, text: /from 100,00\sRSD to/ },
  ]) {
    test(`of ${name} is refused`, async ({ sandbox }) => {
      const player = await newBettor(sandbox);

      const { status, msg } = await request(player, fields);

      expect(status).toBe('ERROR');
      expect(msg).toMatch(text);
      expect(await account(player)).toEqual([1000, 0]);
    });
  }

  for (const { result, left } of [
    { result: 'paid', left: 399.9 },
    { result: 'refused', left: 1000 },
  ]) {
    test(`ends when it is ${result}`, async ({ sandbox }) => {
      for (const isWithoutBlocking of [true, false]) {
        const key = 'ENABLE_WITHDRAWAL_WITHOUT_BLOCKING_FUNDS';
        await sandbox.control('config/set-parameter', { key, value: String(isWithoutBlocking) });
        const player = await newBettor(sandbox);
        await request(player);
        // Without blocking, the balance stays whole until the decision. With it, 600.10 is set
        // aside at once. Both ways have to end at the same balance.
        expect(await account(player)).toEqual(isWithoutBlocking ? [1000, 0] : [399.9, 600.1]);

        await sandbox.control('withdrawal/decide', { player: player.username, result });

        expect(await account(player)).toEqual([left, 0]);
        expect((await cancel(player)).message).toMatch('You have no withdrawal');
        expect(await player.ask('account/withdrawal')).toBeNull();
      }
    });
  }

  test('whose cash the player holds is owed, though he has sent the money on', async ({
    sandbox,
  }) => {
    const key = 'ENABLE_WITHDRAWAL_WITHOUT_BLOCKING_FUNDS';
    // Nothing is reserved in this mode, so the 900 stay free to be sent on while the ATM already
    // hands them out.
    await sandbox.control('config/set-parameter', { key, value: true });
    const [player, friend] = [await newBettor(sandbox), await newBettor(sandbox)];
    const { code } = await request(player, { origin: 'PAYOUT_ATM', amount: 900 });
    // Sends the form of the ATM with the same code each time and returns the text of the status
    // element, or undefined if there is none.
    const atm = async (fields: Record<string, string>) => {
      const body = new URLSearchParams({ withdrawal: code!, answer: 'paid', ...fields });
      const response = await fetch(`${sandbox.outsideAddress}/atm`, { method: 'POST', body });
      return /role="status">(.*?)</.exec(await response.text())?.[1];
    };

    // The cash is out but not yet reported. Sending 900 to the friend leaves 100, and the report
    // then takes 900 more, which gives -800.
    await atm({ late: 'on' });
    await sendMoney(sandbox, player, friend, 900);
    expect(await atm({})).toBe('Paid out: 900,00\u00a0RSD');

    expect(await account(player)).toEqual([-800, 0]);
    expect(await account(friend)).toEqual([1900, 0]);
    // The 500 go against the debt: -800 becomes -300.
    await sendMoney(sandbox, friend, player, 500);
    expect(await account(player), 'a debt can be paid in parts').toEqual([-300, 0]);
    await sandbox.restore();
  });

  test('to a bank is booked once, however late and often the bank reports', async ({ sandbox }) => {
    const player = await newBettor(sandbox);
    const own = { player: player.username, number: '160000000012345654', status: 'IN_PROGRESS' };
    const order = { origin: 'PAYOUT_BANK_ACCOUNT', account: own.number };
    // The same order is sent twice, and only the status of the account differs: IN_PROGRESS is
    // refused, VERIFIED is accepted.
    await sandbox.control('bank-account/set', own);
    expect((await request(player, order)).msg).toMatch('cannot pay to this account');
    await sandbox.control('bank-account/set', { ...own, status: 'VERIFIED' });
    const { uuid } = await request(player, order);
    const report = async (fields: Record<string, string>) => {
      const body = new URLSearchParams({ withdrawal: uuid!, ...fields });
      const response = await fetch(`${sandbox.outsideAddress}/payouts`, { method: 'POST', body });
      return /role="status">(.*?)</.exec(await response.text())?.[1];
    };

    // The bank has paid but holds its report back, so the 600.10 are still reserved further down.
    await report({ answer: 'paid', late: 'on' });
    // Once the bank has paid, neither a repeated payment nor a refusal may change anything.
    const again: Record<string, string>[] = [{ answer: 'paid', late: 'on' }, { answer: 'refused' }];
    for (const fields of again) {
      expect(await report(fields)).toMatch('has this money already');
    }
    expect(await account(player)).toEqual([399.9, 600.1]);
    await report({ answer: 'paid' });

    // The operator has booked the payment by now. A refusal that comes after it must not bring the
    // 600.10 back.
    expect(await report({ answer: 'refused' })).toMatch('knows this already');
    expect(await account(player)).toEqual([399.9, 0]);
  });
});
