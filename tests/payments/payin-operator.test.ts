/*
 * Calls the operator's pay-in interfaces without a browser and checks when money is booked,
 * refused or sent back. A player asks with his own session, mostly under an Idempotency-Key, while
 * banks, shops and card pages are played through the sandbox's outside address or its control
 * commands. A new player has 1000, so the expected balances are that sum plus what was booked.
 * Tests that start the operator anew must go on with the sandbox of the latest start.
 */
import { constants, createPublicKey, publicEncrypt, randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import type { FreeBetAccount } from '../../app/platform/account/balance-records.ts';
import { usableFreeBet } from '../../app/platform/account/free-bet.ts';
import type { Gift } from '../../app/platform/account/gift-records.ts';
import type { PlayerReply, RegistrationReply } from '../../app/platform/account/player-records.ts';
import type { PayInReply } from '../../app/platform/payments/deposit-records.ts';
import type { MonriPayment } from '../../app/platform/payments/monri-records.ts';
import type { PaytenSessionReply } from '../../app/platform/payments/payten-records.ts';
import type { TransactionsInfo } from '../../app/platform/payments/transaction-records.ts';
import type {
  TransferConfirmation,
  TransferReply,
} from '../../app/platform/payments/transfer-records.ts';
import { type Bettor, bettorNamed, bettorWith, newBettor, solveCaptcha } from '../bettor.ts';
import { cards } from '../card-payments.ts';
import { expect, test, type Sandbox } from '../client.ts';
import { LastingOperator } from '../lasting-operator.ts';

/**
 * The code is up to twelve digits cut from a random fraction: 0.123456789012345 gives
 * 123456789012. The PIN stays a string, because its leading zeros count.
 */
async function newVoucher(sandbox: Sandbox, amount = 500) {
  const code = String(Math.random()).slice(2, 14);
  await sandbox.control('voucher/create', { code, pin: '0042', amount });
  return { code, pin: '0042' };
}

/**
 * Each call gets a fresh id unless one is passed, so by default it is a new attempt. Passing the
 * same id again makes it a repetition of the same request.
 */
const activate = ({ ask }: Bettor, voucher: object, id: string = randomUUID()) =>
  ask<PayInReply>('payments/vouchers', voucher, { 'Idempotency-Key': id });

test.describe('a voucher', () => {
  test('pays once, and tells its own player later that it was used', async ({ sandbox }) => {
    const [player, other] = [await newBettor(sandbox), await newBettor(sandbox)];
    const voucher = await newVoucher(sandbox, 100.1);
    const id = randomUUID();

    // Twenty requests at once under one id must act as one: the voucher pays a single time, and
    // each request gets the same answer, which the set of size 1 below proves.
    const answers = await Promise.all(
      Array.from({ length: 20 }, () => activate(player, voucher, id)),
    );
    // Puts a blank after each group of four digits, as a player may copy it from paper:
    // 123456789012 becomes "1234 5678 9012 ". It must still be recognised as the same voucher.
    const typedAgain = { ...voucher, code: voucher.code.replace(/(....)/g, '$1 ') };
    // More often than a wrong PIN can be tried.
    for (let time = 0; time < 7; time++) await activate(player, typedAgain);
    // The eighth attempt with a fresh id. It must still tell what became of the voucher, so these
    // repetitions may not count as wrong PINs.
    const later = await activate(player, typedAgain);

    expect(answers[0]).toMatchObject({ ovixResponseStatus: 'OK', data: { amount: 100.1 } });
    expect(new Set(answers.map((answer) => JSON.stringify(answer))).size).toBe(1);
    expect(later.ovixResponseStatus).toBe('ERROR');
    expect(later.message).toMatch(/^You have used this voucher already: 100,10\sRSD was paid/);
    // 1000 + 100.1, so none of the 28 requests after the first has paid again.
    expect(await player.balance()).toBe(1100.1);
    // Another player learns that the voucher is used, but neither the amount nor who had it.
    expect(await activate(other, voucher)).toMatchObject({
      ovixResponseStatus: 'ERROR',
      message: 'This voucher has been used already.',
    });
  });

  test('stays valid after a wrong PIN, and after a refusal by a limit', async ({ sandbox }) => {
    const player = await newBettor(sandbox);
    const voucher = await newVoucher(sandbox);

    // Without its leading zeros the PIN is wrong: 42 is not taken for 0042.
    const wrong = await activate(player, { ...voucher, pin: '42' });
    // The voucher's 500 alone would fit under 1100, so the refusal relies on money that already
    // counts for the day.
    await player.ask('account/limits', { type: 'deposite', period: 'daily', amount: '1100' });
    const limited = await activate(player, voucher);

    expect([wrong, limited].map((reply) => reply.ovixResponseStatus)).toEqual(['ERROR', 'ERROR']);
    expect(await player.balance()).toBe(1000);
    // A different player takes the voucher, since the limit still holds for the first one. His
    // success shows that neither refusal used it up.
    const paid = await activate(await newBettor(sandbox), voucher);
    expect(paid.ovixResponseStatus).toBe('OK');
  });

  test('cannot be had by guessing its PIN', async ({ sandbox }) => {
    const [thief, owner] = [await newBettor(sandbox), await newBettor(sandbox)];
    const voucher = await newVoucher(sandbox);
    // From a place of his own: the tests that follow pay in with vouchers as well.
    const guess = (typed: object) => {
      const headers = { 'X-Forwarded-For': '10.0.0.1', 'Idempotency-Key': randomUUID() };
      return thief.ask<PayInReply>('payments/vouchers', typed, headers);
    };
    // Tries the PINs 0000 to 0041 and stops just before the right one, so no guess in the loop can
    // succeed.
    for (let pin = 0; pin < 42; pin++) {
      // Blanks in the code do not make it another voucher.
      const code = ' '.repeat(pin) + voucher.code;
      await guess({ code, pin: String(pin).padStart(4, '0') });
    }

    // Even the right PIN is refused by now, otherwise guessing could simply go on. The owner, who
    // asks without the forwarded address, is not held up by it.
    expect((await guess(voucher)).message).toMatch(/^Too many attempts/);
    expect((await activate(owner, voucher)).ovixResponseStatus).toBe('OK');
  });
});

const account = '160000000071522347';

/** Pays at the bank, at a shop or with VCash, or lets them report a payment. */
async function pay(sandbox: Sandbox, player: Bettor, path: string, fields: object = {}) {
  // The outside world knows a player by this code, not by his username or session, so it is asked
  // for first.
  const { userInfo } = await player.ask<{ userInfo: { code: string } }>('account/player');
  // The given fields come last and replace the defaults. Passing a payment id makes a later call
  // report the same payment, while without one each call is a new payment.
  const order = {
    payment: randomUUID(),
    player: userInfo.code,
    amount: '100,10',
    account,
    ...fields,
  };
  const body = new URLSearchParams(order);
  const response = await fetch(sandbox.outsideAddress + path, { method: 'POST', body });
  // Picks the text of the status element up to the next tag. The result is undefined when the page
  // has no such element.
  return /role="status">(.*?)</.exec(await response.text())?.[1];
}

test.describe('money that is paid', () => {
  for (const path of ['/bank', '/shop-desk', '/vcash']) {
    test(`at ${path} is booked once, however late and often it is reported`, async ({
      sandbox,
    }) => {
      const player = await newBettor(sandbox);
      const payment = randomUUID();

      // With late set, the payment is made but not yet reported, so the balance must stay at 1000
      // until the calls below report the same payment id.
      await pay(sandbox, player, path, { payment, late: 'on' });
      expect(await player.balance()).toBe(1000);
      // Three reports at the same time, so that a check for duplicates which is not atomic would
      // show as 1200.2 or more instead of 1100.1.
      await Promise.all([1, 2, 3].map(() => pay(sandbox, player, path, { payment })));
      expect(await player.balance()).toBe(1100.1);
    });
  }

  test('goes back when it cannot be booked', async ({ sandbox }) => {
    const player = await newBettor(sandbox);
    const limit = { type: 'deposite', period: 'daily', amount: '1000' };
    await player.ask('account/limits', limit);

    // The payments run one after the other, so the order of the answers is fixed: one over the
    // deposit limit, one to an unknown account, one for an unknown player code.
    const news = [
      await pay(sandbox, player, '/shop-desk'),
      await pay(sandbox, player, '/bank', { account: '265000000000000000' }),
      await pay(sandbox, player, '/vcash', { player: '1' }),
    ];

    expect(news).toEqual([
      expect.stringMatching(/sends the money back: .* deposit limit/),
      ...Array<unknown>(2).fill(expect.stringMatching('does not know this number')),
    ]);
    expect(await player.balance()).toBe(1000);
    // An array given to toMatchObject must match in length too, so exactly one message is
    // expected. The two payments with an unknown number belong to no player who could be told.
    expect(await player.ask('account/notifications')).toMatchObject([
      { body: expect.stringMatching(/^We are sending 100,10\sRSD back to you\. .* deposit limit/) },
    ]);
  });
});

/** Registers somebody who names the code of the player who has invited him. */
function register({ ask }: Bettor, email: string, referralUserCode: string) {
  // Goes through the session of whoever is passed in; the new account is identified by the email
  // in the form.
  const form = { email, password: 'Plavi-voz-72', rePassword: 'Plavi-voz-72' };
  const consents = { smsNotification: false, emailNotification: false, acceptPhoneCalls: false };
  return ask<RegistrationReply>('account/registration/first-step', {
    ...form,
    ...consents,
    politician: false,
    termsAndConditions: true,
    referralUserCode,
  });
}

/** A player who has named the code of the other one when he registered. */
async function invitedBy(host: Bettor, sandbox: Sandbox): Promise<Bettor> {
  const { userInfo } = await host.ask<PlayerReply>('account/player');
  const email = `${randomUUID()}@sorvanqwel.example`;
  await register(host, email, userInfo.code);
  // Clears the registration status instead of walking through the remaining steps. A player with
  // status 1 or 4 is refused when he pays in, as the tests of barred players below show.
  await sandbox.control('player/set', { player: email, registrationStatus: null });
  return bettorNamed(sandbox, email);
}

/**
 * Gives null without a free bet account, otherwise a pair of its balance and the part that can be
 * used now.
 */
const freeBet = async ({ ask }: Bettor) => {
  const account = await ask<FreeBetAccount | null>('account/free-bet');
  return account && [Number(account.balance), usableFreeBet(account)];
};

test('the first pay-in counts twice, and rewards the friend who has invited the player', async ({
  sandbox,
}) => {
  const host = await newBettor(sandbox);
  const player = await invitedBy(host, sandbox);

  // A pay-in of 499 is too small to earn anything, and it does not use up the chance either: the
  // 600 that follows still counts as the first.
  await pay(sandbox, player, '/shop-desk', { amount: '499' });
  expect([await freeBet(player), await freeBet(host)]).toEqual([null, null]);

  const payment = randomUUID();
  // The first 600, the same payment reported again, and then a new payment of 600. Money is booked
  // for the first and the last, but only the first earns a free bet.
  for (const next of [payment, payment, randomUUID()]) {
    await pay(sandbox, player, '/shop-desk', { amount: '600', payment: next });
  }
  expect(await player.balance()).toBe(499 + 600 + 600);
  // The player gets 600 for his pay-in and 300 for having been invited, which makes 900. The host
  // gets 300. Had the third report counted as well, the player would have more.
  expect([await freeBet(player), await freeBet(host)]).toEqual([
    [900, 300],
    [300, 300],
  ]);

  // He had money before, but has never paid in.
  await pay(sandbox, host, '/shop-desk', { amount: '600' });
  // The host's own first pay-in adds 600 to the 300 he had. What can be used stays at 300.
  expect(await freeBet(host)).toEqual([900, 300]);
});

test('the demo players have paid in before, as their gifts and their history say', async ({
  sandbox,
}) => {
  // Starts from the untouched demo data, since an earlier pay-in by these players would hide
  // whether their history already holds one.
  await sandbox.restore();
  for (const name of ['demo', 'plain']) {
    const player = await bettorNamed(sandbox, name);
    const before = await freeBet(player);
    await pay(sandbox, player, '/shop-desk', { amount: '600' });
    // An unchanged free bet means that this 600 was not taken for a first pay-in.
    expect(await freeBet(player), name).toEqual(before);
  }

  // Restored once more, because the 600 just paid in would now be the latest transaction instead
  // of the one that the gift names.
  await sandbox.restore();
  const player = await bettorNamed(sandbox, 'demo');
  const [{ lastDeposit }] = await player.ask<Gift[]>('account/gifts');
  const { transactionsWithCount } = await player.ask<TransactionsInfo>(
    'payments/transactions/pages?transactionType=T',
  );
  const [last] = transactionsWithCount!.transactions!;
  expect(last).toMatchObject({ transactionType: 'IN', amount: lastDeposit!.amount });
  // The transaction carries its time in milliseconds and the gift carries it as text, so the text
  // is parsed before they are compared.
  expect(last.transactionDate).toBe(Date.parse(lastDeposit!.depositDate));
});

test('nobody invites himself', async ({ sandbox }) => {
  const visitor = await newBettor(sandbox);
  const email = `${randomUUID()}@sorvanqwel.example`;
  // Registers once to get a code of his own. The second attempt below names that code with the
  // same email and must be answered as if the code did not exist.
  await register(visitor, email, '');
  const { code } = await sandbox.control('player/show', { player: email });

  const again = await register(visitor, email, String(code));

  expect(again.data).toEqual({ selectorId: expect.stringMatching(/^We do not know this code/) });
});

test('what a friend earns him during a break, a player gets once when the break is over', async () => {
  const operator = new LastingOperator();
  try {
    let sandbox = await operator.start();
    const { username, ...host } = await newBettor(sandbox);
    const friend = await invitedBy({ username, ...host }, sandbox);
    // Reads the sandbox variable when it is called, so after the restart it changes the player at
    // the new operator and not at the stopped one.
    const change = (fields: object) =>
      sandbox.control('player/set', { player: username, ...fields });
    await change({ pause: { en: 'Your account is paused.' } });
    await pay(sandbox, friend, '/shop-desk', { amount: '600' });

    // The friend's pay-in happened before this restart, so the reward that the host is owed must
    // survive it.
    sandbox = await operator.start();
    const back = await bettorNamed(sandbox, username);
    // The operator ends his break, but the player has begun one of his own.
    await change({ pause: null, exclusion: { until: Date.now() + 3000 } });
    // One second of the three is left, so the reward must still be held back although the
    // operator's own pause has ended.
    await wait(2000);
    expect(await freeBet(back)).toBeNull();

    await expect.poll(() => freeBet(back)).toEqual([300, 300]);
    // Waits on after the reward has come, so that a second one would show as 600. The single
    // notification below checks the same.
    await wait(1500);
    expect(await freeBet(back)).toEqual([300, 300]);
    expect(await back.ask('account/notifications')).toMatchObject([{ title: 'Gather the team' }]);
  } finally {
    await operator.remove();
  }
});

/** Begins a pay-in of 400, which the player then confirms with the app of his bank. */
async function beginPayIn({ ask }: Bettor) {
  // The headers are handed back with the payment, because its result is asked for later under the
  // same key.
  const headers = { 'Idempotency-Key': randomUUID() };
  const { data: uuid } = await ask<{ data: string }>(
    'ips/deposit/create.json?depositAmount=400',
    {},
    headers,
  );
  return { headers, uuid };
}

// Both cases run the same steps. Without an exclusion the late 400 makes 1400; an exclusion
// without an end is permanent, so the money goes back and the balance stays at 1000.
for (const { name, exclusion, balance, news } of [
  { name: 'is booked once', exclusion: null, balance: 1400, news: /^400,00\sRSD$/ },
  {
    name: 'goes back during a break',
    exclusion: { until: null },
    balance: 1000,
    news: /^We are sending 400,00\sRSD back to you\. You are excluded from play permanently\./,
  },
]) {
  test(`a payment that the bank reports late ${name}, and is told`, async ({ sandbox }) => {
    const player = await newBettor(sandbox);
    const { headers, uuid } = await beginPayIn(player);
    const payCode = async () => {
      const body = new URLSearchParams({ amount: '400' });
      await fetch(`${sandbox.outsideAddress}/ips/pay/${uuid}`, { method: 'POST', body });
    };
    // Set before the player pays, so that his payment goes through at the bank while no answer
    // arrives.
    await sandbox.control('deposit/set-next', { method: 'ips', result: 'no-answer' });
    await payCode();
    await sandbox.control('sandbox/set-clock', { offsetMs: 16 * 60_000 });

    const result = await player.ask<PayInReply>('payments/deposits/result', {}, headers);
    expect(result.ovixResponseStatus).toBe('ERROR');
    // After 16 minutes the payment counts as failed for the player, but the bank may have the
    // money, so the message must not say that nothing was charged.
    expect(result.message).not.toContain('nothing was charged');
    // The same code is paid a second time after the failure. The balance checked at the end allows
    // for one booking of 400 at most.
    await payCode();
    await sandbox.control('player/set', { player: player.username, exclusion });
    // The report is sent twice, so a booking or a return of the money that is repeated would show
    // in the balance or as a second notification.
    for (let report = 0; report < 2; report++) {
      await sandbox.control('deposit/finish', { uuid, paid: true });
    }

    expect(await player.balance()).toBe(balance);
    expect(await player.ask('account/notifications')).toMatchObject([
      { body: expect.stringMatching(news) },
    ]);
    await sandbox.restore();
  });
}

test('only its provider ends a payment, and his money is booked after a failure too', async ({
  sandbox,
}) => {
  const player = await newBettor(sandbox);
  const { headers, uuid } = await beginPayIn(player);
  const result = () => player.ask<PayInReply | null>('payments/deposits/result', {}, headers);

  // The amount is in hundredths: 40 000 stands for the 400 of the payment.
  const declined = { status: 'declined', amount: 40_000, order_number: uuid };
  // The payment was begun as an instant payment, so neither a cancellation by way of Monri nor a
  // confirmation at AllSecure may settle it. Its result stays null and the balance stays at 1000.
  await player.ask('payments/monri/cancellations', { orderNumber: uuid, result: declined });
  const body = new URLSearchParams({ answer: 'yes' });
  await fetch(`${sandbox.outsideAddress}/allsecure/confirm/${uuid}`, { method: 'POST', body });
  expect([await result(), await player.balance()]).toEqual([null, 1000]);

  await sandbox.control('deposit/finish', { uuid, paid: false });
  expect(await result()).toMatchObject({ message: 'Your bank has declined the payment.' });
  // A failure is not final: the provider's later report of success still books the 400, and the
  // repeated report adds nothing.
  for (let report = 0; report < 2; report++) {
    await sandbox.control('deposit/finish', { uuid, paid: true });
  }
  expect(await player.balance()).toBe(1400);
  expect(await player.ask('account/notifications')).toMatchObject([
    { body: expect.stringMatching(/^400,00\sRSD$/) },
  ]);
});

test('money that a bank has taken is booked, whatever else its id was sent for', async ({
  sandbox,
}) => {
  const player = await newBettor(sandbox);
  const { headers, uuid } = await beginPayIn(player);
  // Asks for a withdrawal under the key that belongs to the pay-in. This must not spoil the key,
  // or the money the bank reports next would be lost to the player.
  await player.ask('payments/withdrawals/result', {}, headers);
  expect(await sandbox.control('deposit/finish', { uuid, paid: true })).toEqual({ state: 'paid' });
  expect(await player.balance()).toBe(1400);
});

test('a card page pays nothing without a card, or with one that its bank declines', async ({
  sandbox,
}) => {
  const player = await newBettor(sandbox);
  const order = { amount: '2000', saveCard: false, appPlatform: 'mobile-web' };
  const { OvixResponse } = await player.ask<PaytenSessionReply>('payments/payten/sessions', order);
  const { sessionToken, depositUuid } = OvixResponse!.data!;
  const headers = { 'Idempotency-Key': randomUUID() };
  await player.ask('payments/payten/confirmations', { sessionToken }, headers);
  const send = async (page: string, fields: Record<string, string>) => {
    const body = new URLSearchParams(fields);
    const address = `${sandbox.outsideAddress}/payten/${page}/${sessionToken}`;
    return (await fetch(address, { method: 'POST', body })).status;
  };
  const state = async () =>
    (await player.ask<{ status?: number }>(`payments/deposits/${depositUuid}`)).status;

  // The entries are evaluated from left to right, so the state is read after the answer was sent.
  // A yes before any card was entered is refused with 409 and leaves the payment without a status.
  expect([await send('answers', { answer: 'yes' }), await state()]).toEqual([409, undefined]);
  await send('card-page', { encryptedData: await encrypt(sandbox, { digits: cards.declined }) });
  // Now a card is known, so the answer is accepted with 200, but the bank declines it: the payment
  // ends with status 1 and the balance does not move.
  expect([await send('answers', { answer: 'yes' }), await state()]).toEqual([200, 1]);
  expect(await player.balance()).toBe(1000);
});

test('no payment is begun outside of the limits of its way', async ({ sandbox }) => {
  const player = await newBettor(sandbox);
  const begin = (path: string, body: object = {}) =>
    player.ask(path, body, { 'Idempotency-Key': randomUUID() });
  // Three amounts that are too small and one that is too large, each tried with all four ways. The
  // label in the check names the way and the amount that failed.
  for (const amount of ['0', '0.01', '5', '9999999']) {
    const order = { amount, saveCard: false, appPlatform: 'pwa' };
    const answers = {
      IPS: await begin(`ips/deposit/create.json?depositAmount=${amount}`),
      AllSecure: await begin(`allsecure/debit.json?amount=${amount}&transactionToken=none`),
      Payten: await begin('payments/payten/sessions', order),
      Monri: await begin('payments/monri/sessions', order),
    };
    for (const [way, answer] of Object.entries(answers)) {
      expect(JSON.stringify(answer), `${way}, ${amount}`).toContain('This amount is not valid.');
    }
  }
});

test.describe('a card payment goes on although the operator starts anew at each step', () => {
  // One after the other, because the operator ends with the last one.
  test.describe.configure({ mode: 'default' });
  // Shared by the tests of this group and removed after the last one, so what is stored lasts
  // across the restarts within a test.
  const operator = new LastingOperator();
  test.afterAll(() => operator.remove());
  const headers = { 'Idempotency-Key': randomUUID() };

  /** The operator starts anew, and the player of an open session goes on. */
  const restart = async ({ username, token }: { username: string; token: string }) => {
    const sandbox = await operator.start();
    return { sandbox, player: bettorWith(sandbox, username, token) };
  };
  const logIn = async () => {
    const sandbox = await operator.start();
    const { username } = await newBettor(sandbox);
    const { token } = await sandbox.control('player/log-in', { player: username });
    return { username, token: String(token) };
  };

  test('with Payten, whose card page then leads back to the client', async () => {
    const session = await logIn();
    let { sandbox, player } = await restart(session);
    const order = { amount: '2000', saveCard: false, appPlatform: 'mobile-web' };
    const { OvixResponse } = await player.ask<PaytenSessionReply>(
      'payments/payten/sessions',
      order,
    );
    const payment = OvixResponse!.data!;
    const encryptedData = await encrypt(sandbox, { digits: cards.asks });

    // The parentheses are needed, as a statement that begins with a brace would be read as a
    // block.
    ({ sandbox, player } = await restart(session));
    expect(await player.ask('payments/payten/confirmations', payment, headers)).toBeNull();
    const send = async (page: string, fields: Record<string, string>) => {
      const answer = await fetch(
        `${sandbox.outsideAddress}/payten/${page}/${payment.sessionToken}`,
        {
          method: 'POST',
          // The client leads the player to the card page, which then sends his answer itself.
          headers: page === 'card-page' ? { Origin: 'https://client.example' } : {},
          body: new URLSearchParams(fields),
        },
      );
      return answer.text();
    };
    ({ sandbox } = await restart(session));
    // This card makes the bank ask for a confirmation, so the page has to offer the yes that the
    // next step sends.
    expect(await send('card-page', { encryptedData })).toContain('value="yes"');
    ({ sandbox, player } = await restart(session));
    // The answer is sent without an Origin header and after another restart, so the address to
    // return to must have been kept from the card page step.
    expect(await send('answers', { answer: 'yes' })).toContain(
      `https://client.example/en/bank-payin/card-payment/success?uuid=${payment.depositUuid}`,
    );
    expect(await player.balance()).toBe(3000);
  });

  test('with Monri', async () => {
    const session = await logIn();
    let { sandbox, player } = await restart(session);
    const { data } = await player.ask<{ data: MonriPayment }>('payments/monri/sessions', {
      amount: '2000',
    });
    const { clientSecret } = data;
    ({ player } = await restart(session));
    const id = { 'Idempotency-Key': randomUUID() };
    expect(await player.ask('payments/monri/confirmations', { clientSecret }, id)).toBeNull();
    // First the card number, then the yes to the bank's question, both sent to the same address
    // with the same secret. The operator starts anew before each of them, and 1000 + 2000 shows
    // that one payment came out of it.
    for (const step of [{ number: cards.asks }, { answer: 'yes' }]) {
      ({ sandbox, player } = await restart(session));
      const body = JSON.stringify({ clientSecret, ...step });
      await fetch(`${sandbox.outsideAddress}/monri/payments`, { method: 'POST', body });
    }
    expect(await player.balance()).toBe(3000);
  });
});

/** Encrypts card data with the key of Payten, as its script does. */
async function encrypt({ outsideAddress }: Sandbox, card: object): Promise<string> {
  const modulus = (await (await fetch(`${outsideAddress}/payten/key`)).json()) as string;
  // The key arrives as a hexadecimal modulus, while a JWK wants it in base64url.
  const jwk = { kty: 'RSA', e: 'AQAB', n: Buffer.from(modulus, 'hex').toString('base64url') };
  const key = createPublicKey({ key: jwk, format: 'jwk' });
  // Has to be named, because publicEncrypt uses OAEP padding by default. With this padding the
  // card data must be at least eleven bytes shorter than the modulus.
  const padding = constants.RSA_PKCS1_PADDING;
  return publicEncrypt({ key, padding }, Buffer.from(JSON.stringify(card))).toString('hex');
}

for (const { name, fields, reason } of [
  {
    name: 'on a break',
    fields: { exclusion: { until: null } },
    reason: /You are excluded from play permanently\./,
  },
  {
    name: 'who has not finished his registration',
    fields: { registrationStatus: 1 },
    reason: /finish(ed)? your registration/i,
  },
  {
    name: 'whose registration waits for approval',
    fields: { registrationStatus: 4 },
    reason: /your registration( is approved)?/,
  },
]) {
  test(`a player ${name} can pay in nowhere`, async ({ sandbox }) => {
    const [player, friend] = [await newBettor(sandbox), await newBettor(sandbox)];
    const move = (path: string, body: object = {}) =>
      player.ask(path, body, { 'Idempotency-Key': randomUUID() });
    // The transfer, the codes, the voucher and the log-in are all made before the player is
    // barred. The refusals below can then come from his state and not from something that is
    // invalid.
    const { oVixResponse: transfer } = await friend.ask<TransferReply>(
      'payments/transfers',
      { amount: '150' },
      { 'Idempotency-Key': randomUUID() },
    );
    const codes = await Promise.all(
      ['qr-voucher', 'qr-transfer'].map(async (kind) => {
        const { code } = await sandbox.control(`${kind}/create`, { amount: 50 });
        return `payments/${kind}s/${String(code)}`;
      }),
    );
    const card = { amount: '500', saveCard: false, appPlatform: 'pwa' };
    const voucher = await newVoucher(sandbox);
    // The code of a transfer is found in the message of its reply.
    const taken = { code: transfer.message, captchaAnswer: await solveCaptcha(sandbox) };
    const { token: session } = await sandbox.control('player/log-in', { player: player.username });
    await sandbox.control('player/set', { player: player.username, ...fields });

    // The first eight ways are asked by the player himself and must be refused outright. The last
    // three are paid outside, where the answer tells why the money goes back.
    const answers = {
      'QR voucher': await move(codes[0]),
      'QR transfer': await move(codes[1]),
      voucher: await move('payments/vouchers', voucher),
      'transfer of a friend': await move('payments/transfers/confirmations', taken),
      'instant payment': await move('ips/deposit/create.json?depositAmount=500'),
      AllSecure: await move('allsecure/debit.json?amount=500&transactionToken=none'),
      Payten: await move('payments/payten/sessions', card),
      Monri: await move('payments/monri/sessions', card),
      bank: await pay(sandbox, player, '/bank'),
      'betting shop': await pay(sandbox, player, '/shop-desk'),
      VCash: await pay(sandbox, player, '/vcash'),
    };
    const note = await sandbox.control('terminal/take-note', { session, amount: 500 });

    for (const [way, answer] of Object.entries(answers)) {
      // A soft check lets the loop go on, so one run lists all the ways that fail to refuse him.
      expect.soft(JSON.stringify(answer), way).toMatch(reason);
    }
    // A terminal speaks the language of its shop.
    expect.soft(note).toMatchObject({ reason: expect.stringMatching(/./) });
    expect(await player.balance()).toBe(1000);
    // What was paid outside all the same goes back.
    expect(await player.ask('account/notifications')).toMatchObject(
      Array(3).fill({ body: expect.stringMatching(/^We are sending 100,10\sRSD back to you\. /) }),
    );
  });
}

test('a transfer waits while its sender is not verified any more', async ({ sandbox }) => {
  const [sender, receiver] = [await newBettor(sandbox), await newBettor(sandbox)];
  const move = <T>(player: Bettor, path: string, body: object) =>
    player.ask<T>(`payments/transfers${path}`, body, { 'Idempotency-Key': randomUUID() });
  const { oVixResponse } = await move<TransferReply>(sender, '', { amount: '150' });
  const take = async () => {
    // A captcha is solved for each attempt, so that the second try does not depend on an answer
    // already given.
    const captchaAnswer = await solveCaptcha(sandbox);
    return move(receiver, '/confirmations', { code: oVixResponse.message, captchaAnswer });
  };

  await sandbox.control('player/set', { player: sender.username, documentStatus: 0 });
  expect(await take()).toMatchObject({
    oVixResponse: { message: 'The sender cannot send money at the moment.' },
  });
  // Beginning a transfer takes nothing from the sender yet, and the refused confirmation takes
  // nothing either. The same code must work once he is verified again.
  expect(await sender.balance()).toBe(1000);
  await sandbox.control('player/set', { player: sender.username, documentStatus: 1 });
  expect(await take()).toMatchObject({ transferRequest: { amount: 150 } });
});

test('20 equal confirmations of a transfer move its money once', async ({ sandbox }) => {
  const [sender, receiver] = [await newBettor(sandbox), await newBettor(sandbox)];
  const move = <T>(player: Bettor, path: string, body: object, id: string = randomUUID()) =>
    player.ask<T>(`payments/transfers${path}`, body, { 'Idempotency-Key': id });
  const { oVixResponse } = await move<TransferReply>(sender, '', { amount: '150' });
  // All twenty requests share one captcha answer and one id, so they are repetitions of a single
  // request and must not fail because the captcha or the code was already used.
  const confirmation = {
    code: oVixResponse.message,
    captchaAnswer: await solveCaptcha(sandbox),
  };
  const id = randomUUID();

  const answers = await Promise.all(
    Array.from({ length: 20 }, () =>
      move<TransferConfirmation>(receiver, '/confirmations', confirmation, id),
    ),
  );

  expect(answers[0].transferRequest).toEqual({ amount: 150, currency: { ccy: 'din' } });
  expect(new Set(answers.map((answer) => JSON.stringify(answer))).size).toBe(1);
  // The 150 moves once, from 1000 to 850 and from 1000 to 1150. A second transfer would leave 700
  // and 1300.
  expect([await sender.balance(), await receiver.balance()]).toEqual([850, 1150]);
  expect(await sender.ask('account/notifications'), 'the code is used up').toEqual([]);
});
