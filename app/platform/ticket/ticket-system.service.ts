import { inject, Service } from '@angular/core';
import type { BetSlipMatch } from './bet-slip';
import { OpenSlip } from './open-slip';

@Service()
export class TicketSystemService {
  private readonly slip = inject(OpenSlip);

  /** In the order in which the player has added the matches, so that they keep their places. */
  getSortedTicketMatchesAsArray(matches: readonly BetSlipMatch[]): BetSlipMatch[] {
    const places = new Map(this.slip.state.matches.map(({ code }, place) => [code, place]));
    return [...matches].sort((one, other) => places.get(one.code)! - places.get(other.code)!);
  }
}
