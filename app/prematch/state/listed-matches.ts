import type { PrematchMatch } from '../../platform/offer/offer-records';
import { isWholeSport, OfferAddress, OfferPlace } from './offer-place';

/** The parts of a match that tell to which place it belongs. */
type Located = Pick<PrematchMatch, 'sport' | 'leagueId' | 'leagueGroupId'>;

/**
 * Whether the match belongs to the place. A promo group has an id of its own that its matches do not know, so the
 * answer for them is false.
 */
export function isIn(place: OfferPlace, { sport, leagueId, leagueGroupId }: Located): boolean {
  if (sport !== place.sport) return false;
  const { groups, leagues } = place;
  return isWholeSport(place) || leagues.includes(leagueId) || groups.includes(leagueGroupId);
}

/**
 * What must still be loaded for a place, when the given matches of another place are known. Undefined when they
 * are enough.
 */
export function findMissing(
  place: OfferPlace,
  known: OfferPlace | undefined,
  matches: readonly Located[],
): OfferPlace | undefined {
  if (known?.sport !== place.sport) return place;
  if (isWholeSport(place)) return isWholeSport(known) ? undefined : place;
  // The matches of a league are only known all together. Those of a group can also belong to one of its leagues.
  const leagues = place.leagues.filter((id) => !matches.some(({ leagueId }) => leagueId === id));
  const groups = place.groups.filter(
    (id) =>
      !(isWholeSport(known) || known.groups.includes(id)) ||
      !matches.some(({ leagueGroupId }) => leagueGroupId === id),
  );
  return groups.length + leagues.length > 0 ? { ...place, groups, leagues } : undefined;
}

/**
 * The place without a league, or without a group and its leagues. The listed matches tell what else belongs to a sport
 * or group that is no longer whole. Undefined when nothing is left.
 */
export function removeFrom(
  place: OfferPlace,
  matches: readonly Located[],
  removed: { leagues: number[]; group?: number },
): OfferPlace | undefined {
  const ofGroup = matches.filter(({ leagueGroupId }) => leagueGroupId === removed.group);
  const gone = new Set([...removed.leagues, ...ofGroup.map(({ leagueId }) => leagueId)]);
  const left = matches.filter(({ leagueId }) => !gone.has(leagueId));
  const opened = matches.filter(({ leagueId }) => gone.has(leagueId)).map(groupOf);
  const isNamed = [...place.leagues, ...place.groups].some(
    (id) => gone.has(id) || opened.includes(id) || id === removed.group,
  );
  const groups = (isWholeSport(place) ? left.map(groupOf) : place.groups).filter(
    (id) =>
      id !== removed.group &&
      !opened.includes(id) &&
      // A removed league that the place does not name was part of a promo group.
      (isNamed || left.some((match) => groupOf(match) === id)),
  );
  const single = left.filter((match) => !groups.includes(groupOf(match)));
  const leagues = [...place.leagues, ...single.map(({ leagueId }) => leagueId)];
  const rest = {
    sport: place.sport,
    groups: [...new Set(groups)],
    leagues: [...new Set(leagues)].filter((id) => !gone.has(id)),
  };
  return isWholeSport(rest) ? undefined : rest;
}

/** Sorts matches by the player's choices, the newest first. Matches of one choice keep their order. */
export function sortByChoice<T extends Located>({ words, place }: OfferAddress, matches: T[]): T[] {
  const { groups = [], leagues = [] } = place ?? {};
  if (groups.length + leagues.length < 2) return matches;
  const isGroupNewest = words.groupId && !words.leagueId;
  const [ofLeagues, ofGroups] = isGroupNewest ? [groups.length, 0] : [0, leagues.length];
  const rank = ({ leagueId, leagueGroupId }: Located) => {
    const [league, group] = [leagues.indexOf(leagueId), groups.indexOf(leagueGroupId)];
    if (league >= 0) return ofLeagues + league;
    return group >= 0 ? ofGroups + group : groups.length + leagues.length;
  };
  return matches.sort((one, other) => rank(one) - rank(other));
}

const groupOf = ({ leagueGroupId }: Located): number => leagueGroupId;
