/*
 * Compares the operator's results of a day with the tickets of a demo player and with a match run
 * through the live controls. One helper fetches a day, unpacks it and flattens it to a single
 * list, in which the tests look up matches or count kinds. It fetches anew on every call, so a
 * change made through the sandbox shows in the next reading.
 */
import type { PlayedTicketsPage } from '../../app/platform/ticket/played-ticket.ts';
import { unpackResults, type PackedResults } from '../../app/platform/results/packed-results.ts';
import type { ResultMatch } from '../../app/platform/results/result-match.ts';
import { bettorNamed } from '../bettor.ts';
import { expect, test, type Sandbox } from '../client.ts';

const dayMs = 24 * 3_600_000;

async function resultsOf(sandbox: Sandbox, time: number): Promise<ResultMatch[]> {
  const day = new Date(time).toLocaleDateString('de', { dateStyle: 'medium' });
  const response = await fetch(`${sandbox.address}/ovix/results/${day}.?language=en`);
  const packed = (await response.json()) as PackedResults | null;
  // A null answer becomes an empty list, so callers need not tell it from a day without matches.
  return packed ? Object.values(unpackResults(packed).resultsMap).flat() : [];
}

test('a match has the same result on tickets and in the results of its day', async ({
  sandbox,
}) => {
  const { ask } = await bettorNamed(sandbox, 'demo');
  const first = await ask<PlayedTicketsPage>('ticket/played?');
  const second = await ask<PlayedTicketsPage>(
    `ticket/played?startId=${first.startIdNext}&previousNext=true`,
  );
  // Tickets hold systems and systems hold matches, hence two flattening steps. Statuses up to 1
  // are dropped, since the table below has entries only for 2 to 5.
  const played = [...first.tickets!, ...second.tickets!]
    .flatMap(({ ticketStatusSystem }) => ticketStatusSystem)
    .flatMap(({ ticketStatusMatch }) => ticketStatusMatch)
    .filter(({ status }) => status > 1);
  // Without two different statuses, the loop below could pass after comparing just one kind of
  // outcome, or nothing at all.
  expect(
    new Set(played.map(({ status }) => status)).size,
    'finished and cancelled',
  ).toBeGreaterThan(1);

  const days = new Map<string, ResultMatch[]>();
  for (const { code, home, away, kickOffTime, status, matchResults } of played) {
    const day = new Date(kickOffTime).toDateString();
    if (!days.has(day)) days.set(day, await resultsOf(sandbox, kickOffTime));
    const result = days.get(day)!.find(({ matchCode }) => matchCode === code)!;
    const { homeStat, awayStat } = result.matchResult ?? { homeStat: {}, awayStat: {} };
    // Tickets and results number their statuses differently: a ticket's 5 must appear as 7 in the
    // results. Soft expectations let the loop go on, so one run lists every match that differs.
    expect
      .soft(
        [result.home, result.away, result.status, homeStat['FULLTIME'], awayStat['FULLTIME']],
        `${home} - ${away}`,
      )
      .toEqual([
        home,
        away,
        { 2: 1, 3: 2, 4: 3, 5: 7 }[status],
        matchResults.fullTime?.h,
        matchResults.fullTime?.a,
      ]);
  }
});

test('a running match ends in the results with the score of the live feed', async ({ sandbox }) => {
  await sandbox.control('live/freeze');
  const { code } = await sandbox.control('live/start-match', { home: 'One', away: 'Two' });
  const find = async () =>
    (await resultsOf(sandbox, Date.now())).find(({ matchCode }) => matchCode === code);
  await sandbox.control('live/set-phase', { code, phase: 'SECOND_HALF', minute: 80 });
  await sandbox.control('live/set-score', { code, home: 7, away: 6 });
  expect(await find()).toMatchObject({ status: 6, live: true });

  await sandbox.control('live/end-match', { code });
  expect(await find()).toMatchObject({
    status: 1,
    matchResult: { homeStat: { FULLTIME: 7 }, awayStat: { FULLTIME: 6 } },
  });
  await sandbox.restore();
});

test('eleven days have results of every kind', async ({ sandbox }) => {
  for (const back of [0, 2, 10]) {
    const results = await resultsOf(sandbox, Date.now() - back * dayMs);
    const sports = new Set(results.map(({ sport }) => sport));
    expect([...sports]).toEqual(expect.arrayContaining(['S', 'T', 'B', 'SN', 'SEL', 'BB', 'ES']));
    // Rows cut the names of leagues after five letters.
    const names = new Set(results.map(({ leagueShort }) => leagueShort));
    expect([...names].filter((name) => name.length > 5)).toEqual([]);
    const statuses = [...new Set(results.map(({ status }) => status))].sort();
    // Late in the evening, all matches of the day have begun.
    const today = new Date().getHours() < 20 ? [0, 6] : [6];
    // Today may hold other statuses beside the expected ones. Past days must have exactly these
    // four, so no match there may still be running, which is status 6.
    if (back === 0) expect(statuses).toEqual(expect.arrayContaining(today));
    else expect(statuses).toEqual([1, 2, 3, 7]);
  }
  // Days 0 to 10 back make eleven; the next one back must already be empty.
  expect(await resultsOf(sandbox, Date.now() - 11 * dayMs)).toEqual([]);
});
