import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { inLanguage, type Localised } from '../server/localised.ts';
import { offeredSports } from './sports.ts';

/** A league or tournament of the operator's offer. */
export interface Competition {
  /**
   * Stored favourites contain it, so it must never change. Add new competitions at the end of the list.
   */
  id: number;
  sport: string;
  name: Localised;
  /** At most five letters: the rows of results have no room for more. Leagues without results have none. */
  shortName?: string;
  /** Name of the flag picture: a country, "eu" or "un". */
  flag: string;
  /** From the strongest to the weakest. */
  teams: string[];
  /** Shown among the top leagues. */
  isTop: boolean;
  /** A youth league, whose teams have the same names as the adult ones. */
  isYouth: boolean;
  /** Without a value, the league belongs to the group of its country. null: it belongs to no group. */
  group?: { id: number; name: Localised } | null;
  info?: Localised;
  /** Only for leagues of bonus tips: how many matches a ticket with such a tip needs. */
  conditions?: number;
}

/**
 * Tickets show the league of a bet on a single player, because there are no two teams to recognise it by.
 */
export const printTypeOf = (sport: string): number | undefined => (sport === 'SK' ? 3 : undefined);

/** In these sports players meet at tournaments, whose names need no country. Names of leagues do. */
const tournamentSports = ['T', 'TT', 'SN', 'BV', 'DA'];
const regions: Record<string, string> = { eu: '150', un: '001' };
const partsOfBritain: Record<string, Localised> = {
  'gb-eng': { sr: 'Engleska', en: 'England' },
  'gb-sct': { sr: 'Škotska', en: 'Scotland' },
};

/** Sports whose matches can be played before they begin, but not live. */
export const withoutLive = ['DA', 'F1', 'GO', 'CH'];

/** In the order in which the operator lists them. */
export const competitions = withYouth(readCompetitions());
export const sports = [...new Set(competitions.map(({ sport }) => sport))];
const flags = [...new Set(competitions.map(({ flag }) => flag))];

/** Lines of "flag | Serbian name/English name = short name | teams"; a star marks the top competitions. */
function readCompetitions(): Competition[] {
  const list: Competition[] = [];
  let sport = '';
  const file = readFileSync(join(import.meta.dirname, 'competitions.txt'), 'utf8');
  for (const line of file.split('\n')) {
    const [flag, names, teams] = line.replace('* ', '').split(' | ');
    if (line.startsWith('[')) sport = line.slice(1, -1);
    if (!teams) continue;
    const [longNames, shortName = longNames] = names.split(' = ');
    const [sr, en = sr] = longNames.split('/');
    list.push({
      id: list.length + 1,
      sport,
      name: { sr, en },
      shortName,
      flag,
      teams: teams.split(', '),
      isTop: line.startsWith('*'),
      isYouth: false,
    });
  }
  return list;
}

/** The first football league of each country also has two youth leagues. */
function withYouth(grownUp: Competition[]): Competition[] {
  const football = grownUp.filter(({ sport, flag }) => sport === 'S' && !(flag in regions));
  const first = football.filter(
    (league) => football.find(({ flag }) => flag === league.flag) === league,
  );
  const youth = ['U21', 'U19'].flatMap((age) =>
    first.map((league) => ({
      ...league,
      name: { sr: `${league.name['sr']} ${age}`, en: `${league.name['en']} ${age}` },
      teams: league.teams.map((team) => `${team} ${age}`),
      isTop: false,
      isYouth: true,
    })),
  );
  return [...grownUp, ...youth].map((league, index) => ({ ...league, id: index + 1 }));
}

export function leagueName({ sport, name, flag }: Competition, language: string): string {
  const ownName = inLanguage(name, language);
  const standsAlone = !flag || flag in regions || tournamentSports.includes(sport);
  return standsAlone ? ownName : `${countryName(flag, language)}, ${ownName}`;
}

/** "order#group name#group id#flag". Leagues with the same sport and country form a group. */
export function leagueGroupToken({ sport, flag, group }: Competition, language: string): string {
  const order = flags.indexOf(flag) + 1 || flags.length + 1;
  if (group === null) return `${order}##0#`;
  if (group) return `${order}#${inLanguage(group.name, language)}#${group.id}#${flag}`;
  const id = offeredSports[sport].number * 1000 + order;
  return `${order}#${countryName(flag, language)}#${id}#${flag}`;
}

/** Slow to create, and every league asks for a name. */
const namesOfCountries = new Map<string, Intl.DisplayNames>();

function countryName(flag: string, language: string): string {
  const britain = partsOfBritain[flag];
  if (britain) return inLanguage(britain, language);
  let names = namesOfCountries.get(language);
  if (!names) {
    const locale = language === 'sr' ? 'sr-Latn' : language;
    names = new Intl.DisplayNames(locale, { type: 'region' });
    namesOfCountries.set(language, names);
  }
  const name = names.of(regions[flag] ?? flag.toUpperCase());
  // Countries are capitalised; "world" is not.
  return name ? name[0].toUpperCase() + name.slice(1) : flag;
}
