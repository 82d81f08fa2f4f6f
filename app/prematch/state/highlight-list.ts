import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { combineLatest, Observable, Subject, switchMap } from 'rxjs';
import { BetPickGroup, MatchList } from '../../platform/offer/offer-records';
import { StateValue } from '../../platform/base/state-value';
import { LoadState } from './load-state';

/** What makes one kind of highlights differ from the others. */
export interface HighlightSource {
  /** Sports that have such matches. */
  getSports(): Observable<string[]>;
  getMatches(sport: string, limit?: number): Observable<MatchList>;
  /** All market groups of a sport in column order. */
  getGroups(sport: string): BetPickGroup[];
  /** The sport that the player has chosen survives his next visit. */
  keepsSport: boolean;
}

/**
 * One list of highlights: its sports, the chosen sport, and the market groups shown as columns. Made in a
 * constructor.
 */
export class HighlightList {
  private readonly router = inject(Router);

  private readonly sports = new StateValue<string[]>([]);
  private readonly selectedSport = new StateValue<string | undefined>(undefined);
  private readonly allBpgs = new StateValue<BetPickGroup[]>([]);
  private readonly selectedBpgs = new StateValue<BetPickGroup[]>([]);
  private readonly sportLoads = new Subject<void>();
  private readonly sportLoad = new LoadState();
  /** The navigation that opened the page. */
  private visit?: number;
  private keepsSport = false;

  /** `columns` emits how many groups are shown, also after each load of the market definitions. */
  constructor(
    private readonly source: HighlightSource,
    columns: Observable<number>,
  ) {
    this.sportLoads
      .pipe(switchMap(() => this.sportLoad.watch(source.getSports())))
      .subscribe((sports) => this.takeSports(sports));
    combineLatest([this.selectedSport.changes, columns]).subscribe(([sport, count]) => {
      if (!sport) return;
      const groups = source.getGroups(sport);
      this.allBpgs.publish(groups);
      this.selectedBpgs.publish(groups.slice(0, count));
    });
  }

  /** A turned tablet builds its page anew, and the player goes on with the sport that he has chosen. */
  loadSports(): void {
    const { id } = this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation() ?? {};
    this.keepsSport = this.source.keepsSport || (id !== undefined && id === this.visit);
    this.visit = id;
    this.sportLoads.next();
  }

  /** The sports did not come, and there are none from before. */
  hasFailed(): boolean {
    return this.sportLoad.hasFailed() && this.getSports().length === 0;
  }

  /** The operator has no such matches at present. */
  hasNoSports(): boolean {
    return this.sportLoad.isAnswered() && this.getSports().length === 0;
  }

  getSports(): string[] {
    return this.sports.get();
  }

  getSportsAsObs(): Observable<string[]> {
    return this.sports.changes;
  }

  getSelectedSport(): string | undefined {
    return this.selectedSport.get();
  }

  getSelectedSportAsObs(): Observable<string | undefined> {
    return this.selectedSport.changes;
  }

  /** Also brings back the first columns. */
  updateSelectedSport(sport: string): void {
    this.selectedSport.publish(sport);
  }

  /** Of the chosen sport, in column order. */
  getAllBpgs(): BetPickGroup[] {
    return this.allBpgs.get();
  }

  getSelectedBpgs(): BetPickGroup[] {
    return this.selectedBpgs.get();
  }

  updateSelectedBpgs(groups: BetPickGroup[]): void {
    this.selectedBpgs.publish(groups);
  }

  getMatchesAsObs(sport: string, limit?: number): Observable<MatchList> {
    return this.source.getMatches(sport, limit);
  }

  private takeSports(sports: string[]): void {
    if (sports.length === 0) return;
    this.sports.publish(sports);
    if (!this.keepsSport || !this.selectedSport.get()) this.updateSelectedSport(sports[0]);
  }
}
