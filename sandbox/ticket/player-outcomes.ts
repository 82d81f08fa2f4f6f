import { leadOfPlayer, playersPerMatch, sideOfPlayer } from '../offer/companions.ts';
import { forecast, plain } from '../offer/forecast.ts';
import type { Forecast, Score } from '../offer/outcomes.ts';
import { offeredSports } from '../offer/sports.ts';
import { seededRandom } from '../server/random.ts';
import { drawOutcomes, type Outcomes } from './outcomes.ts';

/** What both teams have in an average match. */
const ofTeams = forecast(offeredSports['S'].scoring, { lead: 0, pace: 1 });
type Shared = 'whole' | 'cards';
const seeds: Record<Shared, number> = { whole: 1, cards: 2 };

const average = ({ outcomes, chances }: Forecast, side: keyof Score = 'home') =>
  outcomes.reduce((sum, { whole }, place) => sum + whole[side] * chances[place], 0);

/** The part of his team's goals and cards that a player has on average, as his odds expect it. */
const shares = Array.from({ length: playersPerMatch }, (_, player): Record<Shared, number> => {
  const strengths = { lead: leadOfPlayer(player), pace: 1 };
  const { whole, cards } = forecast(offeredSports['SK'].scoring, strengths);
  const side = sideOfPlayer(player);
  return {
    whole: average(whole) / average(ofTeams.whole, side),
    cards: average(cards) / average(ofTeams.cards, side),
  };
});

/**
 * What a player has done in his match, whose goals and cards are shared out among the players of each
 * team. Some are left for those on whom there are no bets.
 */
export function playerOutcomes(match: Outcomes, matchId: number, player: number): Outcomes {
  const countOf = (shared: Shared): number => {
    const team = shares.slice(0, player).filter((_, other) => isInTeam(other, player));
    const from = team.reduce((sum, share) => sum + share[shared], 0);
    const until = from + shares[player][shared];
    // The same for the whole team, so each goal has one scorer.
    const random = seededRandom(-matchId * 10 - seeds[shared]);
    const total = match[shared].whole[sideOfPlayer(player)];
    const chances = Array.from({ length: total }, random);
    return chances.filter((chance) => chance >= from && chance < until).length;
  };
  const goals = countOf('whole');
  const whole = plain({ home: goals, away: 0 });
  // Nobody counts the shots and fouls of a match. But whoever has scored has also shot.
  const drawn = drawOutcomes('SK', matchId * 10 + player, leadOfPlayer(player));
  const { home: shots, away: fouls } = drawn.corners.whole;
  return {
    whole,
    halves: whole,
    corners: plain({ home: Math.max(shots, goals), away: fouls }),
    cards: plain({ home: countOf('cards'), away: 0 }),
  };
}

const isInTeam = (one: number, other: number) => sideOfPlayer(one) === sideOfPlayer(other);
