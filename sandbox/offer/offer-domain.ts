import type { PackedMatches } from '../../app/platform/offer/match-list.ts';
import { LARGEST_BATCH } from '../../app/platform/offer/offer-records.ts';
import type { Operator } from '../operator.ts';
import { Refusal, type Call, type Content } from '../server/api.ts';
import { inLanguage, moment } from '../server/localised.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';
import { sportCategories } from './categories.ts';
import { trees } from './category-trees.ts';
import { leagueName } from './competitions.ts';
import { betPages, definitionsIn } from './definitions.ts';
import { favoritesDomain } from './favorites.ts';
import { feedsDomain } from './feeds.ts';
import type { Fixture } from './fixtures.ts';
import { lists } from './match-lists.ts';
import { offerControls } from './offer-controls.ts';
import type { OfferedMatch } from './offered-match.ts';
import { printedLists } from './printed-lists.ts';
import { idsIn, inTime, languageOf } from './queries.ts';
import { describeMatch, packMatches } from './records.ts';
import { allLeagues } from './special-matches.ts';

/**
 * How far back the changes go for a client that knows no version yet. Its match lists
 * are younger than this.
 */
const longestUnheard = 10 * 60 * 1000;

/** The prematch offer. */
export function offerDomain(operator: Operator): void {
  const { api, offer } = operator;
  const pages = betPages();
  operator.every(5000, () => offer.follow());
  offerControls(operator, pages);
  favoritesDomain(operator);
  feedsDomain(operator);
  listRequests(operator);
  matchRequests(operator);
  printedLists(operator);

  /** The bets with their picks, and their names in one language. */
  api.get('/ovix/offer/definitions', ({ language }) => definitionsIn(language), {
    keepsRecord: true,
  });
  /** Which bets stand on the page of a match, and how they are laid out. */
  api.get('/ovix/offer/pages', () => pages);
  /** The names of some leagues, for addresses that only have their numbers. */
  api.get('/ovix/offer/league-names', (call) => {
    /** The numbers of the leagues, such as "12,15". */
    const categories = leagueNames(call, 'ids');
    return { categories };
  });
  /** The matches that have changed since a version. */
  api.get('/ovix/offer/changes', ({ query }) => {
    /** The highest `tmstmp` that the client knows. Without it, the changes of the last ten minutes. */
    const since = Number(query.get('since') ?? Date.now() - longestUnheard);
    return offer.changesSince(since);
  });
}

/** The category tree and the match lists. */
function listRequests({ api, clock, offer }: Operator): void {
  /** Those of the given matches that have not begun and fit the sport and time of the request. */
  const allowed = (call: Call, matches: OfferedMatch[]): OfferedMatch[] => {
    /** The key of a sport, such as "S". */
    const sport = call.query.get('sport')?.toUpperCase();
    const isInTime = inTime(call, clock.now());
    return matches.filter(
      (match) =>
        match.isListed && (!sport || match.fixture.competition.sport === sport) && isInTime(match),
    );
  };
  const listed = (call: Call): OfferedMatch[] => {
    const { list } = call.params;
    const usual = list === 'bonus' ? [] : offer.all();
    // Bonus tips can be favourites like any other match.
    const tips = list === 'bonus' || list === 'favorites' ? offer.bonusTips() : [];
    const matches = allowed(call, [...usual, ...tips]);
    return known(lists, list)(matches, call, clock.now());
  };

  /** Sports, groups or leagues with the number of their matches. */
  api.get('/ovix/offer/categories/:tree', (call) =>
    known(trees, call.params['tree'])(allowed(call, offer.all()), languageOf(call), call),
  );
  /** A list of matches with their main odds. */
  api.get('/ovix/offer/matches/:list', (call): PackedMatches => {
    /** How many matches at most. */
    const limit = Number(call.query.get('limit') ?? Infinity);
    return {
      name: leagueNames(call, 'leagues')[0]?.name,
      ...packMatches(listed(call).slice(0, limit), languageOf(call)),
    };
  });
  /** The sports of which a list has matches. */
  api.get('/ovix/offer/sports/:list', (call) =>
    sportCategories(listed(call), languageOf(call)).map(({ id }) => id),
  );
}

/** Single matches with all their odds. */
function matchRequests({ api, offer }: Operator): void {
  /** A match with all its odds, by its `id` or its `matchCode`. Null when it has left the offer. */
  api.get('/ovix/offer/match', (call) => {
    const { query } = call;
    const match = query.has('id')
      ? offer.findById(Number(query.get('id')))
      : offer.find(Number(query.get('code')));
    return match && describeMatch(match, languageOf(call));
  });
  /** Some matches with all their odds. Those that have left the offer are missing in the answer. */
  api.get('/ovix/offer/changed-matches', (call) => {
    /**
     * The `matchCode` of each match, with "," between them, 100 at most. The message about changes names the `id`.
     */
    const codes = idsIn(call, 'codes');
    if (codes.size > LARGEST_BATCH) {
      throw new Refusal(400, `"codes" has more than ${LARGEST_BATCH} entries`);
    }
    return [...codes].flatMap((code) => {
      const match = offer.find(code);
      return match ? [describeMatch(match, languageOf(call))] : [];
    });
  });
  /**
   * The players of a match, by its `matchCode`, each with his own bets. A player is a match of the sport "SK": `home` is
   * his name, and `away` his team.
   */
  api.get('/ovix/offer/players', (call) => ({
    esMatches: offer
      .playersOf(Number(call.query.get('code')))
      .map((player) => describeMatch(player, languageOf(call))),
  }));
  api.get('/ovix/statistics/:language/:id', ({ params }) => {
    const match = offer.findById(Number(params['id']));
    if (!match) throw new Refusal(404, `No match ${params['id']}`);
    return statisticsPage(match.fixture, params['language']);
  });
}

function leagueNames(call: Call, parameter: string): { id: string; name: string }[] {
  return [...idsIn(call, parameter)].flatMap((id) => {
    const league = allLeagues.find((competition) => competition.id === id);
    return league ? { id: String(id), name: inLanguage(league.name, languageOf(call)) } : [];
  });
}

/** Plays the outside page with the statistics of a match. */
function statisticsPage(
  { home, away, kickOffTime, competition }: Fixture,
  language: string,
): Content {
  const kickOff = inLanguage(moment(kickOffTime), language);
  return standInPage(
    `${home} - ${away}`,
    `<p>${escape(leagueName(competition, language))}, ${escape(kickOff)}</p>`,
  );
}

function known<T>(table: Record<string, T>, name: string): T {
  if (!Object.hasOwn(table, name)) throw new Refusal(404, `No list "${name}"`);
  return table[name];
}
