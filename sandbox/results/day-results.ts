import type {
  ListedResult,
  PackedResults,
  ResultLeague,
} from '../../app/platform/results/packed-results.ts';
import { resultStatus, type MatchResult } from '../../app/platform/results/result-match.ts';
import type { PlayedMatchResults, ScorePair } from '../../app/platform/ticket/played-ticket.ts';
import type { LiveOffer } from '../live/live-offer.ts';
import type { Competition } from '../offer/competitions.ts';
import { fixturesOfDay, type Fixture, type Mishap } from '../offer/fixtures.ts';
import { leagueFields } from '../offer/records.ts';
import { isPlayedLive } from '../offer/sports.ts';
import type { Clock } from '../server/clock.ts';
import { dayBefore, readDay } from '../server/days.ts';
import { Standings } from '../ticket/standings.ts';
import { hurdlesBetween, hurdlesLeague } from './hurdles.ts';

type Result = Omit<ListedResult, 'league'>;

interface Correction extends Pick<MatchResult, 'homeStat' | 'awayStat'> {
  status?: number;
}

/** Today and the ten days before it have results. */
const daysBack = 10;
const mishapStatus: Record<Mishap, number> = {
  POSTPONED: resultStatus.postponed,
  ABANDONED: resultStatus.abandoned,
  INTERRUPTED: resultStatus.interrupted,
};

/** The results of a day, with the same scores as on tickets and in the live feed. */
export class DayResults {
  private readonly clock: Clock;
  private readonly live: LiveOffer;
  private readonly standings: Standings;
  /**
   * Finished matches by id, because playing a whole day again takes long. `since` is the time of
   * the first request: when the clock is set back, the match is not finished any more.
   */
  private readonly finished = new Map<number, { since: number; result: Result }>();
  /** What was set by hand, by the match's id. */
  private readonly corrections = new Map<number, Correction>();
  readonly emptyDays = new Set<string>();

  constructor(clock: Clock, live: LiveOffer) {
    this.clock = clock;
    this.live = live;
    this.standings = new Standings(clock, live);
  }

  /** `day` is written "dd.MM.yyyy.". It begins and ends in the given time zone, else in that of the operator. */
  of(day: string, language: string, timeZone?: string): PackedResults | null {
    const { start, end } = readDay(day, timeZone);
    const now = this.clock.now();
    const first = dayBefore(now, daysBack, timeZone).start;
    if (!(start >= first && start <= now) || this.emptyDays.has(day)) return null;

    const places = new Map<Competition, number>();
    const matches = this.fixtures(start, end).map((fixture) => {
      const { competition } = fixture;
      if (!places.has(competition)) places.set(competition, places.size);
      return { ...this.resultOf(fixture), league: places.get(competition)! };
    });
    const hurdles = hurdlesBetween(start, end, now).map((duel) => ({
      ...duel,
      resultsType: 'OFFICIAL' as const,
      league: places.size,
    }));
    const leagues = [...places.keys()].map((competition) => leagueOf(competition, language));
    return {
      leagues: [...leagues, hurdlesLeague(language)],
      matches: [...matches, ...hurdles].map((match) => this.correct(match)),
    };
  }

  setStatus(id: number, status: number): void {
    this.correctionOf(id).status = status;
  }

  setStatistic(id: number, key: string, home: number, away: number): void {
    const { homeStat, awayStat } = this.correctionOf(id);
    homeStat[key] = home;
    awayStat[key] = away;
  }

  private correctionOf(id: number): Correction {
    const correction = this.corrections.get(id) ?? { homeStat: {}, awayStat: {} };
    this.corrections.set(id, correction);
    return correction;
  }

  private correct(match: ListedResult): ListedResult {
    const correction = this.corrections.get(match.id);
    if (!correction) return match;
    const { status = match.status, homeStat, awayStat } = correction;
    const matchResult = {
      homeStat: { ...match.matchResult?.homeStat, ...homeStat },
      awayStat: { ...match.matchResult?.awayStat, ...awayStat },
    };
    return { ...match, status, matchResult };
  }

  private fixtures(start: number, end: number): Fixture[] {
    const calendar = [...new Set([fixturesOfDay(start), fixturesOfDay(end - 1)])].flat();
    const known = new Set(calendar.map(({ id }) => id));
    const startedByHand = this.live.seen().filter(({ id }) => !known.has(id));
    return [...calendar, ...startedByHand].filter(
      ({ kickOffTime }) => kickOffTime >= start && kickOffTime < end,
    );
  }

  private resultOf(fixture: Fixture): Result {
    const now = this.clock.now();
    const known = this.finished.get(fixture.id);
    if (known && known.since <= now) return known.result;
    const result = this.describe(fixture);
    const isFinished = result.status === resultStatus.finished;
    if (isFinished) this.finished.set(fixture.id, { since: now, result });
    return result;
  }

  private describe(fixture: Fixture): Result {
    const { id, matchCode, home, away, kickOffTime, competition, mishap } = fixture;
    const { sport } = competition;
    const match = { id, matchCode, home, away, kickOffTime };
    const running = this.live.running(matchCode);
    if (running?.fixture.id === id) {
      const isAnnounced = running.play.results.phase === 'NOT_STARTED';
      const status = isAnnounced ? resultStatus.notStarted : resultStatus.live;
      return { ...match, live: true, resultsType: '', status };
    }
    const { status, matchResults } = this.standings.of({ id, sport, kickOffTime });
    if (status !== 2) {
      const own = status > 2 && mishap ? mishapStatus[mishap] : resultStatus.notStarted;
      return { ...match, live: false, resultsType: '', status: own };
    }
    return {
      ...match,
      live: isPlayedLive(sport),
      resultsType: sport === 'ES' ? 'ES' : 'OFFICIAL',
      status: resultStatus.finished,
      matchResult: finalResult(matchResults),
    };
  }
}

function leagueOf(competition: Competition, language: string): ResultLeague {
  const { sport, leagueId, leagueName, leagueToken, leagueGroupToken } = leagueFields(
    competition,
    language,
  );
  const texts = {
    leagueName,
    leagueToken,
    leagueGroupToken,
    leagueShort: competition.shortName ?? '',
  };
  return { sport, leagueId, ...texts };
}

function finalResult({ fullTime, halfTime }: PlayedMatchResults): MatchResult {
  const statistics = (side: keyof ScorePair) => ({
    ...(halfTime && { FIRST_HALF: halfTime[side] }),
    ...(fullTime && { FULLTIME: fullTime[side] }),
  });
  return { homeStat: statistics('h'), awayStat: statistics('a') };
}
