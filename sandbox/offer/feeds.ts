import type { Operator } from '../operator.ts';
import { text } from '../server/fields.ts';

/** The sources of the odds. While a feed is switched off, all its odds are locked. */
export function feedsDomain({ api, offer, sockets }: Operator): void {
  const announce = () => sockets.send({ kind: 'feeds', disabled: [...offer.disabledFeeds] });

  /** The odds feeds that are switched off. Their matches take no bets. */
  api.get('/ovix/offer/disabled-feeds', () => [...offer.disabledFeeds]);
  api.control('feed', 'disable', (body) => {
    offer.disabledFeeds.add(text(body, 'feed'));
    announce();
  });
  api.control('feed', 'enable', (body) => {
    offer.disabledFeeds.delete(text(body, 'feed'));
    announce();
  });
}
