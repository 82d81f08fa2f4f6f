import { inject, Service, signal } from '@angular/core';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import type { LiveMatchHeader, LiveResults } from '../../platform/live/live-records';

/** A match that stays readable after its end, because its records keep their last values. */
export interface HeldMatch {
  header: LiveMatchHeader;
  results?: LiveResults;
}

/**
 * The last match that the player has opened. It can be opened again, and stays readable after its end.
 */
@Service()
export class LiveSpecialService {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly held = signal<HeldMatch | undefined>(undefined);

  getLastMatch(): HeldMatch | undefined {
    return this.held();
  }

  /** Remembers a running match. */
  updateMatch(matchCode: number): void {
    const header = this.processor.getLiveHeader(matchCode);
    const results = this.processor.getLiveResults(matchCode);
    const held = this.held();
    // The results of a match may arrive after its header.
    if (!header || (held?.header === header && held.results === results)) return;
    this.held.set({ header, results });
  }

  deleteLiveMatch(): void {
    this.held.set(undefined);
  }
}
