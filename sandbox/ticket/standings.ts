import type { LiveResults } from '../../app/platform/live/live-records.ts';
import type { PlayedMatchResults, ScorePair } from '../../app/platform/ticket/played-ticket.ts';
import { courseOf, newPlay, type Play } from '../live/course.ts';
import type { LiveOffer } from '../live/live-offer.ts';
import { halves, periods, sets } from '../live/sport-rules.ts';
import type { Clock } from '../server/clock.ts';
import { playedId, playerNumber } from '../offer/companions.ts';
import { fixturesOfDay, type Fixture, type Mishap } from '../offer/fixtures.ts';
import type { Strengths } from '../offer/outcomes.ts';
import { findSpecialFixture } from '../offer/special-matches.ts';
import { strengthsOf } from '../offer/strengths.ts';
import { seededRandom } from '../server/random.ts';
import { drawOutcomes, outcomesOf, type Outcomes } from './outcomes.ts';
import { playerOutcomes } from './player-outcomes.ts';

/** The state of a match in the form that played tickets use. */
export interface Standing {
  /** 0 not started, 1 running, 2 finished, 3 to 5 not played to the end. */
  status: number;
  matchResults: PlayedMatchResults;
  /** Set when the match has ended. */
  outcomes?: Outcomes;
}

interface Match {
  id: number;
  sport: string;
  kickOffTime: number;
}

/** All picks on such a match are cancelled. */
const mishaps: Record<Mishap, Standing> = {
  POSTPONED: { status: 3, matchResults: { status: 'POSTPONED' } },
  ABANDONED: { status: 4, matchResults: { status: 'ABANDONED' } },
  INTERRUPTED: { status: 5, matchResults: { status: 'INTERRUPTED' } },
};
export const postponed = mishaps.POSTPONED;

/** A match that is not simulated ends after this time. */
const unseenMatchMs = 2 * 60 * 60 * 1000;
/** Small football is simulated like football. */
const playedLike: Record<string, string> = { SF: 'S' };
const followed = new Set([...Object.keys({ ...halves, ...periods, ...sets }), 'T']);

const even: Strengths = { lead: 0, pace: 1 };

const findFixture = (id: number, kickOffTime: number): Fixture | undefined =>
  fixturesOfDay(kickOffTime).find((fixture) => fixture.id === id) ??
  findSpecialFixture(id, kickOffTime);

/** Finds out the state of a ticket's matches, whether the live feed contains them or not. */
export class Standings {
  private readonly clock: Clock;
  private readonly live: LiveOffer;

  constructor(clock: Clock, live: LiveOffer) {
    this.clock = clock;
    this.live = live;
  }

  of({ id: ownId, sport, kickOffTime }: Match): Standing {
    const id = playedId(ownId);
    const player = playerNumber(ownId);
    if (player !== undefined) return this.ofPlayer(player, { id, sport: 'S', kickOffTime });
    const now = this.clock.now();
    const known = this.live.playOf(id);
    if (known) return known.isOver ? finished(sport, known.play) : running(known.play.results);
    if (now < kickOffTime) return { status: 0, matchResults: { status: 'NOT_STARTED' } };
    const fixture = findFixture(id, kickOffTime);
    if (fixture?.mishap) return mishaps[fixture.mishap];
    const strengths = fixture ? strengthsOf(fixture) : even;
    const course = playedLike[sport] ?? sport;
    if (followed.has(course)) return playUntil(now, { id, sport: course, kickOffTime }, strengths);
    if (now < kickOffTime + unseenMatchMs) return { status: 1, matchResults: { status: 'LIVE' } };
    return ended(drawOutcomes(sport, id, strengths.lead));
  }

  /** Only football matches have bets on players. */
  private ofPlayer(player: number, match: Match): Standing {
    const { status, matchResults, outcomes } = this.of(match);
    return {
      status,
      // Beside the names of a player and his team, the score of the match would look like his own.
      matchResults: { status: matchResults.status },
      ...(outcomes && { outcomes: playerOutcomes(outcomes, match.id, player) }),
    };
  }
}

/**
 * Plays the match again up to the given time. The play is calculated from the match's id, so it is the
 * same as in the live feed.
 */
function playUntil(now: number, { id, sport, kickOffTime }: Match, strengths: Strengths): Standing {
  const play = newPlay(sport, seededRandom(id), strengths);
  const course = courseOf(sport, play);
  for (let time = kickOffTime; time <= now;) {
    const step = course.next();
    if (step.done) return finished(sport, play);
    time += step.value * 1000;
  }
  return running(play.results);
}

function running(results: LiveResults): Standing {
  const { phase } = results;
  const scores = {
    currentScore: scoreOf(results, 'CURRENT_SCORE'),
    halfTime: scoreOf(results, 'FIRST_HALF'),
  };
  return { status: 1, matchResults: { status: 'LIVE', phase, ...scores } };
}

function finished(sport: string, play: Play): Standing {
  return ended(outcomesOf(sport, play), scoreOf(play.results, 'FIRST_HALF'));
}

export function ended(outcomes: Outcomes, halfTime?: ScorePair): Standing {
  const { home, away } = outcomes.whole.whole;
  const matchResults = { status: 'FINISHED', fullTime: { h: home, a: away }, halfTime };
  return { status: 2, matchResults, outcomes };
}

function scoreOf({ homeStat, awayStat }: LiveResults, key: string): ScorePair | undefined {
  return key in homeStat ? { h: homeStat[key], a: awayStat[key] } : undefined;
}
