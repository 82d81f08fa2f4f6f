import type { OfferCategory } from '../../app/platform/offer/offer-records.ts';
import { inLanguage } from '../server/localised.ts';
import { sportNames } from '../start-up/sport-names.ts';
import type { OfferedMatch } from './offered-match.ts';
import { leagueFields } from './records.ts';
import { allLeagues } from './special-matches.ts';

type Names = Pick<OfferCategory, 'name' | 'url' | 'imgUrl'>;

/** One category for each value of a key, in the order of the matches. */
function categoriesBy(
  type: OfferCategory['type'],
  matches: OfferedMatch[],
  keyOf: (match: OfferedMatch) => string,
  describe: (match: OfferedMatch) => Names,
): OfferCategory[] {
  return [...Map.groupBy(matches, keyOf)].map(([id, own]) => ({
    type,
    id,
    ...describe(own[0]),
    count: own.length,
    pmCount: own.length,
    liveCount: own.filter(({ hasBegun }) => hasBegun).length,
    playersCount: 0,
    antepostCount: 0,
  }));
}

export function sportCategories(matches: OfferedMatch[], language: string): OfferCategory[] {
  const sports = sportNames(language);
  const placeOf = (key: string) => sports.findIndex(({ sportTypeCode }) => sportTypeCode === key);
  return categoriesBy(
    'SPORT',
    matches,
    ({ fixture }) => fixture.competition.sport,
    ({ fixture: { competition } }) => ({
      name: sports[placeOf(competition.sport)].name,
      url: competition.sport,
      imgUrl: '',
    }),
  ).sort((one, other) => placeOf(one.id) - placeOf(other.id));
}

export function groupCategories(matches: OfferedMatch[], language: string): OfferCategory[] {
  const leagueOf = ({ fixture }: OfferedMatch) => leagueFields(fixture.competition, language);
  return categoriesBy(
    'GROUP',
    inLeagueOrder(matches),
    (match) => String(leagueOf(match).leagueGroupId),
    (match) => {
      const { sport, leagueGroupToken } = leagueOf(match);
      const [, name, , flag] = leagueGroupToken.split('#');
      return { name, url: sport, imgUrl: flag };
    },
  );
}

export function leagueCategories(matches: OfferedMatch[], language: string): OfferCategory[] {
  return categoriesBy(
    'LEAGUE',
    inLeagueOrder(matches),
    ({ fixture }) => String(fixture.competition.id),
    ({ fixture: { competition } }) => ({
      name: inLanguage(competition.name, language),
      url: competition.sport,
      imgUrl: leagueFields(competition, language).leagueGroupToken,
    }),
  );
}

const leaguePlaces = new Map(allLeagues.map(({ id }, place) => [id, place]));

export function inLeagueOrder(matches: OfferedMatch[]): OfferedMatch[] {
  const placeOf = ({ fixture }: OfferedMatch) => leaguePlaces.get(fixture.competition.id)!;
  return matches.toSorted((one, other) => placeOf(one) - placeOf(other));
}
