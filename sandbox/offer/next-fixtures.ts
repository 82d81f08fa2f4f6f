import { companionsOf } from './companions.ts';
import { fixturesOfDay, type Fixture } from './fixtures.ts';
import { specialFixtures } from './special-matches.ts';
import { offeredSports } from './sports.ts';

const minute = 60 * 1000;
const day = 24 * 60 * minute;
const daysAhead = 10;
/** Line-ups of youth teams are known late. */
const youthAhead = day / 4;
/** Minutes for which a match that has begun can still be found by its code, with its odds locked. */
const usualFarewell = 5;

/** Of each sport the matches that begin next, and what comes with them. */
export function nextFixtures(now: number): Fixture[] {
  const wanted = new Map(Object.entries(offeredSports).map(([key, sport]) => [key, sport.matches]));
  const fixtures = specialFixtures(now);
  for (let ahead = 0; ahead <= daysAhead; ahead++) {
    for (const fixture of fixturesOfDay(now + ahead * day)) {
      const { sport, isYouth } = fixture.competition;
      const left = wanted.get(sport) ?? 0;
      const lastTime = now + (isYouth ? youthAhead : daysAhead * day);
      if (left === 0 || hasLeft(fixture, now) || fixture.kickOffTime > lastTime) continue;
      // What has begun is in no list any more.
      if (fixture.kickOffTime > now) wanted.set(sport, left - 1);
      fixtures.push(fixture);
    }
  }
  return fixtures.flatMap((fixture) => [fixture, ...companionsOf(fixture)]);
}

/** Whether a match is out of the offer, at the kick-off it was given last. */
export function hasLeft(
  { competition, kickOffTime }: Fixture,
  now: number,
  movedTo = kickOffTime,
): boolean {
  const { leavesAfter = usualFarewell } = offeredSports[competition.sport];
  return now > movedTo + leavesAfter * minute;
}
