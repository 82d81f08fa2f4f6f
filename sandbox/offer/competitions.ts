import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { languages } from '../../app/platform/base/configuration/languages.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { numberOf, offeredSports } from './sports.ts';

/** A league or tournament of the operator's offer. */
export interface Competition {
  /** Stored favourites contain it, so it must never change. */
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

const regions: Record<string, string> = { eu: '150', un: '001' };
const partsOfBritain: Record<string, Localised> = {
  'gb-eng': { sr: 'Engleska', en: 'England' },
  'gb-sct': { sr: 'Škotska', en: 'Scotland' },
};

/** In the order in which the operator lists them. */
export const competitions = readCompetitions();
/** The oldest first: the ids of groups and matches contain the places, and stored favourites those ids. */
const byAge = competitions.toSorted((one, other) => one.id - other.id);
export const sports = [...new Set(byAge.map(({ sport }) => sport))];
const flags = [...new Set(byAge.map(({ flag }) => flag))];

/** The head of the file says how a line is built. */
function readCompetitions(): Competition[] {
  const ages = ['', ' U21', ' U19'];
  const lists = ages.map((): Competition[] => []);
  let sport = '';
  const file = readFileSync(join(import.meta.dirname, 'competitions.txt'), 'utf8');
  for (const line of file.split('\n')) {
    if (line.startsWith('[')) sport = line.slice(1, -1);
    if (line.startsWith('#') || !line.includes(' | ')) continue;
    const [ids, flag, names, teams = ''] = line.split(' | ');
    const [longNames, shortName = longNames] = names.split(' = ');
    const [sr, en = sr] = longNames.split('/');
    for (const [place, id] of ids.split(', ').map(Number).entries()) {
      const age = ages[place];
      lists[place].push({
        id,
        sport,
        name: { sr: sr + age, en: en + age },
        shortName,
        flag: flag.replace('* ', ''),
        teams: teams.split(', ').map((team) => team + age),
        isTop: flag.startsWith('*') && !age,
        isYouth: age !== '',
      });
    }
  }
  const leagues = lists.flat();
  const unknown = leagues.find((league) => !(league.sport in offeredSports));
  if (unknown) throw new Error(`The sport "${unknown.sport}" has competitions, but no markets`);
  const ids = leagues.map(({ id }) => id);
  const wrong = leagues.find(({ id }, place) => ids.indexOf(id) !== place);
  if (wrong) {
    const free = Math.max(...ids.filter(Number.isInteger)) + 1;
    throw new Error(`"${wrong.name['en']}" needs an id of its own, such as ${free}`);
  }
  return leagues;
}

export function leagueName({ sport, name, flag }: Competition, language: string): string {
  const ownName = inLanguage(name, language);
  const standsAlone = !flag || flag in regions || offeredSports[sport].hasTournaments;
  return standsAlone ? ownName : `${countryName(flag, language)}, ${ownName}`;
}

/** "order#group name#group id#flag". Leagues with the same sport and country form a group. */
export function leagueGroupToken({ sport, flag, group }: Competition, language: string): string {
  const order = flags.indexOf(flag) + 1 || flags.length + 1;
  if (group === null) return `${order}##0#`;
  if (group) return `${order}#${inLanguage(group.name, language)}#${group.id}#${flag}`;
  const id = numberOf(sport) * 1000 + order;
  return `${order}#${countryName(flag, language)}#${id}#${flag}`;
}

/** Slow to create, and every league asks for a name. */
const namesOfCountries = new Map<string, Intl.DisplayNames>();

function countryName(flag: string, language: string): string {
  const britain = partsOfBritain[flag];
  if (britain) return inLanguage(britain, language);
  // An address can name any word as its language.
  const locale = (Object.hasOwn(languages, language) && languages[language]?.locale) || 'en';
  const names = namesOfCountries.get(locale) ?? new Intl.DisplayNames(locale, { type: 'region' });
  namesOfCountries.set(locale, names);
  const name = names.of(regions[flag] ?? flag.toUpperCase());
  // Countries are capitalised; "world" is not.
  return name ? name[0].toUpperCase() + name.slice(1) : flag;
}
