import { isClosedForKickOff } from '../../app/platform/offer/kick-off.ts';
import { toMatchFilter } from '../../app/platform/results/match-filter.ts';
import type { Call } from '../server/api.ts';
import { inLeagueOrder } from './categories.ts';
import { leagueName } from './competitions.ts';
import type { OfferedMatch } from './offered-match.ts';
import { promoGroups } from './promo-groups.ts';
import { idsIn, languageOf, leaguesIn } from './queries.ts';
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
  const leagues = leaguesIn(call);
  return matches.filter(({ fixture }) => leagues.has(fixture.competition.id));
}

export const lists: Record<string, List> = {
  /** All matches, by their kick-off. */
  'by-time': (matches) => matches,
  /** The matches of the `leagues`, by their kick-off. */
  league: inLeagues,
  /** The matches of the `leagues` and `groups` that the player has chosen, league after league. */
  picked: (matches, call) => {
    /** The numbers of countries, competitions or promo groups, such as "101,102". */
    const groups = idsIn(call, 'groups');
    const ofPromoGroups = promoGroups
      .filter(({ id }) => groups.has(id))
      .flatMap(({ leagues }) => [...leagues]);
    const leagues = new Set([...leaguesIn(call), ...ofPromoGroups]);
    return inLeagueOrder(
      matches.filter(({ fixture: { competition } }) => {
        const { leagueGroupId } = leagueFields(competition, languageOf(call));
        return leagues.has(competition.id) || groups.has(leagueGroupId);
      }),
    );
  },
  /** The `matches` that the player has marked. */
  favorites: (matches, call) => {
    /** The numbers of matches, such as "1101,1102". */
    const ids = idsIn(call, 'matches');
    return matches.filter(({ fixture }) => ids.has(fixture.id));
  },
  /** Some matches of the most important leagues, as you choose them. */
  top: (matches, _, now) =>
    recommend(
      matches.filter(({ fixture }) => fixture.competition.isTop),
      now,
    ),
  /** The bonus tips. */
  bonus: (matches, _, now) => recommend(matches, now),
  /** Some matches that begin soon. */
  'last-minute': (matches, _, now) =>
    recommend(
      matches.filter(({ kickOffTime }) => kickOffTime < now + day),
      now,
    ),
  /** The matches that fit the `term`. */
  search: (matches, call) => {
    /** What the player types: words of teams and league, or the beginning of a match code. */
    const isFound = toMatchFilter(call.query.get('term') ?? '');
    return matches.filter(({ fixture: { home, away, matchCode, competition } }) =>
      isFound({ home, away, matchCode, leagueName: leagueName(competition, languageOf(call)) }),
    );
  },
};
