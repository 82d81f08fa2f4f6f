import { toUrlSegment } from '../../app/platform/start-up/url-segment.ts';
import type { Call } from '../server/api.ts';
import { inLeagueOrder } from './categories.ts';
import { leagueName } from './competitions.ts';
import type { OfferedMatch } from './offered-match.ts';
import { idsIn, languageOf } from './queries.ts';
import { leagueFields } from './records.ts';

/** Chooses the matches of a list from those that the request allows, which come by kick-off. */
type List = (matches: OfferedMatch[], call: Call) => OfferedMatch[];

/** How many matches of a sport the operator recommends. */
const recommended: Record<string, number> = { S: 45, B: 21, T: 21 };
const fewRecommended = 5;

function perSport(matches: OfferedMatch[]): OfferedMatch[] {
  const counts: Record<string, number> = {};
  return matches.filter(({ fixture: { competition } }) => {
    const { sport } = competition;
    counts[sport] = (counts[sport] ?? 0) + 1;
    return counts[sport] <= (recommended[sport] ?? fewRecommended);
  });
}

const ofLeague: List = (matches, call) => {
  const leagues = idsIn(call, 'leagues');
  return matches.filter(({ fixture }) => leagues.has(fixture.competition.id));
};

const notBegun = (matches: OfferedMatch[]) => matches.filter(({ hasBegun }) => !hasBegun);

export const lists: Record<string, List> = {
  'by-time': (matches) => matches,
  league: ofLeague,
  picked: (matches, call) => {
    const leagues = idsIn(call, 'leagues');
    const groups = idsIn(call, 'groups');
    return inLeagueOrder(
      matches.filter(({ fixture: { competition } }) => {
        const { leagueGroupId } = leagueFields(competition, languageOf(call));
        return leagues.has(competition.id) || groups.has(leagueGroupId);
      }),
    );
  },
  favorites: (matches, call) => {
    const ids = idsIn(call, 'matches');
    return matches.filter(({ fixture }) => ids.has(fixture.id));
  },
  top: (matches) => perSport(notBegun(matches).filter(({ fixture }) => fixture.competition.isTop)),
  'last-minute': (matches) => perSport(notBegun(matches)),
  search: (matches, call) => {
    const term = call.query.get('term') ?? '';
    const wanted = toUrlSegment(term);
    return matches.filter(({ fixture }) => {
      const { home, away, competition, matchCode } = fixture;
      const names = [home, away, leagueName(competition, languageOf(call))];
      return (
        String(matchCode).startsWith(term.trim()) ||
        names.some((name) => toUrlSegment(name).includes(wanted))
      );
    });
  },
};
