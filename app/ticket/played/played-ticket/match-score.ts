import { geZero } from '../../../platform/base/figures/ge-zero';
import type { LiveResults } from '../../../platform/live/live-records';
import { sportOf } from '../../../platform/live/sports';
import type {
  PlayedMatchResults,
  PlayedTicketMatch,
  ScorePair,
} from '../../../platform/ticket/played-ticket';

const firstHalf = new Set(['FIRST_HALF', 'PAUSE']);
const laterPhases = new Set(['SECOND_HALF', 'HALF_TIME', 'EXTRATIME']);

/** The score of a running match as the live feed has it. */
export function liveScore(sport: string, { phase, homeStat, awayStat }: LiveResults): string {
  const score = (key: string) => write(geZero(homeStat[key]), geZero(awayStat[key]));
  const current = score('CURRENT_SCORE');
  const { ticketAlso } = sportOf(sport);
  if (ticketAlso === 'set') return `${current} (${score('CURRENT_PERIOD_SCORE')})`;
  if (ticketAlso !== 'half' || firstHalf.has(phase)) return current;
  return laterPhases.has(phase) ? `${current} (${score('FIRST_HALF')})` : '';
}

/** The result that is stored with the ticket. States such as "postponed" are shown elsewhere. */
export function ticketScore({ sport, status, matchResults }: PlayedTicketMatch): string {
  const isLive = matchResults.status === 'LIVE';
  const scores = [
    status === 2 && finalScore(sport, matchResults),
    (isLive || status === 1 || status === 7) && currentScore(sport, matchResults),
  ];
  return scores.filter(Boolean).join(' ');
}

/** Player statistics, such as "PTS : 21, AST : 7,". */
export function playerStatistics({
  playerPoints,
  playerRebounds,
  playerAssists,
}: PlayedMatchResults): string {
  const values = Object.entries({ PTS: playerPoints, REB: playerRebounds, AST: playerAssists });
  return values
    .filter(([, value]) => value && value !== -2)
    .map(([label, value]) => `${label} : ${value},`)
    .join(' ');
}

function finalScore(sport: string, { fullTime, halfTime, decPartScore }: PlayedMatchResults) {
  // Duels between players' statistics have values with thousandths, and no first half.
  const isDuel = sportOf(sport).results === 'decimal';
  const whole = fullTime && isDuel ? addThousandths(fullTime, decPartScore) : fullTime;
  const half = halfTime && !isDuel && `(${write(halfTime.h, halfTime.a)})`;
  return [whole && write(whole.h, whole.a), half].filter(Boolean).join(' ');
}

function currentScore(sport: string, { phase, currentScore, halfTime }: PlayedMatchResults) {
  if (!currentScore) return '';
  const current = write(currentScore.h, currentScore.a);
  if (sportOf(sport).ticketAlso !== 'half' || firstHalf.has(phase ?? '')) return current;
  if (!laterPhases.has(phase ?? '')) return '';
  return halfTime ? `${current} (${write(halfTime.h, halfTime.a)})` : current;
}

function addThousandths(score: ScorePair, thousandths?: ScorePair): Record<'h' | 'a', string> {
  const value = (whole: number, part = 0) =>
    whole === 0 ? '' : String(Number(`${whole}.${String(part).padStart(3, '0')}`));
  return { h: value(score.h, thousandths?.h), a: value(score.a, thousandths?.a) };
}

function write(home: number | string | undefined, away: number | string | undefined): string {
  return `${home ?? ''}\u00a0:\u00a0${away ?? ''}`;
}
