/*
 * Tests of the sandbox that plays the operator: the contents of its offer, its odds, times, search
 * and favourites. Some tests ask the running sandbox over HTTP through the helpers below, which
 * also unpack the match lists. Others create an Offer with a Clock of their own and move time by
 * setting the offset of the clock and then calling follow(). The sandbox is restored before each
 * test, so matches added or odds closed by one test do not reach the next.
 */
import { setImmediate } from 'node:timers/promises';
import { brotliCompressSync, constants } from 'node:zlib';
import type { Configuration } from '../../app/platform/base/configuration/global-config.ts';
import type { BetPages, OfferDefinitions } from '../../app/platform/offer/definitions.ts';
import type { Favorite } from '../../app/platform/offer/favorite.ts';
import { unpackMatches, type PackedMatches } from '../../app/platform/offer/match-list.ts';
import type {
  MatchChange,
  OfferCategory,
  PrematchMatch,
} from '../../app/platform/offer/offer-records.ts';
import { findMainLine } from '../../app/platform/offer/special-value.ts';
import { PickResult } from '../../app/platform/ticket/ticket-arithmetic.ts';
import { readTicketRules } from '../../app/platform/ticket/ticket-rules.ts';
import { LiveOffer } from '../../sandbox/live/live-offer.ts';
import { mainMatchCodeOf } from '../../sandbox/offer/companions.ts';
import { fixturesOfDay } from '../../sandbox/offer/fixtures.ts';
import { Offer } from '../../sandbox/offer/offer.ts';
import { OfferedMatch } from '../../sandbox/offer/offered-match.ts';
import { specialFixtures } from '../../sandbox/offer/special-matches.ts';
import { Clock } from '../../sandbox/server/clock.ts';
import { readDay } from '../../sandbox/server/days.ts';
import { judge } from '../../sandbox/ticket/outcomes.ts';
import { Standings } from '../../sandbox/ticket/standings.ts';
import { expect, test, type Sandbox } from '../client.ts';

const minute = 60 * 1000;

/**
 * T is only asserted, not checked against the answer. A failed status throws with the path, so the
 * report names the request. Names come in Serbian unless the query itself asks for another
 * language.
 */
async function ask<T>(sandbox: Sandbox, path: string): Promise<T> {
  const response = await fetch(`${sandbox.address}/ovix/offer/${path}`, {
    headers: { 'Accept-Language': 'sr' },
  });
  if (!response.ok) throw new Error(`${path}: ${response.status}`);
  return (await response.json()) as T;
}

async function matches(sandbox: Sandbox, path: string): Promise<PrematchMatch[]> {
  return unpackMatches(await ask<PackedMatches>(sandbox, `matches/${path}`)).esMatches;
}

/**
 * Unlike the lists under matches/, this answer is not packed, so it does not go through
 * unpackMatches.
 */
const playersOf = async (sandbox: Sandbox, code: number): Promise<PrematchMatch[]> =>
  (await ask<{ esMatches: PrematchMatch[] }>(sandbox, `players?code=${code}`)).esMatches;

test.beforeEach(({ sandbox }) => sandbox.restore());

test('a thousand football matches are a small answer', async ({ sandbox }) => {
  const list = await ask<PackedMatches>(sandbox, 'matches/by-time?sport=S');

  // Without this lower bound, a short list would pass the size check for the wrong reason.
  expect(list.matches.length).toBeGreaterThan(1000);
  // The quality is fixed because the size depends on it, and Node would otherwise use the slowest
  // and strongest level. The limit leaves less than 60 bytes for each match.
  const params = { [constants.BROTLI_PARAM_QUALITY]: 4 };
  expect(brotliCompressSync(JSON.stringify(list), { params }).length).toBeLessThan(60_000);
});

test('the pages show known groups, and no two picks of a sport share a tip type', async ({
  sandbox,
}) => {
  const { groups } = await ask<OfferDefinitions>(sandbox, 'definitions');
  const pages = await ask<BetPages>(sandbox, 'pages');

  // The pages are nested by page, sport and phase, and only the phase DEFAULT is compared.
  // Filtering for unknown groups and expecting an empty list makes a failure print the offenders.
  const known = new Set(groups.map(({ id }) => id));
  const shown = Object.values(pages).flatMap((sports) =>
    Object.values(sports).flatMap((phases) => phases['DEFAULT']),
  );
  expect(shown.filter(({ betPickGroupId }) => !known.has(betPickGroupId))).toEqual([]);

  // The sport is part of the key, so "1_S" and "1_B" may stand side by side, while a second "1_S"
  // makes the set smaller than the list. Groups of the display type MM are left out and may repeat
  // tip types.
  const tipTypes = groups
    .filter(({ displayType }) => displayType !== 'MM')
    .flatMap(({ sport, tipTypes }) => tipTypes.map((tipType) => `${tipType}_${sport}`));
  expect(new Set(tipTypes).size).toBe(tipTypes.length);
});

test('odds leave the operator a reasonable margin, and a list shows those of the main line', async ({
  sandbox,
}) => {
  const listed = (await matches(sandbox, 'by-time?sport=S')).filter(({ status }) => status === 0);
  // The sum of the inverse odds is what a sure return of 1 costs. Odds of 2.5, 3.2 and 2.8 give
  // 0.4 + 0.3125 + 0.357, about 1.07, which lies between the two limits.
  const margins = listed.map(({ odds }) => 1 / odds![1] + 1 / odds![2] + 1 / odds![3]);
  // A missing odd makes the sum NaN and an odd of 0 makes it infinite. Either would spoil the
  // minimum or the maximum, so such matches are dropped first.
  expect(Math.min(...margins.filter(Number.isFinite))).toBeGreaterThan(1.03);
  expect(Math.max(...margins.filter(Number.isFinite))).toBeLessThan(1.12);

  // The odds may change between the two requests, so both are repeated until they have the same version.
  let match: PrematchMatch;
  let full: PrematchMatch;
  do {
    // The list is asked before the single match, so only the latter can be newer. Both are
    // assigned anew in each round, and it does not matter if another match has moved to this place
    // meanwhile.
    match = (await matches(sandbox, 'by-time?sport=S')).filter(({ status }) => status === 0)[10];
    full = await ask<PrematchMatch>(sandbox, `match?code=${match.matchCode}`);
  } while (full.tmstmp > match.tmstmp);
  const { betMap } = full;
  // Odds that are not open, with a status other than U, are given as undefined and so do not take
  // part in the choice of the line. The list must name the same line as its parameter line10.
  const line = findMainLine([10, 11], betMap!, ({ s, ov }) => (s === 'U' ? ov : undefined))!;
  expect(match.params).toMatchObject({ line10: line });
  expect([match.odds![10], match.odds![11]]).toEqual([betMap![10][line].ov, betMap![11][line].ov]);
});

test('rare cases are in the offer', async ({ sandbox }) => {
  const count = async (path: string) => (await matches(sandbox, path)).length;
  for (const list of ['top', 'bonus', 'last-minute']) {
    // Promise.all keeps the order of the requests whatever the order of the answers, so the
    // numbers stand for S, B and T.
    const counts = ['S', 'B', 'T'].map((sport) => count(`${list}?sport=${sport}`));
    expect(await Promise.all(counts), list).toEqual([45, 21, 5]);
  }
  expect(await count('by-time?sport=H')).toBe(120);
  const soon = await ask<OfferCategory[]>(sandbox, 'categories/sports?hours=1');
  expect(soon.map(({ id }) => id)).not.toContain('GO');

  const leagues = await ask<OfferCategory[]>(sandbox, 'categories/leagues?sport=SF');
  // Two leagues have the same name and differ only in their count, so name and count are compared
  // together. Other leagues may be present, in any order.
  expect(leagues.map(({ name, count }) => `${name} ${count}`)).toEqual(
    expect.arrayContaining(['Letnja liga 45', 'Letnja liga 2', ' 1']),
  );
  const rare = await matches(sandbox, 'league?leagues=1005');
  expect(rare.filter(({ betMap }) => betMap).length).toBe(1);
  // Checks two things at once: exactly one match of the league has no odds at all, and its count
  // of odds is 0.
  expect(rare.filter(({ odds }) => odds === null).map(({ oddsCount }) => oddsCount)).toEqual([0]);
  expect(rare.filter(({ oddsCount }) => oddsCount === 40).length).toBe(1);
  const { matchCode } = rare.find(({ superMatch }) => superMatch)!;
  expect(await playersOf(sandbox, matchCode)).toHaveLength(5);
});

test('a bonus tip has the players of its match', async ({ sandbox }) => {
  const tips = await matches(sandbox, 'bonus?sport=S');
  // A bonus tip has a match code of its own and also names the code of the ordinary match. The
  // players must be the same under both.
  const { matchCode, mainMatchCode } = tips.find(({ superMatch }) => superMatch)!;
  const players = await playersOf(sandbox, matchCode);
  expect(players).toHaveLength(5);
  expect(players).toEqual(await playersOf(sandbox, mainMatchCode!));
});

test('each odd of a bonus tip is higher than the usual one', () => {
  const offer = new Offer(new Clock(), () => undefined);
  const pairs = offer.bonusTips().flatMap(({ fixture, odds }) => {
    // The way from a tip to its ordinary match goes through the fixture. Object.entries turns the
    // tip types into strings, hence the conversion back to a number.
    const usual = offer.find(mainMatchCodeOf(fixture)!)!.odds;
    return Object.entries(odds).flatMap(([tipType, lines]) =>
      Object.entries(lines).map(([line, odd]) => ({ odd, usual: usual[Number(tipType)][line] })),
    );
  });
  // Guards the next check, which would also pass if there were no tips to compare.
  expect(pairs.length).toBeGreaterThan(10_000);
  // Written as a negation so that a missing usual odd is reported too: a comparison with undefined
  // is false, and "odd <= usual" would let it pass.
  expect(pairs.filter(({ odd, usual }) => !(odd > usual))).toEqual([]);
});

test('tickets of bonus tips cost more than they pay back, also with the bonus for many matches', async ({
  sandbox,
}) => {
  const response = await fetch(`${sandbox.address}/ovix/configuration.json`);
  const { bonusTable } = readTicketRules((await response.json()) as Configuration);
  const tips = await matches(sandbox, 'bonus?sport=S');
  // Who backs all three results of a match pays so much for a sure win of 1.
  const prices = tips.map(({ odds }) =>
    [1, 2, 3].reduce((sum, tipType) => sum + 1 / odds![tipType], 0),
  );
  const price = prices.reduce((sum, one) => sum + one, 0) / prices.length;

  expect(bonusTable.size).toBeGreaterThan(0);
  for (const [count, percent] of bonusTable) {
    // If one match costs price on average, a stake of 1 on count matches brings back 1 / price **
    // count, raised by the bonus. With a price of 1.05, five matches and 10 percent, that is 1.1 /
    // 1.276, about 0.86. The player must stay below 1 at every step of the table.
    expect((1 + percent / 100) / price ** count, `${count} matches`).toBeLessThan(1);
  }
});

test('no kind of bet brings back more than its stakes in the long run', async () => {
  const clock = new Clock();
  const standings = new Standings(clock, new LiveOffer(clock, [], () => undefined));
  // Count, sum and sum of squares are enough for the mean and its uncertainty, so the single bets
  // need not be kept.
  const kinds = new Map<string, { count: number; sum: number; squares: number }>();
  const fixtures = [5, 6, 7, 8].flatMap((date) => fixturesOfDay(Date.UTC(2026, 0, date)));
  // Each day has only one of these, and its guests are much stronger.
  for (let date = 0; date < 500; date++) {
    // Date.UTC carries days beyond the month over: 0 is the last day of December 2025, and 499 is
    // in May 2027.
    const rare = specialFixtures(Date.UTC(2026, 0, date));
    fixtures.push(...rare.filter(({ home }) => home === 'Odds in the list'));
  }
  for (const fixture of fixtures) {
    // The operator of this worker loses its connections when it stands still for seconds.
    await setImmediate();
    const { competition, id, kickOffTime } = fixture;
    const { sport } = competition;
    const { outcomes } = standings.of({ id, sport, kickOffTime });
    if (!outcomes) continue;
    // The match is given the time an hour before its own kick-off, so all fixtures are compared at
    // the same distance from their start.
    const { odds } = new OfferedMatch(fixture, kickOffTime - 60 * minute, 0);
    for (const [tipType, lines] of Object.entries(odds)) {
      for (const [line, odd] of Object.entries(lines)) {
        const result = judge(sport, Number(tipType), line, outcomes);
        // What a stake of 1 brings back: the odd when won, the stake itself when cancelled, and
        // otherwise nothing.
        const back = result === PickResult.won ? odd : result === PickResult.cancelled ? 1 : 0;
        // The limits fall, so the first that fits is the highest: 2.7 fails 8 and 4 and belongs to
        // "odds from 2". In rising order, each odd of at least 1 would end up in the same range.
        const range = [8, 4, 2, 1.3, 1].find((from) => odd >= from);
        const kind = `${sport}, tip type ${tipType}, odds from ${range}`;
        const { count, sum, squares } = kinds.get(kind) ?? { count: 0, sum: 0, squares: 0 };
        kinds.set(kind, { count: count + 1, sum: sum + back, squares: squares + back ** 2 });
      }
    }
  }
  // A kind counts as profitable only if its mean is above 1 by more than five standard errors.
  // With 400 bets and a variance of 1 the error is 0.05, so a mean of 1.2 is still taken for
  // chance, and one of 1.3 is not. Without this distance, some of the many kinds would fail by
  // luck. Kinds of at most 100 bets are not judged.
  const profitable = [...kinds].filter(([, { count, sum, squares }]) => {
    const mean = sum / count;
    const doubt = Math.sqrt((squares / count - mean ** 2) / count);
    return count > 100 && mean - 5 * doubt > 1;
  });
  expect(kinds.size).toBeGreaterThan(1000);
  expect(profitable.map(([kind]) => kind)).toEqual([]);
});

test('the leagues with rare cases keep their size and an added match over midnight', () => {
  const day = 24 * 60 * minute;
  // The time since the epoch is rounded up to whole days, which gives the next midnight in UTC.
  const midnight = Math.ceil(Date.now() / day) * day;
  const clock = new Clock();
  const offer = new Offer(clock, () => undefined);
  // Reads the offer anew at each call, so the last line of the test sees the matches after
  // midnight.
  const league = (id: number) => offer.all().filter(({ fixture }) => fixture.competition.id === id);
  // The offset is the distance from the real time, so the wanted time minus Date.now() puts the
  // clock there, here one minute before midnight.
  clock.setOffset(midnight - minute - Date.now());
  // A copy of an existing fixture keeps its league and kick-off, but needs an id and a code of its
  // own to be a match apart. It is among the 7 expected below.
  offer.add({ ...league(1005)[0].fixture, id: 98_000, matchCode: 98_000 });

  clock.setOffset(midnight + minute - Date.now());
  // Moving the clock alone does not bring the offer up to date; follow() lets it take in the new
  // day.
  offer.follow();

  expect([1002, 1003, 1004, 1005].map((id) => league(id).length)).toEqual([45, 2, 1, 7]);
});

test('matches come in the order and language asked for, in the time asked for', async ({
  sandbox,
}) => {
  const soon = await matches(sandbox, 'by-time?sport=S&hours=12&language=en');
  const kickOffs = soon.map(({ kickOffTime }) => kickOffTime);
  // toSorted returns a copy, so the order of the answer itself is compared.
  expect(kickOffs).toEqual(kickOffs.toSorted((one, other) => one - other));
  // 720 minutes are the 12 hours of the query. The time is read after the answer has come, so the
  // limit cannot lie before the one at the request.
  expect(Math.max(...kickOffs)).toBeLessThanOrEqual(Date.now() + 720 * minute);

  const found = await matches(sandbox, 'search?term=cukaricki&language=en');
  expect(found.length).toBeGreaterThan(0);
  expect(new Set(found.map(({ leagueName }) => leagueName))).toContain('Serbia, Superliga');
});

test('a day begins and ends at midnight of the given time zone, also when its clocks change', () => {
  // Each row has a day, a zone, and the expected start and end in UTC. The end is not always 24
  // hours after the start: 8 March in New York lasts 23 hours, from 05:00Z to 04:00Z, and 5 April
  // in Sydney lasts 25.
  for (const [day, timeZone, start, end] of [
    ['30.12.2026', undefined, '2026-12-29T23:00Z', '2026-12-30T23:00Z'],
    ['30.12.2026', 'America/New_York', '2026-12-30T05:00Z', '2026-12-31T05:00Z'],
    ['31.12.2026', 'Australia/Sydney', '2026-12-30T13:00Z', '2026-12-31T13:00Z'],
    ['08.03.2026', 'America/New_York', '2026-03-08T05:00Z', '2026-03-09T04:00Z'],
    ['05.04.2026', 'Australia/Sydney', '2026-04-04T13:00Z', '2026-04-05T14:00Z'],
    // At midnight, the clocks are put to one o'clock.
    ['24.04.2026', 'Africa/Cairo', '2026-04-23T22:00Z', '2026-04-24T21:00Z'],
    // At midnight, they are put back to eleven o'clock, and midnight comes again.
    ['30.10.2026', 'Africa/Cairo', '2026-10-29T22:00Z', '2026-10-30T22:00Z'],
    // At one o'clock, they are put back to midnight.
    ['01.11.2026', 'America/Havana', '2026-11-01T04:00Z', '2026-11-02T05:00Z'],
  ] as const) {
    // A soft expectation lets the loop go on, so one run shows all the rows that fail.
    expect
      .soft(readDay(day, timeZone), `${day} ${timeZone}`)
      .toEqual({ start: Date.parse(start), end: Date.parse(end) });
  }
});

test('the search needs every word, in any order and in either script', async ({ sandbox }) => {
  // Both matches have the same home team and differ only in their guests. Each search term has a
  // word from the guests of the first match, so the second would be found only if one matching
  // word were enough.
  const add = (away: string) =>
    sandbox.control('offer/add-match', {
      league: 1,
      seconds: 7200,
      home: 'Sloga Vračar Đere',
      away,
    });
  const { match } = await add('Džoker Ljubiš');
  await add('Mladost Zvezdara');
  // The terms cover a missing diacritic, a lone hyphen, Cyrillic letters, and both "dere" and
  // "djere" for Đ.
  for (const term of [
    'vracar dzoker',
    'Ljubiš - Sloga',
    'Врачар Џокер Љубиш',
    'dzoker dere',
    'ljubis djere',
  ]) {
    const found = await matches(sandbox, `search?term=${encodeURIComponent(term)}`);
    expect(
      found.map(({ id }) => id),
      term,
    ).toEqual([match]);
  }
});

test('a change by the controls gives the match a new version, and a closed odd cannot be played', async ({
  sandbox,
}) => {
  // The last match by time has the latest kick-off, so its odds are the least likely to close on
  // their own during the test.
  const [match] = (await matches(sandbox, 'by-time?sport=H')).slice(-1);
  const { matchCode, tmstmp } = match;
  // No new odd is given here, and the odd is expected to be closed afterwards.
  await sandbox.control('offer/set-odd', { match: matchCode, tipType: 1 });

  const changed = await ask<PrematchMatch>(sandbox, `match?code=${matchCode}`);
  expect(changed.tmstmp).toBeGreaterThan(tmstmp);
  expect(changed.betMap![1]['NULL'].s).not.toBe('U');
  // The old version serves as the starting point: a client that knows the match up to there must
  // learn of the change.
  expect(await ask<MatchChange[]>(sandbox, `changes?since=${tmstmp}`)).toContainEqual([
    match.id,
    changed.tmstmp,
  ]);
});

test('each player has his own favourites', async ({ sandbox }) => {
  // Posts when a favourite is given and reads otherwise. A refused request returns its status
  // instead of throwing, so a test can compare it with 401.
  const favorites = async (token: string, favorite?: Favorite) => {
    const response = await fetch(`${sandbox.address}/ovix/offer/favorites`, {
      method: favorite ? 'POST' : 'GET',
      headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` },
      body: favorite && JSON.stringify(favorite),
    });
    return response.ok ? ((await response.json()) as unknown) : response.status;
  };
  const newToken = async () => {
    const player = (await sandbox.control('player/create'))['username'];
    return String((await sandbox.control('player/log-in', { player }))['token']);
  };
  const [ana, maja] = [await newToken(), await newToken()];
  const league: Favorite = { kind: 'league', scope: '', id: '7', chosen: true };

  await favorites(ana, league);
  expect(await favorites(ana)).toEqual([league]);
  expect(await favorites(maja)).toEqual([]);
  expect(await favorites('')).toBe(401);

  // The same entry with chosen set to false takes the favourite away again, so nothing remains in
  // the list.
  await favorites(ana, { ...league, chosen: false });
  expect(await favorites(ana)).toEqual([]);
});

test('odds change slowly, close a minute before the match, and leave the offer with it', () => {
  const clock = new Clock();
  const notices: MatchChange[] = [];
  const offer = new Offer(clock, (changes) => notices.push(...changes));
  const start = Date.now();
  const football = offer.all().filter(({ fixture }) => fixture.competition.sport === 'S');
  // The test first moves ten minutes ahead and then to a minute before this match. With more than
  // 20 minutes left, the clock never has to go back.
  const [match] = football.filter(({ kickOffTime }) => kickOffTime > start + 20 * minute);
  const { matchCode } = match.fixture;
  // Keeps the odds objects themselves, not copies. The check below compares by identity and so
  // counts the matches whose odds have been replaced.
  const odds = football.map(({ odds }) => odds);
  const moveTo = (time: number) => {
    clock.setOffset(time - Date.now());
    offer.follow();
  };
  for (let later = 1; later <= 10; later++) moveTo(start + later * minute);

  const moved = football.filter((changed, index) => changed.odds !== odds[index]).length;
  expect(moved).toBeGreaterThan(football.length / 100);
  expect(moved).toBeLessThan(football.length / 3);
  const versions = notices.map(([, version]) => version);
  // Notices must come with versions that do not fall, since clients ask for the changes after a
  // version they know.
  expect(versions).toEqual(versions.toSorted((one, other) => one - other));

  moveTo(match.kickOffTime - minute - 1000);
  expect(offer.openOdd(matchCode, 1, 'NULL')).toBeGreaterThan(1);
  // Leaving out the line must mean the same as the line NULL.
  expect(offer.openOdd(matchCode, 1, undefined)).toBe(offer.openOdd(matchCode, 1, 'NULL'));
  // Here only the clock moves, by a millisecond past the closing time, and follow() is not called.
  // The odd must be closed as soon as it is asked for, not just at the next update.
  clock.setOffset(match.kickOffTime - minute + 1 - Date.now());
  expect(offer.openOdd(matchCode, 1, 'NULL')).toBe(0);

  // After the kick-off the match can still be found for a while, with status 6, and half an hour
  // later it is gone.
  moveTo(match.kickOffTime + minute);
  expect(offer.find(matchCode)?.status).toBe(6);
  moveTo(match.kickOffTime + 30 * minute);
  expect(offer.find(matchCode)).toBeUndefined();
});
