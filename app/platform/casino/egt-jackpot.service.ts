import { computed, inject, Service } from '@angular/core';
import { distinctUntilChanged, filter, map, Observable } from 'rxjs';
import { JackpotFeedService } from './jackpot-feed.service';
import type { EgtJackpotData, EgtLevel, EgtLevelWinners } from './jackpot-records';

/** The jackpot of one maker of games, with four levels. */
@Service()
export class EgtJackpotService {
  private readonly feed = inject(JackpotFeedService);
  /** Unlike the amounts, it does not change every few seconds, and whoever reads it is not drawn anew. */
  private readonly isActive = computed(() => this.feed.state.get().egt !== undefined);

  /**
   * Called at the start, so that the first page with a jackpot need not wait for it. The operator answers with those
   * of all makers at once.
   */
  initEgtJackpot(): void {
    this.feed.follow().subscribe().unsubscribe();
  }

  isEgtJackpotActive(): boolean {
    return this.isActive();
  }

  getEgtJackpotResult(): EgtJackpotData | undefined {
    return this.feed.state.get().egt?.amounts;
  }

  getEgtJackpotDataAsObs(): Observable<EgtJackpotData> {
    return this.feed.state.changes.pipe(
      map(({ egt }) => egt?.amounts),
      filter((amounts) => amounts !== undefined),
      distinctUntilChanged((one, other) => JSON.stringify(one) === JSON.stringify(other)),
    );
  }

  getEgtJackpotDataForLevel(level: `level${EgtLevel}`): EgtLevelWinners | undefined {
    return this.feed.state.get().egt?.winners[level.slice('level'.length) as EgtLevel];
  }
}
