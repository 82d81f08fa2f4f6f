/*
 * Checks the operator's casino from the player's side: most requests go over HTTP to a running
 * sandbox, while some tests call the jackpot fund, roulette, baccarat or the line slot directly. A
 * player is made or logged in, a game is opened for him, and the rounds he sends are compared with
 * his balance, his records and what the lobby shows. The fixture's sandbox is shared by the tests
 * of a worker, so those that move its clock restore it at their end. Tests about restarts start an
 * operator of their own twice, and remove it in `finally`.
 */
import { randomUUID } from 'node:crypto';
import { DatabaseSync } from 'node:sqlite';
import { shortBrandName } from '../../brand.ts';
import type { AccountBalance, Numbered } from '../../app/platform/account/balance-records.ts';
import type { Gift } from '../../app/platform/account/gift-records.ts';
import type { UserNotification } from '../../app/platform/account/notification-records.ts';
import type { GameStart } from '../../app/platform/casino/game-start.ts';
import type { JackpotWinner } from '../../app/platform/casino/jackpot-records.ts';
import type { Lobby, LobbyHomeRooms } from '../../app/platform/casino/lobby.ts';
import type { Tournament } from '../../app/platform/casino/tournament.ts';
import type { BannerImage } from '../../app/platform/content/banner-image.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import type { TransactionsInfo } from '../../app/platform/payments/transaction-records.ts';
import { JackpotFund } from '../../sandbox/casino/jackpot-fund.ts';
import { deal, fields } from '../../sandbox/casino/play/baccarat.ts';
import { findHits, lineSlot } from '../../sandbox/casino/play/line-slot.ts';
import { roulette } from '../../sandbox/casino/play/roulette.ts';
import { Clock } from '../../sandbox/server/clock.ts';
import { money } from '../../sandbox/server/localised.ts';
import { type Bettor, bettorNamed, newBettor, placeTicket } from '../bettor.ts';
import { expect, test } from '../client.ts';
import { LastingOperator } from '../lasting-operator.ts';

/** The first page at a game's address gets the key with which its rounds are played. */
const keyOf = async (game: string): Promise<string | undefined> =>
  /"key":"([^"]+)"/.exec(await (await fetch(game)).text())?.[1];

/** Opens a game, and returns with what its page asks the operator. */
async function openGame({ ask }: Bettor, gid: number, demo = false) {
  const order = { gid, demo, frameReturnUrl: '', lobbyUrl: '' };
  const { data } = await ask<OvixResponse<GameStart>>('casino/starts', order);
  // The key is read once, here, because the first page at the address is the one that gets it. The
  // returned function sends this key with each request, so nothing may load the address earlier.
  const key = await keyOf(data!.url);
  return async <T>(path: 'credit' | 'rounds', fields = {}): Promise<T> => {
    const body = JSON.stringify({ key, ...fields });
    return (await fetch(`${data!.url}/${path}`, { method: 'POST', body })).json() as Promise<T>;
  };
}

test('who fills a jackpot with his stake has won it, and it begins again, also after a restart', async () => {
  const operator = new LastingOperator();
  const highest = 30_000;
  // The first entry of the list is read as the latest win, which is why the same call can see
  // first Desanka's win and then the forced one.
  const lastWin = async ({ ask }: Bettor) =>
    (await ask<Record<string, JackpotWinner[]>>('jackpot-winners.json'))['33'][0];
  try {
    let sandbox = await operator.start();
    const bettor = await newBettor(sandbox, { firstname: 'Desanka' });
    await sandbox.control('balance/set', { player: bettor.username, amount: 7_000_000 });
    const ask = await openGame(bettor, 101);
    // It puts in as much as the jackpot can hold.
    const round = { round: randomUUID(), stake: 6_000_000 };
    // The round's id is made once, outside this function, so a second call repeats the same round
    // instead of playing a new one.
    const play = () =>
      ask<{ balance: number; jackpots: { title: string; amount: number }[] }>('rounds', round);
    const reply = await play();
    const won = reply.jackpots.find(({ title }) => title === `${shortBrandName} Jackpot Bronze`);
    expect(won?.amount).toBeGreaterThan(20_000);
    expect(won?.amount).toBeLessThanOrEqual(highest);
    // A repeated round gets the reply of the first. The balance asked for next shows that it took
    // no second stake and paid no second win.
    expect(await play()).toEqual(reply);
    await expect.poll(bettor.balance).toBe(reply.balance);

    const history = await bettor.ask<TransactionsInfo>('payments/transactions/pages');
    expect(history.transactionsWithCount?.transactions).toContainEqual(
      expect.objectContaining({
        applicationName: won?.title,
        amount: won?.amount,
        transactionSubType: 'WIN',
      }),
    );
    // He may have lost his connection by then.
    const news = await bettor.ask<UserNotification[]>('account/notifications');
    const text = `${won?.title}: ${money(won!.amount)} is on your account.`;
    expect(news.filter(({ body }) => body === text)).toHaveLength(1);

    // This second start has to find the player, the winner and the emptied jackpot of the first.
    // The player logs in anew, as his earlier client belongs to the earlier start.
    sandbox = await operator.start();
    const after = await bettorNamed(sandbox, bettor.username);
    expect(await lastWin(after)).toMatchObject({ firstname: 'Desanka', nextValue: won?.amount });
    await sandbox.control('jackpot/win', { level: 'BRONZE' });
    // The first win was above 20,000. Had the restart brought that amount back, this forced win
    // would be as high, so less than 10,000 shows that the jackpot has begun again.
    expect((await lastWin(after)).nextValue).toBeLessThan(10_000);
  } finally {
    await operator.remove();
  }
});

test('free spins wait in their game, take no stake, and their wins are booked', async ({
  sandbox,
}) => {
  const bettor = await newBettor(sandbox);
  // A spin without a stake is none of those that his limits are for, though he has used them up.
  await placeTicket(sandbox, bettor, 200);
  // Both limits are 100 while the ticket has already staked 200, so a spin that counted as a bet
  // would be refused.
  for (const type of ['betting', 'losses']) {
    await bettor.ask('account/limits', { type, period: 'daily', amount: '100' });
  }
  const bonuses = [{ id: 1, title: 'Spin', fsCampaignId: 'spins-50' }];
  const gift = { player: bettor.username, name: 'Spins', status: 'ACTIVATED', bonuses };
  const { uuid } = await sandbox.control('gift/grant', gift);
  const use = () => bettor.ask(`account/gifts/${String(uuid)}/use`, {});
  const shown = () => bettor.ask<Gift[]>('account/gifts');
  // This first use puts the fifty spins into the game, and the gift stays in the list with what is
  // left. The second use, after the last spin, must not bring any more.
  await use();
  expect(await shown()).toMatchObject([
    { description: 'They wait for you in Gem Storm. Left: 50.' },
  ]);

  // The second session has to open its game before the password changes, since the point is that a
  // key already given out stops working then. The session that makes the change goes on, and plays
  // the free spins below.
  const askAsThief = await openGame(await bettorNamed(sandbox, bettor.username), 104);
  const newPassword = 'Second123';
  const change = { password: 'Demo1234', newPassword, reNewPassword: newPassword };
  await bettor.ask('account/password', change);
  expect(await askAsThief('rounds', { round: randomUUID(), stake: 10 })).toEqual({
    win: 0,
    message: expect.stringMatching(/^You are logged out/),
  });

  const ask = await openGame(bettor, 104);
  // The stake named here is higher than the 800 left on the balance, so taking it could not go
  // unnoticed.
  const spin = (round = randomUUID()) =>
    ask<{ win: number; message?: string }>('rounds', { round, stake: 1000, free: true });
  let won = 0;
  for (let left = 50; left > 0; left--) {
    const round = randomUUID();
    const reply = await spin(round);
    // Every round is sent twice with the same id, so a hundred requests have to use up just fifty
    // spins, and each win is added once.
    expect(await spin(round)).toEqual(reply);
    // Each is worth 10.00, whatever stake the request names.
    expect([0, 40, 200, 2500]).toContain(reply.win);
    won += reply.win;
  }
  await use();
  expect(await spin()).toHaveProperty('message');
  // 1000 at the start less the ticket of 200 leaves 800. With wins of 40 and 200, for example, the
  // balance has to become 1040. It is polled because a win reaches the balance later than the
  // reply.
  await expect.poll(bettor.balance).toBe(800 + won);
  expect(await shown()).toEqual([]);
});

test('a live table asks again whether its players may play when the ball falls', async ({
  sandbox,
}) => {
  const open = async (bettor: Bettor, demo = false, gid = 114) => {
    const ask = await openGame(bettor, gid, demo);
    return {
      credit: () => ask('credit'),
      bet: (turn: number, stake: number, field = '0') =>
        ask<{ balance?: number; message?: string }>('rounds', {
          round: randomUUID(),
          stake,
          choice: { turn, bets: [{ field, stake }] },
        }),
    };
  };
  const setLimit = (bettor: Bettor, type: string, amount: string) =>
    bettor.ask('account/limits', { type, period: 'daily', amount });
  const [onRed, onBlack, frugal, lowering, paused, leaving] = await Promise.all(
    Array.from({ length: 6 }, () => newBettor(sandbox)),
  );
  // A limit of 100 has room for exactly one bet of 100, and each of these three players sends two
  // at once from separate games. Red and black are both played, so unless zero comes, one of the
  // two wins his bet.
  await setLimit(onRed, 'losses', '100');
  await setLimit(onBlack, 'losses', '100');
  await setLimit(frugal, 'betting', '100');
  // Places 0 to 5 are three pairs, each of one player, and 6 to 8 are the players whose right to
  // play changes while their bets wait. The checks below count on this order.
  const players = [onRed, onRed, onBlack, onBlack, frugal, frugal, lowering, paused, leaving];
  // Just four places name a field. From place 4 on the entry is undefined, so the default of `bet`
  // applies and the stake goes on '0'.
  const fields = ['red', 'red', 'black', 'black'];
  const tables = await Promise.all(players.map((player) => open(player)));
  const fun = await open(onRed, true);
  const vipTable = await open(onRed, true, 246);

  // The bets of this turn are closed since one and a half seconds, and after three the ball falls.
  const turn = Math.ceil(Date.now() / 32_000);
  // The turn was rounded up, so the clock moves forward, by 21.5 to 53.5 seconds. It then stands
  // 21.5 seconds into a turn of 32, and as the ball falls at 23, there are 1.5 seconds for the
  // steps that follow.
  await sandbox.control('sandbox/set-clock', { offsetMs: turn * 32_000 + 21_500 - Date.now() });
  // Not awaited yet: the replies come when the ball falls, and the changes below have to happen
  // while the bets are waiting.
  const rounds = Promise.all(tables.map(({ bet }, place) => bet(turn, 100, fields[place])));
  const tooLow = vipTable.bet(turn, 1);
  // Three large bets of one demo game at the same moment. Whichever is settled first, no reply may
  // show a balance below zero.
  const funRounds = Promise.all([1, 2, 3].map(() => fun.bet(turn, 100_000)));
  // Gives the bets time to arrive before anything changes. If a limit or a pause came first, the
  // bet would be refused at once, and the second question at the fall of the ball would stay
  // untested.
  await new Promise((resolve) => setTimeout(resolve, 500));
  await setLimit(lowering, 'betting', '99');
  await paused.ask('account/pause', { type: 'h', value: '24' });
  await sandbox.control('player/end-session', { player: leaving.username });

  const replies = await rounds;
  // Also whoever has won with his first bet has no room for the second one.
  for (const place of [0, 2, 4]) {
    // A reply without a message counts as a bet that was taken. Which of the two it is does not
    // matter, so only their number is checked.
    const taken = replies.slice(place, place + 2).filter(({ message }) => !message);
    expect(taken, `bets from ${place} on`).toHaveLength(1);
  }
  expect(replies.slice(6)).toEqual([
    expect.objectContaining({ message: expect.stringMatching(/your daily betting limit/) }),
    expect.objectContaining({ message: expect.stringMatching(/^You are excluded/) }),
    { win: 0, message: expect.stringMatching(/^You are logged out/) },
  ]);
  // A refused bet must leave the full 1000, with no stake of 100 missing. Each player logs in
  // anew, because one of these sessions has been ended.
  for (const { username } of [lowering, paused, leaving]) {
    expect(await (await bettorNamed(sandbox, username)).balance()).toBe(1000);
  }
  expect(await tables.at(-1)!.credit(), 'after the logout').toBeNull();
  const { message } = await tooLow;
  expect(message, 'started without a limit').toBe('This table takes bets from 50 to 10000.');
  for (const { balance } of await funRounds) expect(balance).toBeGreaterThanOrEqual(0);
  await sandbox.restore();
});

test('nobody learns the result of a live table while a bet still waits for it', async () => {
  const turn = 1_000_000;
  // Turns are counted in steps of 32 seconds from the epoch, and the ball falls 23 seconds into
  // its turn, here at 32,000,023,000 ms.
  const ballFalls = turn * 32_000 + 23_000;
  const told = () => (roulette.state!(ballFalls) as { results: number[] }).results;
  const bet = (now: number) => roulette.waits!({ stake: 100, choice: { turn }, now });
  // The operator was busy when he took the second one, so its wait began too late.
  const [first, late] = [bet(ballFalls - 10), bet(ballFalls - 100)];

  // Both lists are asked for the same moment, so only the bets that wait can make them differ.
  const before = told();
  await first;
  // This does not wait for the late bet. If it is settled already, its `true` arrives before
  // `setImmediate` can answer `false`; otherwise `false` wins, and the test fails.
  const isLateSettled = await Promise.race([
    late.then(() => true),
    new Promise((resolve) => setImmediate(resolve, false)),
  ]);

  expect(isLateSettled).toBe(true);
  // The newest result stands first. When no bet waits any more it appears, and the others move on
  // by one place: [b, c, d] becomes [a, b, c], and both sides of this check are [b, c].
  expect(told().slice(1)).toEqual(before.slice(0, -1));
});

test('a game pays what the player has chosen, and never rounds a win up', async ({ sandbox }) => {
  const bettor = await newBettor(sandbox);
  const [skyRush, dogRace] = [118, 247];
  // A stake of 1 at 2.3 must not pay 2.29, which is what cutting to cents makes of the binary
  // product 229.99999999999997. A stake of 0.01 at 1.5 gives 0.015, and has to pay 0.01 instead of
  // 0.02.
  const cases = [
    { gid: skyRush, choice: { target: 2.3 }, stake: 1, win: 2.3 },
    { gid: skyRush, choice: { target: 1.5 }, stake: 0.01, win: 0.01 },
    { gid: dogRace, choice: { runner: 0 }, stake: 0.01, win: 0.02 },
  ];
  for (const { gid, choice, stake, win } of cases) {
    const ask = await openGame(bettor, gid);
    const play = () => ask<{ win: number }>('rounds', { round: randomUUID(), stake, choice });
    let reply = await play();
    // Each try needs a round id of its own. With the same id the lost round would be answered
    // again, and this loop would not end.
    while (reply.win === 0) reply = await play();
    expect(reply.win, JSON.stringify(choice)).toBe(win);
  }
});

test('a jackpot that grows with the clock falls to somebody', async ({ sandbox }) => {
  const { ask } = await newBettor(sandbox);
  const lastWin = async () => {
    const winners = await ask<Record<string, JackpotWinner[]>>('jackpot-winners.json');
    return winners['33'][0].winningDate;
  };
  const before = await lastWin();
  // An hour passes at once for the operator, while this test plays no round. The new win need not
  // be there as soon as the clock has moved, so its date is polled.
  await sandbox.control('sandbox/set-clock', { offsetMs: 3_600_000 });
  await expect.poll(lastWin).toBeGreaterThan(before);
  await sandbox.restore();
});

test('a full jackpot goes to the next stake, and holds no more than its highest amount', () => {
  const clock = new Clock();
  // The second number is the highest amount in whole units. `empty` gives its amount in
  // hundredths, so the bound below is written as 30_000_00.
  const plan: ConstructorParameters<typeof JackpotFund>[4] = [5000, 30_000, 18, 20_000];
  const fund = new JackpotFund(new DatabaseSync(':memory:'), clock, 'test', 'Test', plan);
  expect(fund.add(1)).toBe(false);

  clock.setOffset(3_600_000);

  // `add` answers true when the fund is full, and emptying it for a winner is a separate step. The
  // last `add` shows that the hour, once counted, does not fill the fund a second time.
  expect(fund.add(1)).toBe(true);
  expect(fund.empty('Desanka').amount).toBeLessThanOrEqual(30_000_00);
  expect(fund.add(1)).toBe(false);
});

test('controls change what a lobby shows, until the next reset', async ({ sandbox }) => {
  const { ask } = await newBettor(sandbox);
  const lobby = () => ask<Lobby>('lobby.json?code=SLOTS');
  const labels = async () =>
    (await lobby()).casinoRooms.filter((room) => !room.isWidget).map(({ label }) => label);
  const before = await labels();

  // The flag `newGame` brings the game into the room 'new'. Without a picture it has to be missing
  // from the banner images, while 101 is still among them.
  await sandbox.control('game/set', { gid: 103, newGame: true, picture: false });
  const rooms = [{ code: 'new' }, { code: 'mine', label: 'Mine', games: [103, 101] }];
  await sandbox.control('lobby/set-rooms', { lobby: 'SLOTS', rooms });
  // A home room names only the code of a lobby room, so 'mine' is set up first. Its label comes
  // from that room, and the scale factor 1 is filled in, as none is given.
  const homeRooms = [{ casinoRoomCode: 'mine', numberOfRows: 2 }];
  await sandbox.control('lobby/set-home-rooms', { kind: 'classic', rooms: homeRooms });

  expect(await labels()).toEqual(['New games', 'Mine']);
  expect((await lobby()).casinoRooms[0].gameIds).toContain(103);
  const { classic } = await ask<{ classic: LobbyHomeRooms }>('lobby-home-rooms.json');
  expect(classic.casinoHomeRooms).toEqual([
    expect.objectContaining({ label: 'Mine', numberOfRows: 2, thumbnailScaleFactor: 1 }),
  ]);
  const { casinoGame } = await ask<{ casinoGame: BannerImage }>('images.json');
  const shown = casinoGame.ImageWithTranslations?.map((entry) => entry.casinoGame?.gid);
  expect(shown).toContain(101);
  expect(shown).not.toContain(103);

  await sandbox.restore();
  expect(await labels()).toEqual(before);
});

test('a win is told when its game has shown it, and lost neither by a cut line nor a restart', async () => {
  const operator = new LastingOperator();
  const order = { gid: 101, demo: false, frameReturnUrl: '', lobbyUrl: '' };
  const send = async (game: string, round: string, key?: string, stake = 1) => {
    // `JSON.stringify` leaves out a key that is undefined, so a call without one sends just the
    // round and the stake. The part after the restart relies on this.
    const body = JSON.stringify({ key, round, stake });
    const answer = await fetch(`${game}/rounds`, { method: 'POST', body });
    return (await answer.json()) as { balance: number; win: number };
  };
  try {
    const before = await newBettor(await operator.start());
    const { data } = await before.ask<OvixResponse<GameStart>>('casino/starts', order);
    const key = await keyOf(data!.url);
    const play = async () => {
      const round = randomUUID();
      return { round, played: await send(data!.url, round, key) };
    };
    const playUntilWon = async () => {
      let last = await play();
      while (last.played.win === 0) last = await play();
      return last;
    };
    const told = await playUntilWon();
    const account = () => before.ask<Numbered<AccountBalance>>('account/balance');
    const { balance, lscn } = await account();
    // The reply counts the win at once, the account does not yet. If 999 is there and a stake of 1
    // wins 5, the reply says 1003 and the account still 998.
    expect(balance).toBeCloseTo(told.played.balance - told.played.win);
    // The stake is the whole balance with the win in it, which is more than the account holds
    // without it, so the round must be refused.
    const tooEarly = await send(data!.url, randomUUID(), key, told.played.balance);
    expect(tooEarly, 'nor is the win spent before').toMatchObject({
      balance,
      message: expect.any(String),
    });
    await expect.poll(before.balance).toBe(told.played.balance);
    expect(Number((await account()).lscn), 'a newer state').toBeGreaterThan(Number(lscn));
    // The restart follows this second win at once, without waiting until it has reached the
    // balance.
    const { round, played } = await playUntilWon();

    const after = await bettorNamed(await operator.start(), before.username);
    const next = await after.ask<OvixResponse<GameStart>>('casino/starts', order);
    // The restarted operator may have another address, so the path of the old game is put on the
    // origin of a game started now.
    const oldGame = new URL(new URL(data!.url).pathname, next.data!.url).href;
    // A round that is already known gets its old reply even without a key. A new round without a
    // key is refused.
    expect(await send(oldGame, round)).toEqual(played);
    expect(await send(oldGame, randomUUID())).toHaveProperty('message');
    expect(await after.balance()).toBe(played.balance);
  } finally {
    await operator.remove();
  }
});

test('a tournament counts what was played, and pays its prize once', async () => {
  const operator = new LastingOperator();
  const day = 24 * 3_600_000;
  const cup = (bettor: Bettor) => bettor.ask<Tournament>('tournament.json?tournamentId=104');
  try {
    const sandbox = await operator.start();
    const { username, ...visitor } = await newBettor(sandbox);
    // The cup comes back every twenty days.
    const { startDateTime } = (await cup({ username, ...visitor })).iTournament;
    // One minute into the next return of the cup, so its round is open while the test plays.
    const offsetMs = startDateTime + 20 * day - Date.now() + 60_000;
    await sandbox.control('sandbox/set-clock', { offsetMs });
    await sandbox.control('balance/set', { player: username, amount: 1_000_000 });
    const bettor = await bettorNamed(sandbox, username);
    const ask = await openGame(bettor, 118);
    const play = (stake: number, target: number) =>
      ask<{ win: number }>('rounds', { round: randomUUID(), stake, choice: { target } });
    // Stakes below the least one of the cup earn nothing.
    await Promise.all(Array.from({ length: 5 }, () => play(9, 1.1)));
    let points = 0;
    // A stake of 10 at target 50 wins 500, which makes 50 points, so 450 points take nine wins.
    // Rounds go in groups of twenty, so the sum may end higher, and the rank has to show exactly
    // that sum.
    while (points < 450) {
      const rounds = await Promise.all(Array.from({ length: 20 }, () => play(10, 50)));
      points += rounds.reduce((sum, { win }) => sum + win / 10, 0);
    }
    const [round] = (await cup(bettor)).iTournamentRoundData!;
    expect(round.iUserTournamentRank).toMatchObject({ position: 1, points });

    // The player hears of his last wins only when his game has shown them.
    const booked = async () => {
      // The ledger holds amounts in hundredths, and unlike the balance it has the last wins at
      // once. Its sum is therefore a firm starting point for the prize.
      const { movements } = await sandbox.control('transaction/show-ledger', { player: username });
      return (movements as { amount: number }[]).reduce((sum, { amount }) => sum + amount, 0) / 100;
    };
    const before = await booked();
    const afterRound = { offsetMs: offsetMs + 2 * day };
    await sandbox.control('sandbox/set-clock', afterRound);
    const winner = await bettorNamed(sandbox, username);
    await cup(winner);
    expect(await booked()).toBeCloseTo(before + 80_000);

    const restarted = await operator.start();
    // The restarted operator is set to the same moment, two days on, so it meets the same closed
    // round. A prize paid again would put 160,000 on top instead of 80,000.
    await restarted.control('sandbox/set-clock', afterRound);
    const later = await bettorNamed(restarted, username);
    const [closed] = (await cup(later)).iTournamentRoundData!;
    expect(closed.iUserTournamentRank).toMatchObject({ position: 1, points });
    expect(await later.balance()).toBeCloseTo(before + 80_000);
  } finally {
    await operator.remove();
  }
});

test('whoever wins a round of a tournament is paid the prize that it names', async ({
  sandbox,
}) => {
  const { ask, username } = await newBettor(sandbox);
  const tournaments = await ask<Tournament[]>('tournaments.json');
  let prizes = 0;
  for (const { iTournament } of tournaments.filter(({ iTournament }) => iTournament.fundPerRound)) {
    const { fundPerRound, id } = iTournament;
    await sandbox.control('tournament/set-state', { id, state: 'ACTIVE' });
    await sandbox.control('tournament/set-points', { id, player: username, points: 50_000 });
    // The first place gets 40 percent of the fund of a round: a fund of 1000 adds 400 here.
    prizes += 0.4 * fundPerRound;
  }
  // If no tournament had a fund, the loop would do nothing and the last check would pass with no
  // prize at all.
  expect(prizes).toBeGreaterThan(0);
  await sandbox.control('sandbox/set-clock', { offsetMs: 20 * 24 * 3_600_000 });
  const { balance } = await bettorNamed(sandbox, username);
  await expect.poll(balance).toBe(1000 + prizes);
  await sandbox.restore();
});

test('baccarat gives back as much of each stake as its rules do everywhere', () => {
  const back = { player: 0, tie: 0, banker: 0 };
  // All ways in which six cards can come. Of thirteen ranks, four count nothing.
  for (let way = 0; way < 10 ** 6; way++) {
    // The digits of the number are the values of the six cards: 123 becomes 0, 0, 0, 1, 2, 3.
    const values = [...String(way).padStart(6, '0')].map(Number);
    // A zero stands for four ranks and any other value for one, so 0, 0, 0, 1, 2, 3 has the chance
    // 4³ / 13⁶, or 64 in 4,826,809. The chances of all ways add up to 1.
    const chance = 4 ** values.filter((value) => value === 0).length / 13 ** 6;
    // `deal` draws by calling this function, which gives the index of a rank: value 1 becomes 0, 9
    // becomes 8, and 0 becomes 12. Cards that a round does not need are left over.
    const result = deal(() => (values.shift()! + 12) % 13);
    for (const field of ['player', 'tie', 'banker'] as const) {
      back[field] += chance * fields.get(field)!(result);
    }
  }
  expect(back.player).toBeCloseTo(0.9876, 3);
  expect(back.banker).toBeCloseTo(0.9894, 3);
  expect(back.tie).toBeCloseTo(0.856, 2);
});

test('a slot plays as many lines as its name says, and each pays its part of the stake', async ({
  sandbox,
}) => {
  const bettor = await newBettor(sandbox);
  const { lobbyCasinoGames } = await bettor.ask<Lobby>('lobby.json?code=SLOTS');
  const promised = lobbyCasinoGames.flatMap(({ casinoGame: { gid, gameName } }) => {
    // A name without a number at its end gives no match, so `lines` is undefined and the game is
    // dropped.
    const [, lines] = /(?:Line|Star|Šljiva) (\d+)$/.exec(gameName) ?? [];
    return lines ? [{ gid, lines: Number(lines) }] : [];
  });
  expect(promised).toHaveLength(8);
  const { pays } = lineSlot(1).facts as { pays: Record<number, number> };
  for (const { gid, lines } of promised) {
    const equal = Array.from({ length: 5 }, () => [0, 0, 0]);
    // With the same symbol everywhere, each line must be a hit. They are compared as strings,
    // since a set would take two equal arrays for different ones, and a line listed twice would go
    // unnoticed.
    expect(new Set(findHits(equal, lines).map(String)).size).toBe(lines);

    const ask = await openGame(bettor, gid, true);
    // The stake equals the number of lines, so one unit lies on each, and the win is simply the
    // sum of what the hits pay.
    const play = () =>
      ask<{ win: number; outcome: { grid: number[][] } }>('rounds', { stake: lines, choice: {} });
    let reply = await play();
    while (reply.win === 0) reply = await play();
    const hits = findHits(reply.outcome.grid, lines);
    expect(reply.win).toBe(hits.reduce((sum, { length }) => sum + pays[length], 0));
  }

  // All ways in which the seven symbols of a line can come.
  let back = 0;
  for (let way = 0; way < 7 ** 5; way++) {
    // Written in base 7, the number gives the five symbols: 8 is '11', padded to 0, 0, 0, 1, 1.
    // The rows above and below hold -1, which is none of the seven symbols.
    const symbols = [...way.toString(7).padStart(5, '0')].map(Number);
    const [hit] = findHits(
      symbols.map((symbol) => [-1, symbol, -1]),
      1,
    );
    if (hit) back += pays[hit.length] / 7 ** 5;
  }
  expect(back).toBeCloseTo(0.954, 3);
});
