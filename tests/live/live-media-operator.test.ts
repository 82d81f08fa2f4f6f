/*
 * Plays the media operator's client with plain HTTP, no browser: it asks for stream addresses and
 * trackers and fetches them. Each test first starts a match by control, then changes a balance, a
 * refusal, a score or the match itself, and checks what the next request gets. An address handed
 * out earlier is fetched again after each change, because a right to watch can end while the
 * address is still known.
 */
import { newBettor, type Bettor } from '../bettor.ts';
import { expect, test, type Sandbox } from '../client.ts';

async function startMatch(sandbox: Sandbox): Promise<number> {
  await sandbox.control('live/freeze');
  // An odd code, say 101, makes this call itself for another match; the odd one stays running.
  const started = async () =>
    Number((await sandbox.control('live/start-match', { home: 'One', away: 'Two' }))['code']);
  const code = await started();
  // Only matches with an even code have a stream.
  return code % 2 === 0 ? code : started();
}

const addressOf = async (bettor: Bettor, code: number) =>
  (await bettor.ask<{ address?: string }>(`live/streams/${code}`)).address;

test.afterEach(({ sandbox }) => sandbox.restore());

for (const { name, refuse, reason } of [
  {
    name: 'has no money',
    // The balance is above zero and still refused, so the limit is not an empty account.
    refuse: (sandbox: Sandbox, player: string) =>
      sandbox.control('balance/set', { player, amount: 19.99 }),
    reason: 'PAYIN',
  },
  {
    name: 'is in another country',
    refuse: (sandbox: Sandbox, player: string) =>
      sandbox.control('stream/refuse', { player, reason: 'COUNTRY' }),
    reason: 'COUNTRY',
  },
]) {
  test(`the stream stops for a player who ${name}`, async ({ sandbox }) => {
    const code = await startMatch(sandbox);
    const bettor = await newBettor(sandbox);
    expect(await bettor.ask('live/stream-permission')).toEqual({ allowed: true });
    const address = await addressOf(bettor, code);
    expect(await addressOf(bettor, code), 'the same address, so that a player goes on').toBe(
      address,
    );
    expect((await fetch(address!)).status).toBe(200);

    await refuse(sandbox, bettor.username);
    expect(await bettor.ask('live/stream-permission')).toEqual({ allowed: false, reason });
    expect(await addressOf(bettor, code)).toBeUndefined();
    expect((await fetch(address!)).status).toBe(403);

    // This lifts the refusal in both cases, even though the low balance is not raised.
    await sandbox.control('stream/allow', { player: bettor.username });
    expect((await fetch(address!)).status).toBe(200);
    await sandbox.control('stream/remove', { code });
    expect((await fetch(address!)).status).toBe(403);
  });
}

test('the clip of a stream is repeated while its time goes on', async ({ sandbox }) => {
  const code = await startMatch(sandbox);
  const address = (await addressOf(await newBettor(sandbox), code))!;
  const list = new URL('h264/live.m3u8', address);
  const names = (await (await fetch(list)).text()).match(/^\d+\.m4s$/gm)!;
  const times = await Promise.all(
    names.map(async (name) => {
      const fragment = Buffer.from(await (await fetch(new URL(name, list))).arrayBuffer());
      // Skips the four letters and four bytes of version and flags; the 64-bit decode time
      // follows.
      return Number(fragment.readBigUInt64BE(fragment.indexOf('tfdt') + 8));
    }),
  );
  // After slice(1), times[index] is the predecessor: 0, 25600, 51200 gives 25600 twice. A clip
  // that began its time again would add another step to the set.
  const steps = times.slice(1).map((time, index) => time - times[index]);
  expect(names.length).toBeGreaterThan(4);
  expect(new Set(steps)).toEqual(new Set([2 * 12_800]));
});

test('a tracker knows the score of a running match, and no other match', async ({ sandbox }) => {
  const code = await startMatch(sandbox);
  await sandbox.control('live/set-score', { code, home: 2, away: 1 });
  const tracked = () => fetch(`${sandbox.outsideAddress}/matches/${code}`);
  expect(await (await tracked()).json()).toMatchObject({ teams: ['One', 'Two'], score: [2, 1] });

  await sandbox.control('live/end-match', { code });
  expect((await tracked()).status).toBe(404);
});
