import { inject, Service, signal } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { AddressChoice } from '../../shared/routes/address-choice';
import { LiveSpecialService } from './live-special.service';

/** A change in the player's choice for the multiview. */
export interface MultiviewMatch {
  /** Milliseconds since the epoch. */
  tmstmp: number;
  matchCode: number;
  /** The player has removed the match from his choice. */
  deleted: boolean;
}

/**
 * The matches that the player watches side by side, and which of them shows its tracker. The address of the
 * multiview names them, such as `?match=1204,1187`. Other pages remember them for the way back there, and add the
 * matches that he opens.
 */
@Service()
export class LiveMultiviewService {
  private readonly liveSpecialService = inject(LiveSpecialService);

  private readonly address = new AddressChoice('MULTIVIEW', 'match');
  /** Match codes, the latest choice first. */
  private readonly chosen = signal<readonly number[]>([]);
  private readonly changed = new Subject<MultiviewMatch>();
  private readonly matchCodeWithActiveLmt = signal<number | undefined>(undefined);

  constructor() {
    this.address.changes.subscribe((codes) =>
      this.chosen.set([...new Set(codes.match(/\d+/g)?.map(Number))]),
    );
  }

  getChangedMatchListAsObs(): Observable<MultiviewMatch> {
    return this.changed.asObservable();
  }

  toggleMatch(matchCode: number): void {
    const deleted = this.hasMatch(matchCode);
    if (deleted) {
      if (this.matchCodeWithActiveLmt() === matchCode) this.matchCodeWithActiveLmt.set(undefined);
      this.liveSpecialService.closeMatch(matchCode);
      this.chosen.update((chosen) => chosen.filter((code) => code !== matchCode));
    } else this.chosen.update((chosen) => [matchCode, ...chosen]);
    // The way back leads out of the multiview, and not to each former choice.
    if (this.address.isOpen()) this.address.open(this.chosen().join(), { replaceUrl: true });
    this.tell(matchCode, deleted);
  }

  /** Adds a match. A match that is already chosen keeps its place. */
  changeMatchView(matchCode: number): void {
    if (!this.hasMatch(matchCode)) this.chosen.update((chosen) => [matchCode, ...chosen]);
    this.tell(matchCode);
  }

  hasMatch(matchCode: number): boolean {
    return this.chosen().includes(matchCode);
  }

  /** Match codes, the latest choice first. */
  getSelectedMatchCodes(): readonly number[] {
    return this.chosen();
  }

  getLastSelectedMatch(): number | undefined {
    return this.chosen()[0];
  }

  toggleLmt(matchCode: number): void {
    this.matchCodeWithActiveLmt.update((code) => (code === matchCode ? undefined : matchCode));
    if (this.hasMatch(matchCode)) this.tell(matchCode);
  }

  getMatchCodeWithActiveLmt(): number | undefined {
    return this.matchCodeWithActiveLmt();
  }

  private tell(matchCode: number, deleted = false): void {
    this.changed.next({ tmstmp: Date.now(), matchCode, deleted });
  }
}
