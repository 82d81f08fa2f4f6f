import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { LiveMatchRecord, LiveMessage } from '../../app/platform/live/live-message.ts';
import { LiveOffer } from '../../sandbox/live/live-offer.ts';
import { halves, periods, sets } from '../../sandbox/live/sport-rules.ts';
import { sports } from '../../sandbox/offer/competitions.ts';
import { isPlayedLive } from '../../sandbox/offer/sports.ts';
import { Clock } from '../../sandbox/server/clock.ts';
import { sportNames } from '../../sandbox/start-up/sport-names.ts';
import { expect, test } from '../client.ts';

const saturday = Date.UTC(2026, 9, 17);
const hour = 60 * 60 * 1000;
const playedLive = new Set(sports.filter(isPlayedLive));

/** The live offer of a fixed day, and a listener that follows it by its messages only. */
function liveOffer() {
  const clock = new Clock();
  const known = new Map<number, LiveMatchRecord>();
  const offer = new LiveOffer(clock, ['sr'], (message) => {
    const { matches = [] } = JSON.parse(JSON.stringify(message)) as LiveMessage;
    for (const match of matches) {
      if (match.gone) known.delete(match.matchCode);
      else known.set(match.matchCode, { ...known.get(match.matchCode), ...match });
    }
  });
  const moveTo = (time: number) => {
    clock.setOffset(saturday + time - Date.now());
    offer.follow();
  };
  return { offer, known, moveTo };
}

test('every sport has its name, its icon and a course of its matches', () => {
  const names = new Set(sportNames('en').map(({ sportTypeCode }) => sportTypeCode));
  const icons = readFileSync(join(import.meta.dirname, '../../app/styles/icons.css'), 'utf8');
  // Tennis is played by rules of its own.
  const courses = ['T', ...[halves, periods, sets].flatMap((rules) => Object.keys(rules))];
  expect(
    sports.filter((sport) => !names.has(sport)),
    'without a name in sport-names.ts',
  ).toEqual([]);
  const isDrawn = (sport: string) => icons.split(new RegExp(`\\.sport-${sport}\\b`)).length > 2;
  expect(
    sports.filter((sport) => !isDrawn(sport)),
    'without a picture in icons.css, or not in its list',
  ).toEqual([]);
  expect(
    [...playedLive].filter((sport) => !courses.includes(sport)),
    'without a course in sport-rules.ts',
  ).toEqual([]);
});

test('at any hour many matches of every sport are live, and no team plays two at once', () => {
  const { known, moveTo } = liveOffer();
  for (let time = 0; time < 24 * hour; time += hour / 2) {
    moveTo(time);
    const headers = [...known.values()].map(({ header }) => header!);
    const teams = headers.flatMap(({ leagueId, home, away }) => [
      `${leagueId} ${home}`,
      `${leagueId} ${away}`,
    ]);
    expect(headers.length).toBeGreaterThan(45);
    const shown = new Set(headers.map(({ sport }) => sport));
    expect(
      [...playedLive].filter((sport) => !shown.has(sport)),
      'never pause when fewer begin `together` in their `rhythm`, with more `rounds` there, or more teams',
    ).toEqual([]);
    expect(shown.size, 'sports that are played live').toBe(playedLive.size);
    expect(
      teams.filter((team, place) => teams.indexOf(team) < place),
      'play two matches at once, but not with fewer `rounds` in their `rhythm`',
    ).toEqual([]);
  }
});

test('a client that follows the live messages knows the same as one that loads the full state', () => {
  const { offer, known, moveTo } = liveOffer();
  moveTo(0);
  const first = [...known.keys()];
  for (let time = 0; time < 3 * hour; time += 20_000) moveTo(time);

  const { matches } = JSON.parse(JSON.stringify(offer.state())) as { matches: LiveMatchRecord[] };
  // The order is another one: later matches stand at the end of what the client knows.
  const byCode = (records: Iterable<LiveMatchRecord>) =>
    [...records].sort((one, other) => one.matchCode - other.matchCode);
  expect(byCode(known.values())).toEqual(byCode(matches));
  expect(first.filter((matchCode) => known.has(matchCode)).length).toBeLessThan(10);
});

test('the client learns of a new match, and asks for the full state when a message is missing', async ({
  page,
  sandbox,
}) => {
  const opened = page.waitForEvent('websocket');
  const loaded = page.waitForResponse('**/live/state.json');
  await page.goto('/');
  const socket = await opened;
  await expect.poll(() => sandbox.control('socket/clients')).toHaveLength(1);

  const news = socket.waitForEvent('framereceived', ({ payload }) =>
    String(payload).includes('Sloga Vračar'),
  );
  const teams = { home: 'Sloga Vračar', away: 'Mladost Zvezdara' };
  const { code } = await sandbox.control('live/start-match', teams);
  await news;
  // A message that is lost before the first state has come is not missing.
  await loaded;

  const asked = page.waitForRequest('**/live/state.json');
  await sandbox.control('live/skip-message');
  await sandbox.control('live/set-score', { code, home: 1, away: 0 });
  await sandbox.control('live/set-score', { code, home: 2, away: 0 });
  await asked;
});
