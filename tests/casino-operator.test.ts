/*
 * Plays for jackpots against the sandbox operator with plain requests and no browser page. Each
 * test begins with a bettor of its own, lets sandbox.control set the amounts or the clock, and
 * then reads what the operator made of it.
 */
import { randomUUID } from 'node:crypto';
import type { GameStart } from '../app/platform/casino/game-start.ts';
import type { JackpotWinner } from '../app/platform/casino/jackpot-records.ts';
import type { OvixResponse } from '../app/platform/base/ovix-response.ts';
import type { TransactionsInfo } from '../app/platform/payments/transaction-records.ts';
import { newBettor } from './bettor.ts';
import { expect, test } from './client.ts';

test('who fills a jackpot with his stake has won it, and it begins again', async ({ sandbox }) => {
  const bettor = await newBettor(sandbox);
  await sandbox.control('balance/set', { player: bettor.username, amount: 5_000_000 });
  const order = { gid: 101, demo: false, frameReturnUrl: '', lobbyUrl: '' };
  const { data } = await bettor.ask<OvixResponse<GameStart>>('casino/starts', order);
  await sandbox.control('jackpot/set', { level: 'BRONZE', amount: 29_000 });
  // The round's id is drawn once, so both calls of play send the very same round. The second is a
  // repeat and must bring the first reply again.
  const round = { method: 'POST', body: JSON.stringify({ round: randomUUID(), stake: 4_000_000 }) };
  const play = async () =>
    (await (await fetch(`${data!.url}/rounds`, round)).json()) as {
      balance: number;
      jackpots: { title: string; amount: number }[];
    };
  const reply = await play();
  const won = reply.jackpots.find(({ title }) => title === 'Sorvan Jackpot Bronze');
  expect(won?.amount).toBeGreaterThan(29_000);
  expect(await play()).toEqual(reply);
  // A repeat that took the stake or paid the win once more would part the balance from the reply.
  expect(await bettor.balance()).toBe(reply.balance);

  const history = await bettor.ask<TransactionsInfo>('payments/transactions/pages');
  expect(history.transactionsWithCount?.transactions).toContainEqual(
    expect.objectContaining({
      ...{ applicationName: won?.title, amount: won?.amount, transactionSubType: 'WIN' },
    }),
  );
});

test('a jackpot that grows with the clock falls to somebody', async ({ sandbox }) => {
  const { ask } = await newBettor(sandbox);
  const lastWin = async () => {
    const winners = await ask<Record<string, JackpotWinner[]>>('jackpot-winners.json');
    return winners['33'][0].winningDate;
  };
  const before = await lastWin();
  await sandbox.control('sandbox/set-clock', { offsetMs: 3_600_000 });
  // The win comes some time after the clock has jumped by an hour, so the newest date is asked for
  // until it changes.
  await expect.poll(lastWin).toBeGreaterThan(before);
  await sandbox.restore();
});
