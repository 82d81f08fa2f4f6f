/**
 * What a list shows: league groups and leagues of one sport, the newest choice first. Without any of them
 * it is the whole sport.
 */
export interface OfferPlace {
  sport: string;
  groups: number[];
  leagues: number[];
}

/** The words of a path. They name the newest choice. */
export interface PathWords {
  sportName?: string;
  sport?: string;
  groupName?: string;
  groupId?: string;
  leagueName?: string;
  leagueId?: string;
}

/** The lists of highlights, by the names that they have in the query. */
export type HighlightName = 'top' | 'bonus' | 'next';

export interface OfferAddress {
  /** "start" stands for all pages with highlights. */
  page: 'start' | 'list' | 'match';
  words: PathWords;
  /** On the page of a match: the league of the match. */
  place?: OfferPlace;
  /** Set when the league was opened among the top leagues or in a promo group. */
  type?: 'top' | 'promo';
  /** On a page with highlights: the chosen sports of its lists, such as `?top=T&next=B`. */
  sports?: Partial<Record<HighlightName, string>>;
}

const toIds = (text: string | null | undefined): number[] => text?.match(/\d+/g)?.map(Number) ?? [];

/**
 * Reads an address of the client. `root` is the path of the offer's start page. Undefined when another part of the
 * client has this address.
 */
export function readOfferAddress(address: string, root: string): OfferAddress | undefined {
  const [path, query] = address.replace(/^\//, '').split('?');
  const asked = new URLSearchParams(query);
  if (path !== root && !path.startsWith(`${root}/`)) return undefined;
  const [sportName, key, ...more] = path.slice(root.length + 1).split('/');
  if (!key) return { page: 'start', words: {}, sports: readSports(asked) };
  const sport = key.toUpperCase();
  if (more[2] === 'special') {
    const [leagueName, leagueId] = more;
    const place = { sport, groups: [], leagues: toIds(leagueId) };
    return { page: 'match', words: { sportName, sport, leagueName, leagueId }, place };
  }
  const [groupName, groupId, leagueName, leagueId] = more;
  const words = { sportName, sport, groupName, groupId, leagueName, leagueId };
  const type = asked.get('type');
  const listed = { groups: toIds(asked.get('groups')), leagues: toIds(asked.get('leagues')) };
  const named = leagueId
    ? { groups: [], leagues: toIds(leagueId) }
    : { groups: toIds(groupId), leagues: [] };
  return {
    page: 'list',
    words,
    place: { sport, ...(listed.groups.length + listed.leagues.length > 0 ? listed : named) },
    type: leagueId && (type === 'top' || type === 'promo') ? type : undefined,
  };
}

function readSports(asked: URLSearchParams): OfferAddress['sports'] {
  const read = (name: HighlightName) => asked.get(name)?.toUpperCase();
  return { top: read('top'), bonus: read('bonus'), next: read('next') };
}

/** The query that a path needs when it does not name the whole place. */
export function toQuery({ groups, leagues }: OfferPlace, { groupId, leagueId }: PathWords): string {
  const isNamed = leagueId
    ? groups.length === 0 && leagues.join() === leagueId
    : leagues.length === 0 && groups.join() === (groupId ?? '');
  if (isNamed) return '';
  const lists = { leagues, groups };
  return Object.entries(lists)
    .flatMap(([name, ids]) => (ids.length > 0 ? `${name}=${ids.join()}` : []))
    .join('&');
}

export function isWholeSport({ groups, leagues }: OfferPlace): boolean {
  return groups.length + leagues.length === 0;
}
