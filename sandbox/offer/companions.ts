import type { Competition } from './competitions.ts';
import type { Fixture } from './fixtures.ts';
import type { Score } from './outcomes.ts';

/** Codes and ids of these extra entries are higher than those of all matches. */
const bonusCodes = 1_000_000;
const bonusIds = 1_000_000_000_000;

const playerCodes = 10_000_000;
const playerIds = 10 * bonusIds;

/** The id of the match that is played: a bonus tip or a player is a further entry of the same match. */
export const playedId = (id: number): number =>
  id < playerIds ? id % bonusIds : Math.floor((id - playerIds) / 10);

export const playersPerMatch = 5;
/** The number of a player in his match, by the id of his entry. Undefined for all other entries. */
export const playerNumber = (id: number): number | undefined =>
  id < playerIds ? undefined : (id - playerIds) % 10;
export const sideOfPlayer = (player: number): keyof Score => (player % 2 === 0 ? 'home' : 'away');
export const leadOfPlayer = (player: number): number => 0.4 - player * 0.2;

const surnames: Record<string, string[]> = {
  rs: ['Jovanović', 'Petrović', 'Nikolić', 'Ilić', 'Marković', 'Pavlović', 'Kostić', 'Savić'],
  'gb-eng': ['Walker', 'Bennett', 'Hughes', 'Carter', 'Reid', 'Palmer', 'Foster', 'Grant'],
};
const elsewhere = ['Silva', 'Müller', 'Moreau', 'Rossi', 'García', 'Jansen', 'Novák', 'Larsen'];
const initials = ['N.', 'M.', 'A.', 'D.', 'L.'];

/** Extra entries of the offer that belong to a match: its bonus tip and its players. */
export function companionsOf(fixture: Fixture): Fixture[] {
  return [...bonusTip(fixture), ...players(fixture)];
}

/** The same match with higher odds, for tickets with enough other matches. */
function bonusTip(fixture: Fixture): Fixture[] {
  const { competition, id, matchCode } = fixture;
  if (!competition.isTop) return [];
  return [
    {
      ...fixture,
      id: id + bonusIds,
      matchCode: matchCode + bonusCodes,
      competition: variant(competition, { conditions: competition.id % 2 === 0 ? 1 : 3 }),
    },
  ];
}

/** The code of the match to which a bonus tip or a player belongs. */
export function mainMatchCodeOf(fixture: Fixture): number | undefined {
  const { competition, matchCode, peculiarities } = fixture;
  if (competition.conditions !== undefined) return matchCode - bonusCodes;
  return peculiarities?.playsIn;
}

/** Matches of the best teams in the top football leagues also have bets on single players. */
export function hasPlayers({ competition, home, away, peculiarities }: Fixture): boolean {
  const { sport, isTop, teams } = competition;
  const isLeading = (team: string) => teams.indexOf(team) < 6;
  return peculiarities?.players ?? (sport === 'S' && isTop && isLeading(home) && isLeading(away));
}

function players(fixture: Fixture): Fixture[] {
  if (!hasPlayers(fixture)) return [];
  const { competition, id, matchCode } = fixture;
  const names = surnames[competition.flag] ?? elsewhere;
  return Array.from({ length: playersPerMatch }, (_, index) => {
    const code = playerCodes + matchCode * 10 + index;
    return {
      ...fixture,
      id: playerIds + id * 10 + index,
      matchCode: code,
      competition: variant(competition, { sport: 'SK' }),
      home: `${names[(id + index) % names.length]} ${initials[index]}`,
      away: fixture[sideOfPlayer(index)],
      peculiarities: { playsIn: matchCode, lead: leadOfPlayer(index) },
    };
  });
}

/** Each changed league exists only once, because match lists send every league once. */
const variants = new Map<string, Competition>();

function variant(competition: Competition, change: Partial<Competition>): Competition {
  const key = `${competition.id} ${JSON.stringify(change)}`;
  const known = variants.get(key) ?? { ...competition, ...change };
  variants.set(key, known);
  return known;
}
