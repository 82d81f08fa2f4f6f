import type { ListedResult, ResultLeague } from '../../app/platform/results/packed-results.ts';
import { resultStatus } from '../../app/platform/results/result-match.ts';
import { dayBefore } from '../server/days.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { seededRandom } from '../server/random.ts';

const minute = 60 * 1000;
const begin = 18 * 60 * minute;
const hosts = ['Nadine Visser', 'Tobi Amusan', 'Ditaji Kambundji', 'Danielle Williams'];
const guests = ['Pia Skrzyszowska', 'Masai Russell', 'Cyréna Samba-Mayela', 'Grace Stark'];
/** Thousandths of a second after the twelfth one. Each has another number of digits. */
const times = [7, 70, 700, 0];
const name: Localised = { sr: 'Atletika, 100 m prepone', en: 'Athletics, 100 m hurdles' };

/** A league without flag, short name and group. */
export function hurdlesLeague(language: string): ResultLeague {
  const leagueName = inLanguage(name, language);
  return {
    sport: 'SEL',
    leagueId: 9000,
    leagueName,
    leagueShort: ' ',
    leagueToken: `9000#${leagueName}#9000#`,
    leagueGroupToken: '99##0#',
  };
}

type Duel = Omit<ListedResult, 'league' | 'resultsType'>;

/** Duels with results in thousandths. They are in no offer, so only the results contain them. */
export function hurdlesBetween(start: number, end: number, now: number): Duel[] {
  // A player's day can have parts of two days of the operator.
  const days = new Set([start, end - 1].map((moment) => dayBefore(moment, 0).start));
  return [...days]
    .flatMap((day) => hurdlesOfDay(day, now))
    .filter(({ kickOffTime }) => kickOffTime >= start && kickOffTime < end);
}

function hurdlesOfDay(start: number, now: number): Duel[] {
  const day = Math.round(start / (24 * 60 * minute));
  const random = seededRandom(day);
  return hosts.map((home, place) => {
    // Every day, each of them meets another one and runs another time.
    const away = guests[(place + day) % guests.length];
    const thousandths = [times[(3 * place + day) % times.length], Math.floor(random() * 1000)];
    const kickOffTime = start + begin + place * 10 * minute;
    const duel = { id: kickOffTime, matchCode: 9001 + place, home, away, kickOffTime, live: false };
    if (now < kickOffTime + minute) return { ...duel, status: resultStatus.notStarted };
    const [homeStat, awayStat] = thousandths.map((time) => ({ FULLTIME: 12, DEC_FT: time }));
    return { ...duel, status: resultStatus.finished, matchResult: { homeStat, awayStat } };
  });
}
