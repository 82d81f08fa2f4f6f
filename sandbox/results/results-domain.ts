import type { MatchResult } from '../../app/platform/results/result-match.ts';
import type { RunningMatch } from '../live/running-match.ts';
import { languageOf } from '../offer/queries.ts';
import type { Operator } from '../operator.ts';
import { timeZoneOf } from '../server/days.ts';
import { number, optional, record, text } from '../server/fields.ts';
import { DayResults } from './day-results.ts';

/** The results of the last days. Matches are named by their id, days are written "dd.MM.yyyy.". */
export function resultsDomain({ api, clock, faults, live, sockets }: Operator): void {
  const results = new DayResults(clock, live);
  /** The results of a day, which is written "dd.MM.yyyy.". Null when it has none. */
  api.get('/ovix/results/:day', (call) =>
    results.of(call.params['day'], languageOf(call), timeZoneOf(call.query)),
  );

  const tell = (matchId: number, maps: Pick<MatchResult, 'homeStat' | 'awayStat'>) =>
    sockets.send({ kind: 'result', matchId, ...maps });
  live.onEnd((match) => tell(match.fixture.id, finalStatistics(match)));

  api.control('result', 'set-status', (body) =>
    results.setStatus(number(body, 'match'), number(body, 'status')),
  );
  api.control('result', 'set-statistic', (body) =>
    results.setStatistic(
      number(body, 'match'),
      text(body, 'key'),
      number(body, 'home'),
      number(body, 'away'),
    ),
  );
  api.control('result', 'send-update', (body) => {
    const statistics = (side: string) => record(record(body)[side]) as MatchResult['homeStat'];
    tell(number(body, 'match'), {
      homeStat: statistics('homeStat'),
      awayStat: statistics('awayStat'),
    });
  });

  const plan = (body: unknown, fault: { delay: number; status?: number }) =>
    faults.plan({
      path: `/ovix/results/${text(body, 'date')}`,
      times: optional(number, body, 'times') ?? 1,
      ...fault,
    });
  api.control('result', 'fail-day', (body) => plan(body, { delay: 0, status: 500 }));
  api.control('result', 'delay-day', (body) => plan(body, { delay: number(body, 'milliseconds') }));
  api.control('result', 'empty-day', (body) => void results.emptyDays.add(text(body, 'date')));
}

/** What the live feed does not tell. Esports have all statistics, because another feed counts them. */
function finalStatistics({
  fixture,
  play,
}: RunningMatch): Pick<MatchResult, 'homeStat' | 'awayStat'> {
  const { homeStat, awayStat } = play.results;
  const isWhole = fixture.competition.sport === 'ES';
  const final = (statistics: MatchResult['homeStat']) => ({
    ...(isWhole && statistics),
    FULLTIME: statistics['CURRENT_SCORE'],
  });
  return { homeStat: final(homeStat), awayStat: final(awayStat) };
}
