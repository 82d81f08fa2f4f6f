import type { OfferCategory } from '../../app/platform/offer/offer-records.ts';
import type { Call } from '../server/api.ts';
import { inLanguage } from '../server/localised.ts';
import { groupCategories, leagueCategories, sportCategories } from './categories.ts';
import { inLeagues } from './match-lists.ts';
import type { OfferedMatch } from './offered-match.ts';
import { promoGroups } from './promo-groups.ts';

/** Sorts the matches that a request allows into categories. */
type Tree = (matches: OfferedMatch[], language: string, call: Call) => OfferCategory[];

export const trees: Record<string, Tree> = {
  /** All sports. */
  sports: sportCategories,
  /** The countries and competitions of a `sport`. */
  groups: groupCategories,
  /** The leagues of a `sport`, or only those of a `group`. */
  leagues: (matches, language, { query }) => {
    /** The number of a country, a competition or a promo group. */
    const group = query.get('group');
    return leagueCategories(matches, language).filter(
      ({ imgUrl }) => group === null || imgUrl.split('#')[2] === group,
    );
  },
  /** The most important leagues of all sports, as you choose them. */
  top: (matches, language) =>
    leagueCategories(
      matches.filter(({ fixture }) => fixture.competition.isTop),
      language,
    ),
  /** Those of the `leagues` that have matches. */
  favorites: (matches, language, call) => leagueCategories(inLeagues(matches, call), language),
  /** The promo groups with this `tag`, each with its leagues. */
  'promo-tag': (matches, language, { query }) =>
    promoGroups
      .filter(({ tag }) => tag === query.get('tag'))
      .map((group): OfferCategory => {
        const children = leaguesOf(group, matches, language);
        const count = children.reduce((sum, league) => sum + league.count, 0);
        return {
          type: 'GROUP',
          id: String(group.id),
          name: inLanguage(group.name, language),
          url: children[0]?.url ?? '',
          imgUrl: group.flag,
          children,
          count,
          pmCount: count,
          liveCount: 0,
          playersCount: 0,
          antepostCount: 0,
        };
      })
      .filter(({ count }) => count > 0),
  /** The leagues of a promo `group`. */
  'promo-group': (matches, language, { query }) => {
    const group = promoGroups.find(({ id }) => String(id) === query.get('group'));
    return group ? leaguesOf(group, matches, language) : [];
  },
};

function leaguesOf(
  { leagues }: (typeof promoGroups)[number],
  matches: OfferedMatch[],
  language: string,
): OfferCategory[] {
  return leagueCategories(
    matches.filter(({ fixture }) => leagues.has(fixture.competition.id)),
    language,
  );
}
