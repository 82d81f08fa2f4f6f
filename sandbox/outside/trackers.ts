import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { seededRandom } from '../server/random.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';

/** How long the ball stays in one position. */
const ballRestsMs = 4000;

/** Both providers of match trackers: the first draws with a script, the second has a page for a frame. */
export function trackersDomain({ clock, live, outside }: Operator): void {
  outside.get('/matches/:id', ({ params }) => {
    const match = live.byId(Number(params['id']));
    if (!match || match.isOver) throw new Refusal(404, 'This match is not covered');
    const { id, home, away, competition } = match.fixture;
    const { currentMinute, homeStat, awayStat } = match.play.results;
    const moment = Math.floor(clock.now() / ballRestsMs);
    return {
      sport: competition.sport,
      teams: [home, away],
      score: [homeStat['CURRENT_SCORE'], awayStat['CURRENT_SCORE']],
      minute: currentMinute,
      // The last positions of the ball, each from 0 to 1 in length and width of the field.
      ball: [moment - 2, moment - 1, moment].map((time) => {
        const random = seededRandom(id + time);
        return [random(), random()];
      }),
    };
  });

  outside.get('/tracker', ({ query }) =>
    standInPage('Match tracker', `<p>Match ${escape(query.get('match') ?? '')}</p>`),
  );
}
