import { companionsOf } from './companions.ts';
import { fixturesOfDay, type Fixture } from './fixtures.ts';
import { specialFixtures } from './special-matches.ts';
import { offeredSports } from './sports.ts';

const minute = 60 * 1000;
const day = 24 * 60 * minute;
const daysAhead = 10;
/** Matches of youth teams enter the offer only this long before they begin. */
const youthAhead = day / 4;
/**
 * For this many minutes after its kick-off, a match can still be found by its code. Its odds are locked.
 */
const usualFarewell = 5;

/** The matches of each sport that begin next, with their bonus tips and players. */
export function nextFixtures(now: number): Fixture[] {
  const wanted = new Map(Object.entries(offeredSports).map(([key, sport]) => [key, sport.matches]));
  const fixtures = specialFixtures(now);
  for (let ahead = 0; ahead <= daysAhead; ahead++) {
    for (const fixture of fixturesOfDay(now + ahead * day)) {
      const { sport, isYouth } = fixture.competition;
      const left = wanted.get(sport) ?? 0;
      const lastTime = now + (isYouth ? youthAhead : daysAhead * day);
      if (left === 0 || hasLeft(fixture, now) || fixture.kickOffTime > lastTime) continue;
      // A match that has begun is in no list any more, so it does not count.
      if (fixture.kickOffTime > now) wanted.set(sport, left - 1);
      fixtures.push(fixture);
    }
  }
  return fixtures.flatMap((fixture) => [fixture, ...companionsOf(fixture)]);
}

/** Whether a match has left the offer. `movedTo` is its kick-off when a control has changed it. */
export function hasLeft(
  { competition, kickOffTime }: Fixture,
  now: number,
  movedTo = kickOffTime,
): boolean {
  const { leavesAfter = usualFarewell } = offeredSports[competition.sport];
  return now > movedTo + leavesAfter * minute;
}
