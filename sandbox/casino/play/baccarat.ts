import { randomInt } from 'node:crypto';
import { liveTable } from './live-table.ts';

/** A card is a number up to 51: its rank from the ace to the king, and thirteen times its suit. */
interface Deal {
  player: number[];
  banker: number[];
  winner: 'player' | 'banker' | 'tie';
}

/** Tens and pictures count nothing. */
const valueOf = (card: number): number => ((card % 13) + 1 < 10 ? (card % 13) + 1 : 0);
const pointsOf = (hand: number[]): number =>
  hand.reduce((sum, card) => sum + valueOf(card), 0) % 10;

/** With so many points, the banker takes a card against these values of the player's third card. */
const bankerTakes = ['0123456789', '0123456789', '0123456789', '012345679', '234567', '4567', '67'];

export function deal(takeCard: () => number): Deal {
  const player = [takeCard(), takeCard()];
  const banker = [takeCard(), takeCard()];
  // Eight or nine points end the deal.
  if (pointsOf(player) < 8 && pointsOf(banker) < 8) {
    if (pointsOf(player) > 5) {
      if (pointsOf(banker) <= 5) banker.push(takeCard());
    } else {
      const third = takeCard();
      player.push(third);
      if (bankerTakes[pointsOf(banker)]?.includes(String(valueOf(third)))) banker.push(takeCard());
    }
  }
  const ahead = pointsOf(player) - pointsOf(banker);
  return { player, banker, winner: ahead > 0 ? 'player' : ahead < 0 ? 'banker' : 'tie' };
}

const pays = { player: 2, tie: 9, banker: 1.95 };

/** A tie gives the stakes on player and banker back. */
export const fields = new Map<string, (result: Deal) => number>([
  ['player', ({ winner }) => (winner === 'player' ? pays.player : winner === 'tie' ? 1 : 0)],
  ['tie', ({ winner }) => (winner === 'tie' ? pays.tie : 0)],
  ['banker', ({ winner }) => (winner === 'banker' ? pays.banker : winner === 'tie' ? 1 : 0)],
]);

/** The cards come from so many decks that each one is as likely as before. */
export const baccarat = liveTable({
  page: 'baccarat',
  draw: () => deal(() => randomInt(52)),
  fields,
  facts: { pays },
});
