import { inject, Service } from '@angular/core';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import type { LiveResults } from '../../platform/live/live-records';
import { ResultMatch, resultStatus } from '../../platform/results/result-match';

/** A day has at most this many matches in the live feed. */
const mostMatches = 2000;

/**
 * The scores of the matches that the live feed runs or has run. A match that has left the feed keeps its
 * last score, because the results of the day are not loaded again for it.
 */
@Service()
export class RunningScoresService {
  private readonly processor = inject(LiveMessageProcessorService);
  /** The feed's own records. They keep their last values when the match leaves the feed. */
  private readonly records = new Map<number, LiveResults>();

  constructor() {
    for (const { matchCode } of this.processor.getLiveHeadersRunning()) this.keep(matchCode);
    this.processor.getResultChangedObservable().subscribe(({ matchCode }) => this.keep(matchCode));
  }

  /** Undefined for a match that the feed has never run, or whose final result is known. */
  getScore(match: ResultMatch): LiveResults | undefined {
    if (!isOpen(match)) return undefined;
    return this.processor.getLiveResults(match.matchCode) ?? this.records.get(match.matchCode);
  }

  isRunning(match: ResultMatch): boolean {
    if (!isOpen(match)) return false;
    // The feed runs some matches without results.
    if (this.processor.getLiveHeader(match.matchCode)) return true;
    return match.status === resultStatus.live && !this.records.has(match.matchCode);
  }

  /** Whether the match is running, or has ended since the results of its day were loaded. */
  isFollowed(match: ResultMatch): boolean {
    return this.isRunning(match) || this.getScore(match) !== undefined;
  }

  private keep(matchCode: number): void {
    const record = this.processor.getLiveResults(matchCode);
    if (record) this.records.set(matchCode, record);
    const [oldest] = this.records.keys();
    if (this.records.size > mostMatches) this.records.delete(oldest);
  }
}

/** The operator has not told the final result yet. */
function isOpen({ status }: ResultMatch): boolean {
  return status === resultStatus.notStarted || status === resultStatus.live;
}
