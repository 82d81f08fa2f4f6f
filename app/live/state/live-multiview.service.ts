import { inject, Service, signal } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { LiveSpecialService } from './live-special.service';

/** A match that the player has chosen for the multiview. */
export interface MultiviewMatch {
  /** Milliseconds since the epoch. */
  tmstmp: number;
  matchCode: number;
  /** The player has removed the match from his choice. */
  deleted: boolean;
}

/** The matches that the player watches side by side, and which of them shows its tracker. */
@Service()
export class LiveMultiviewService {
  private readonly liveSpecialService = inject(LiveSpecialService);

  /** The key is the match code. */
  private readonly chosen = signal<ReadonlyMap<number, MultiviewMatch>>(new Map());
  private readonly changed = new Subject<MultiviewMatch>();
  private readonly matchCodeWithActiveLmt = signal<number | undefined>(undefined);

  getChangedMatchListAsObs(): Observable<MultiviewMatch> {
    return this.changed.asObservable();
  }

  toggleMatch(matchCode: number): void {
    const chosen = new Map(this.chosen());
    const deleted = chosen.delete(matchCode);
    const match = { tmstmp: Date.now(), matchCode, deleted };
    if (!deleted) chosen.set(matchCode, match);
    else {
      if (this.matchCodeWithActiveLmt() === matchCode) this.matchCodeWithActiveLmt.set(undefined);
      this.liveSpecialService.closeMatch(matchCode);
    }
    this.chosen.set(chosen);
    this.changed.next(match);
  }

  /** Adds a match. A match that is already chosen keeps its place. */
  changeMatchView(matchCode: number): void {
    const match = { tmstmp: Date.now(), matchCode, deleted: false };
    if (!this.hasMatch(matchCode)) {
      this.chosen.update((chosen) => new Map(chosen).set(matchCode, match));
    }
    this.changed.next(match);
  }

  hasMatch(matchCode: number): boolean {
    return this.chosen().has(matchCode);
  }

  /** Match codes, the latest choice first. */
  getSelectedMatchCodes(): number[] {
    return [...this.chosen().values()]
      .sort((one, other) => other.tmstmp - one.tmstmp)
      .map(({ matchCode }) => matchCode);
  }

  getLastSelectedMatch(): number | undefined {
    return this.getSelectedMatchCodes()[0];
  }

  toggleLmt(matchCode: number): void {
    this.matchCodeWithActiveLmt.update((code) => (code === matchCode ? undefined : matchCode));
    const match = this.chosen().get(matchCode);
    if (match) this.changed.next(match);
  }

  getMatchCodeWithActiveLmt(): number | undefined {
    return this.matchCodeWithActiveLmt();
  }
}
