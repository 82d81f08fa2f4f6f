import { isClosedForKickOff } from '../../app/platform/offer/kick-off.ts';
import { toMatchFilter } from '../../app/platform/results/match-filter.ts';
import type { Call } from '../server/api.ts';
import { inLeagueOrder } from './categories.ts';
import { leagueName } from './competitions.ts';
import type { OfferedMatch } from './offered-match.ts';
import { promoGroups } from './promo-groups.ts';
import { idsIn, languageOf } from './queries.ts';
import { leagueFields } from './records.ts';
import { offeredSports } from './sports.ts';

/** Chooses the matches of a list. It gets all matches that the request allows, sorted by kick-off. */
type List = (matches: OfferedMatch[], call: Call, now: number) => OfferedMatch[];

const minute = 60 * 1000;
const day = 24 * 60 * minute;

/** How many matches of a sport the operator recommends. */
const recommended: Record<string, number> = { S: 45, B: 21 };
const fewRecommended = 5;

/**
 * Some matches of each sport, in the order of the sports: a request for only a few gets football. Matches
 * that are about to begin are left out, because their odds are closed.
 */
function recommend(matches: OfferedMatch[], now: number): OfferedMatch[] {
  const open = matches.filter(
    ({ hasBegun, kickOffTime }) => !hasBegun && !isClosedForKickOff(kickOffTime, now),
  );
  const bySport = Map.groupBy(open, ({ sport }) => sport);
  return Object.entries(offeredSports).flatMap(([key, sport]) =>
    (bySport.get(sport) ?? []).slice(0, recommended[key] ?? fewRecommended),
  );
}

export function inLeagues(matches: OfferedMatch[], call: Call): OfferedMatch[] {
  const leagues = idsIn(call, 'leagues');
  return matches.filter(({ fixture }) => leagues.has(fixture.competition.id));
}

export const lists: Record<string, List> = {
  'by-time': (matches) => matches,
  league: inLeagues,
  picked: (matches, call) => {
    const groups = idsIn(call, 'groups');
    const ofPromoGroups = promoGroups
      .filter(({ id }) => groups.has(id))
      .flatMap(({ leagues }) => [...leagues]);
    const leagues = new Set([...idsIn(call, 'leagues'), ...ofPromoGroups]);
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
  top: (matches, _, now) =>
    recommend(
      matches.filter(({ fixture }) => fixture.competition.isTop),
      now,
    ),
  bonus: (matches, _, now) => recommend(matches, now),
  'last-minute': (matches, _, now) =>
    recommend(
      matches.filter(({ kickOffTime }) => kickOffTime < now + day),
      now,
    ),
  search: (matches, call) => {
    const isFound = toMatchFilter(call.query.get('term') ?? '');
    return matches.filter(({ fixture: { home, away, matchCode, competition } }) =>
      isFound({ home, away, matchCode, leagueName: leagueName(competition, languageOf(call)) }),
    );
  },
};
