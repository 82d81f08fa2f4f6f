import { inject, Service, signal } from '@angular/core';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import type { LiveMatchHeader, LiveResults } from '../../platform/live/live-records';

/** A match as the player saw it last: records of the feed keep their last values. */
export interface HeldMatch {
  header: LiveMatchHeader;
  results?: LiveResults;
}

/** The match that the player has opened last, for the way back to it and for the column beside it. */
@Service()
export class LiveSpecialService {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly held = signal<HeldMatch | undefined>(undefined);

  getLastMatch(): HeldMatch | undefined {
    return this.held();
  }

  /** Takes up a running match; the one that is held already stays as it is. */
  updateMatch(matchCode: number): void {
    const header = this.processor.getLiveHeader(matchCode);
    if (!header || this.held()?.header === header) return;
    this.held.set({ header, results: this.processor.getLiveResults(matchCode) });
  }

  deleteLiveMatch(): void {
    this.held.set(undefined);
  }
}
