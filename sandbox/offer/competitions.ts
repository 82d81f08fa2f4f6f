import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { inLanguage, type Localised } from '../server/localised.ts';

/** A league or tournament of the operator's offer. */
export interface Competition {
  id: number;
  sport: string;
  name: string;
  /** Name of the flag picture: a country, "eu" or "un". */
  flag: string;
  teams: string[];
}

/** Players meet at tournaments; the name of a league needs its country. */
const tournamentSports = ['T', 'TT', 'SN', 'BV'];
const regions: Record<string, string> = { eu: '150', un: '001' };
const partsOfBritain: Record<string, Localised> = {
  'gb-eng': { sr: 'Engleska', en: 'England' },
  'gb-sct': { sr: 'Škotska', en: 'Scotland' },
};

/** In the order in which the operator lists them. */
export const competitions = readCompetitions();
export const sports = [...new Set(competitions.map(({ sport }) => sport))];
const flags = [...new Set(competitions.map(({ flag }) => flag))];

function readCompetitions(): Competition[] {
  const list: Competition[] = [];
  let sport = '';
  for (const line of readFileSync(join(import.meta.dirname, 'competitions.txt'), 'utf8').split(
    '\n',
  )) {
    const [flag, name, teams] = line.split(' | ');
    if (line.startsWith('[')) sport = line.slice(1, -1);
    else if (teams) list.push({ id: list.length + 1, sport, name, flag, teams: teams.split(', ') });
  }
  return list;
}

export function leagueName({ sport, name, flag }: Competition, language: string): string {
  const named = tournamentSports.includes(sport) || flag in regions;
  return named ? name : `${countryName(flag, language)}, ${name}`;
}

/** "order#group name#group id#flag": leagues of one country form a group. */
export function leagueGroupToken({ flag }: Competition, language: string): string {
  const group = flags.indexOf(flag) + 1;
  return `${group}#${countryName(flag, language)}#${group}#${flag}`;
}

function countryName(flag: string, language: string): string {
  const britain = partsOfBritain[flag];
  if (britain) return inLanguage(britain, language);
  const locale = language === 'sr' ? 'sr-Latn' : language;
  const name = new Intl.DisplayNames(locale, { type: 'region' }).of(
    regions[flag] ?? flag.toUpperCase(),
  );
  return name ?? flag;
}
