import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Operator } from '../operator.ts';
import { Content, Refusal } from '../server/api.ts';
import { seededRandom } from '../server/random.ts';

/** How long the ball stays in one position. */
const ballRestsMs = 4000;
/** The number of past positions from which the second provider draws who is attacking. */
const attacksShown = 40;

/** Both providers of match trackers: the first draws with a script, the second has a page for a frame. */
export function trackersDomain({ clock, live, outside }: Operator): void {
  outside.open('scripts', '/matches/:id');
  outside.get('/matches/:id', ({ params }) => {
    const match = live.byId(Number(params['id']));
    if (!match || match.isOver) throw new Refusal(404, 'This match is not covered');
    const { id, home, away, competition } = match.fixture;
    const { currentMinute, homeStat, awayStat } = match.play.results;
    const moment = Math.floor(clock.now() / ballRestsMs);
    const ball = Array.from({ length: attacksShown }, (_, index) => {
      const random = seededRandom(id + moment - attacksShown + 1 + index);
      return [random(), random()];
    });
    return {
      sport: competition.sport,
      teams: [home, away],
      score: [homeStat['CURRENT_SCORE'], awayStat['CURRENT_SCORE']],
      minute: currentMinute,
      // The last positions of the ball, each from 0 to 1 in length and width of the field.
      ball: ball.slice(-3),
      // From -1, the away team attacks, to 1, the home team does.
      pressure: ball.map(([along]) => along * 2 - 1),
    };
  });

  const page = readFileSync(join(import.meta.dirname, 'match-center.html'), 'utf8');
  outside.open('frames', '/tracker');
  outside.get('/tracker', () => new Content('text/html; charset=utf-8', page));
}
