/*
 * Compares the transaction history with the balance by calling the operator directly, without a
 * browser. list fetches one page for a query, linesOf takes the lines out of it, and changesOf
 * turns them into signed amounts, newest first. The expected arrays therefore read backwards in
 * time. The first test starts an operator of its own because it has to restart it; the others use
 * the sandbox of the fixture, and the later ones read the long past of the player demo.
 */
import { randomUUID } from 'node:crypto';
import type { TransactionsInfo } from '../../app/platform/payments/transaction-records.ts';
import type { Movement } from '../../sandbox/account/ledger.ts';
import { bettorNamed, newBettor, placeTicket, sendMoney, type Bettor } from '../bettor.ts';
import { expect, test } from '../client.ts';
import { LastingOperator } from '../lasting-operator.ts';

const list = ({ ask }: Bettor, query = 'pages?') =>
  ask<TransactionsInfo>(`payments/transactions/${query}`);
const linesOf = async (player: Bettor, query?: string) =>
  (await list(player, query)).transactionsWithCount!.transactions!;

/** The lines of a player as the amounts by which they have changed his balance, newest first. */
async function changesOf(player: Bettor): Promise<number[]> {
  const lines = await linesOf(player);
  // The sign comes from reservationType, not from the amount: a line of 500 that is not IN becomes
  // -500.
  return lines.map(({ reservationType, amount }) => (reservationType === 'IN' ? amount : -amount));
}

/**
 * Each call makes a new key, so two withdrawals in one test are two requests and not a repetition.
 */
const withdraw = ({ ask }: Bettor, amount: number) =>
  ask(
    'payments/withdrawals',
    { origin: 'PAYOUT_BETTING_SHOP', amount, locationCode: '101', account: '' },
    { 'Idempotency-Key': randomUUID() },
  );

test('the history adds up to the balance, also after a restart in the middle of a payout', async () => {
  const operator = new LastingOperator();
  let sandbox = await operator.start();
  let player = await newBettor(sandbox);
  const { uuid, codes } = await placeTicket(sandbox, player, 100.1);
  for (const match of codes) await sandbox.control('ticket/settle-match', { match, result: '2:0' });
  await withdraw(player, 500);

  // From the oldest: 1000 - 100.1 + 330.33 - 500 = 730.23, the balance expected below.
  const changes = [-500, 330.33, -100.1, 1000];
  expect(await changesOf(player)).toEqual(changes);
  expect(await player.balance()).toBe(730.23);

  sandbox = await operator.start();
  // The player is looked up again because the old object was made for the sandbox before the
  // restart.
  player = await bettorNamed(sandbox, player.username);
  expect(await changesOf(player)).toEqual(changes);
  await sandbox.control('withdrawal/decide', { player: player.username, result: 'paid' });
  // Paying out adds no line: the 500 left the balance when the withdrawal was requested.
  expect(await changesOf(player)).toEqual(changes);
  expect((await linesOf(player))[1]).toMatchObject({ transactionType: 'WIN', ticketUUID: uuid });

  await withdraw(player, 600);
  expect(await changesOf(player)).toEqual([-600, ...changes]);
  await sandbox.control('withdrawal/decide', { player: player.username, result: 'refused' });
  // A refusal doesn't erase the withdrawal but returns the money in a line of its own. -600 and
  // 600 cancel out, so the balance is 730.23 again.
  expect(await changesOf(player)).toEqual([600, -600, ...changes]);
  const transfers = await linesOf(player, 'pages?transactionType=T');
  // The filter leaves out the stake and the win. What remains is the returned 600, the withdrawals
  // of 600 and 500, and the first 1000.
  expect(transfers.map((line) => line.transactionType)).toEqual(['BACK', 'OUT', 'OUT', 'IN']);
  expect(await player.balance()).toBe(730.23);
  await operator.remove();
});

test('a transfer is one line for each of the two players', async ({ sandbox }) => {
  const [sender, receiver] = [await newBettor(sandbox), await newBettor(sandbox)];
  await sendMoney(sandbox, sender, receiver, 150);
  expect(await changesOf(sender)).toEqual([-150, 1000]);
  expect(await changesOf(receiver)).toEqual([150, 1000]);
  const typeFor = async (player: Bettor) => (await linesOf(player))[0].transactionType;
  expect([await typeFor(sender), await typeFor(receiver)]).toEqual(['TO_PLAYER', 'FROM_PLAYER']);
});

test('both kinds of pages lead through the whole history, each line once', async ({ sandbox }) => {
  const player = await bettorNamed(sandbox, 'demo');
  const idsOf = ({ transactionsWithCount }: TransactionsInfo) =>
    transactionsWithCount!.transactions!.map(({ transactionId }) => transactionId);

  const numbered: unknown[] = [];
  const { transactionFilterForm } = await list(player, 'pages?days=30');
  for (let page = 1; page <= transactionFilterForm!.numOfPages!; page++) {
    numbered.push(...idsOf(await list(player, `pages?days=30&page=${page}`)));
  }
  const view = 'history?transactionHistoryView=ALL';
  const pages = [await list(player, view)];
  // Each answer gives the start of the next page, so these pages can only be read one after
  // another, while the numbered ones are asked for by number.
  while (pages.at(-1)!.hasNext) {
    const { startIdNext } = pages.at(-1)!;
    pages.push(await list(player, `${view}&startId=${startIdNext}&previousNext=true`));
  }

  // With more than two pages, the page before the last is not the first one, so the step back
  // below needs a real position.
  expect(pages.length).toBeGreaterThan(2);
  expect(new Set(numbered).size).toBe(numbered.length);
  // Both ways must give the same ids in the same order. The set above has already ruled out a line
  // that appears on two numbered pages.
  expect(pages.flatMap(idsOf)).toEqual(numbered);
  const [before, last] = pages.slice(-2);
  const back = `${view}&startId=${last.startIdPrevious}&previousNext=false`;
  expect(idsOf(await list(player, back))).toEqual(idsOf(before));
});

test('the operator plays every kind of transaction, and filters them', async ({ sandbox }) => {
  // The exact lists and the balance of 10_000 below hold for one known state of demo, so the
  // sandbox is restored before anything is read.
  await sandbox.restore();
  const player = await bettorNamed(sandbox, 'demo');
  const typesOf = async (query: string) => {
    const types = new Set<string>();
    const { transactionFilterForm } = await list(player, `pages?days=30&${query}`);
    // All pages are walked, since a rare type may stand on a later page only.
    for (let page = 1; page <= transactionFilterForm!.numOfPages!; page++) {
      for (const line of await linesOf(player, `pages?days=30&page=${page}&${query}`)) {
        types.add(line.transactionType);
      }
    }
    return [...types].sort();
  };

  expect(await typesOf('transactionType=A')).toEqual([
    'BET',
    'BON',
    'ERR',
    'IN',
    'OUT',
    'STAKE_BACK',
    'WIN',
    'WT',
  ]);
  expect(await typesOf('transactionType=T')).toEqual(['BON', 'IN', 'OUT']);
  expect(await typesOf('transactionType=B')).toEqual(['BET', 'STAKE_BACK', 'WIN']);
  expect(await typesOf('transactionType=slots')).toEqual(['WT']);
  expect(await typesOf('transactionType=VIRTUAL')).toEqual(['BET']);
  expect(await typesOf('accountType=FB')).toContain('BON');
  expect(await typesOf('accountType=LOYALITY')).toEqual(['BON', 'OUT']);
  expect(await player.balance()).toBe(10_000);
});

test('the past of a demo player was possible at every moment, and he took out round sums', async ({
  sandbox,
}) => {
  await list(await bettorNamed(sandbox, 'demo'));
  const { movements } = (await sandbox.control('transaction/show-ledger', {
    player: 'demo',
  })) as { movements: (Movement & { time: number })[] };
  // Only cash counts towards this balance, and the movements must run from the oldest for the sum
  // to mean anything.
  const cash = movements
    .filter(({ account }) => account === 'cash')
    .sort((one, other) => one.time - other.time);

  let balance = 0;
  // The callback adds each amount to the running balance and keeps the movements that take it
  // below zero: 500 and then -700 would give -200 and keep the second.
  expect(cash.filter(({ amount }) => (balance += amount) < 0)).toEqual([]);
  const paidOut = cash.filter(({ type }) => type === 'OUT').map(({ amount }) => amount);
  // A multiple of 100_000 leaves -0, which equals 0 here. -125_025 leaves -25_025, so it is the
  // one uneven sum expected.
  expect(paidOut.filter((amount) => amount % 100_000 !== 0)).toEqual([-125_025]);
});
