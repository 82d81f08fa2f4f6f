import { inject, linkedSignal, Signal, untracked } from '@angular/core';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import type { LiveResults } from '../../../platform/live/live-records';
import { isOverMatch, matchesOf, type PlayedTicket } from '../../../platform/ticket/played-ticket';

export type LiveTicketMatches = ReadonlyMap<number, LiveResults>;

/**
 * Live results of the ticket's matches, by match code, as far as they run in the current live round. A
 * match that leaves the feed keeps its last score. A ticket that is opened between two rounds does not
 * follow the feed at all.
 */
export function liveTicketMatches(ticket: Signal<PlayedTicket>): Signal<LiveTicketMatches> {
  const processor = inject(LiveMessageProcessorService);
  const followsFeed = untracked(() => processor.getCurrentRound() !== undefined);

  return linkedSignal<PlayedTicket, LiveTicketMatches>({
    source: ticket,
    computation: (shown, previous) => {
      const known = previous?.value ?? new Map<number, LiveResults>();
      if (!followsFeed || processor.getCurrentRound() !== shown.round) return known;
      const found = new Map(known);
      for (const match of matchesOf(shown)) {
        const { code } = match;
        const isLive = !isOverMatch(match) && processor.getLiveHeader(code);
        const results = isLive && processor.getLiveResults(code);
        if (results) found.set(code, results);
      }
      return found;
    },
  });
}
