import type { OfferCategory } from '../../app/platform/offer/offer-records.ts';
import type { Operator } from '../operator.ts';
import { Refusal, type Call } from '../server/api.ts';
import { inLanguage } from '../server/localised.ts';
import { groupCategories, leagueCategories, sportCategories } from './categories.ts';
import { competitions } from './competitions.ts';
import { betPages, definitionsIn } from './definitions.ts';
import { favoritesDomain } from './favorites.ts';
import { feedsDomain } from './feeds.ts';
import { lists } from './match-lists.ts';
import { offerControls } from './offer-controls.ts';
import type { OfferedMatch } from './offered-match.ts';
import { idsIn, inTime, languageOf } from './queries.ts';
import { describeMatch, packMatches } from './records.ts';

/** A client that has not heard of any version yet knows lists that are younger than this. */
const longestUnheard = 10 * 60 * 1000;

type Tree = (matches: OfferedMatch[], language: string, call: Call) => OfferCategory[];

const trees: Record<string, Tree> = {
  sports: sportCategories,
  groups: groupCategories,
  leagues: (matches, language, { query }) => {
    const group = query.get('group');
    return leagueCategories(matches, language).filter(
      ({ imgUrl }) => group === null || imgUrl.split('#')[2] === group,
    );
  },
  top: (matches, language) =>
    leagueCategories(
      matches.filter(({ fixture }) => fixture.competition.isTop),
      language,
    ),
  favorites: (matches, language, call) =>
    leagueCategories(lists['league'](matches, call), language),
};

/** The prematch offer: definitions, category tree, match lists and single matches. */
export function offerDomain(operator: Operator): void {
  const { api, clock, offer } = operator;
  const pages = betPages();
  operator.every(5000, () => offer.follow());
  offerControls(operator, pages);
  favoritesDomain(operator);
  feedsDomain(operator);

  api.get('/ovix/offer/definitions', ({ language }) => definitionsIn(language));
  api.get('/ovix/offer/pages', () => pages);
  api.get('/ovix/offer/changes', ({ query }) =>
    offer.changesSince(Number(query.get('since') ?? Date.now() - longestUnheard)),
  );

  /** The matches of the sport and time that the request asks for. */
  const asked = (call: Call): OfferedMatch[] => {
    const sport = call.query.get('sport')?.toUpperCase();
    const isInTime = inTime(call, clock.now());
    return offer
      .all()
      .filter((match) => (!sport || match.fixture.competition.sport === sport) && isInTime(match));
  };
  api.get('/ovix/offer/categories/:tree', (call) =>
    known(trees, call.params['tree'])(asked(call), languageOf(call), call),
  );
  api.get('/ovix/offer/matches/:list', (call) => {
    const matches = known(lists, call.params['list'])(asked(call), call);
    const limit = Number(call.query.get('limit') ?? Infinity);
    const league = competitions.find(({ id }) => String(id) === call.query.get('leagues'));
    return {
      name: league && inLanguage(league.name, languageOf(call)),
      ...packMatches(matches.slice(0, limit), languageOf(call)),
    };
  });
  api.get('/ovix/offer/sports/:list', (call) => {
    const matches = known(lists, call.params['list'])(asked(call), call);
    return sportCategories(matches, languageOf(call)).map(({ id }) => id);
  });
  api.get('/ovix/offer/match', (call) => {
    const { query } = call;
    const match = query.has('id')
      ? offer.findById(Number(query.get('id')))
      : offer.find(Number(query.get('code')));
    return match && describeMatch(match, languageOf(call));
  });
  api.get('/ovix/offer/league-names', (call) => ({
    categories: [...idsIn(call, 'ids')].flatMap((id) => {
      const league = competitions.find((competition) => competition.id === id);
      return league ? { id: String(id), name: inLanguage(league.name, languageOf(call)) } : [];
    }),
  }));
}

function known<T>(table: Record<string, T>, name: string): T {
  if (!Object.hasOwn(table, name)) throw new Refusal(404, `No list "${name}"`);
  return table[name];
}
