import type { ListedResult, ResultLeague } from '../../app/platform/results/packed-results.ts';
import { resultStatus } from '../../app/platform/results/result-match.ts';
import { inLanguage, type Localised } from '../server/localised.ts';

const minute = 60 * 1000;
const begin = 18 * 60 * minute;
const pairs = [
  ['Nadine Visser', 'Pia Skrzyszowska'],
  ['Tobi Amusan', 'Masai Russell'],
  ['Ditaji Kambundji', 'Cyréna Samba-Mayela'],
  ['Danielle Williams', 'Grace Stark'],
];
/** Thousandths of a second after the twelfth one. */
const times = [
  [7, 345],
  [70, 214],
  [700, 481],
  [0, 96],
];
const name: Localised = { sr: 'Atletika, 100 m prepone', en: 'Athletics, 100 m hurdles' };

/** A league without flag, short name and group. */
export function hurdlesLeague(language: string): ResultLeague {
  const leagueName = inLanguage(name, language);
  return {
    ...{ sport: 'SEL', leagueId: 9000, leagueName, leagueShort: ' ' },
    ...{ leagueToken: `9000#${leagueName}#9000#`, leagueGroupToken: '99##0#' },
  };
}

/** Duels with results in thousandths. They are in no offer, so only the results contain them. */
export function hurdlesOfDay(
  start: number,
  now: number,
): Omit<ListedResult, 'league' | 'resultsType'>[] {
  return pairs.map(([home, away], place) => {
    const kickOffTime = start + begin + place * 10 * minute;
    const duel = { id: kickOffTime, matchCode: 9001 + place, home, away, kickOffTime, live: false };
    if (now < kickOffTime + minute) return { ...duel, status: resultStatus.notStarted };
    const [homeStat, awayStat] = times[place].map((thousandths) => ({
      FULLTIME: 12,
      DEC_FT: thousandths,
    }));
    return { ...duel, status: resultStatus.finished, matchResult: { homeStat, awayStat } };
  });
}
