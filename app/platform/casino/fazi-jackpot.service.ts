import { computed, inject, Service } from '@angular/core';
import { filter, map, Observable } from 'rxjs';
import { JackpotFeedService } from './jackpot-feed.service';
import type { FaziJackpot } from './jackpot-records';

/** The jackpots of another maker of games. */
@Service()
export class FaziJackpotService {
  private readonly feed = inject(JackpotFeedService);
  /** Unlike the amounts, it does not change every few seconds, and whoever reads it is not drawn anew. */
  private readonly isActive = computed(() => (this.feed.state.get().fazi?.length ?? 0) > 0);

  isFaziJackpotActive(): boolean {
    return this.isActive();
  }

  updateJackpotDataAsObs(): Observable<FaziJackpot[]> {
    return this.feed.state.changes.pipe(
      map(({ fazi }) => fazi),
      filter((fazi) => fazi !== undefined),
    );
  }
}
