import { money, type Localised } from '../server/localised.ts';
import type { TournamentPlan } from './tournament-plans.ts';

/** How the first places share the fund of a round, in per cent. */
export const prizeShares = [40, 25, 15, 12, 8];

/** In whole dinars. Undefined for a place without a prize. */
export function prizeOf({ fundPerRound }: TournamentPlan, place: number): number | undefined {
  const share = prizeShares.at(place - 1);
  return share && (fundPerRound * share) / 100;
}

export function prizeNews(
  { name }: TournamentPlan,
  roundNumber: number,
  place: number,
  amount: number,
): Record<'title' | 'body', Localised> {
  const sum = money(amount);
  return {
    title: { sr: 'Nagrada na turniru', en: 'Tournament prize' },
    body: {
      sr: `${name['sr']}, runda ${roundNumber}: ${place}. mesto. Na račun je uplaćeno ${sum}.`,
      en: `${name['en']}, round ${roundNumber}: place ${place}. ${sum} is on your account.`,
    },
  };
}
