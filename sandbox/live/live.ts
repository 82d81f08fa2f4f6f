import type { Operator } from '../operator.ts';
import { liveControls } from './live-controls.ts';

/** The live feed: the running matches and every change of them. */
export function liveDomain(operator: Operator): void {
  const { api, live: offer, sockets } = operator;
  offer.follow();
  operator.every(1000, () => offer.follow());
  sockets.onConnection((tell) => tell({ kind: 'live', ...offer.greeting() }));
  sockets.onFollow('live-odds', (tell) => {
    offer.openOdds();
    tell({ kind: 'live', ...offer.greeting(), withOdds: true });
  });
  /** All running matches. Messages then bring the changes. */
  api.get(
    '/ovix/live/state.json',
    ({ query }) => {
      /** The answer needs the odds of the matches, too. */
      const withOdds = query.has('odds');
      return offer.state(withOdds);
    },
    { keepsRecord: true },
  );
  liveControls(operator);
}
