import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { combineLatest, Observable, Subject, switchMap } from 'rxjs';
import { BetPickGroup, MatchList } from '../../platform/offer/offer-records';
import { StateValue } from '../../platform/base/state-value';
import { LoadState } from '../../shared/load-state';

/** What is different between the kinds of highlights. */
export interface HighlightSource {
  /** The sports with matches of this kind. */
  getSports(): Observable<string[]>;
  getMatches(sport: string, limit?: number): Observable<MatchList>;
  /** All market groups of a sport in column order. */
  getGroups(sport: string): BetPickGroup[];
  /** True when the chosen sport is kept for the player's next visit. */
  keepsSport: boolean;
}

/**
 * A list of highlights: its sports, the chosen sport, and the market groups that are shown as columns.
 * Create it in a constructor.
 */
export class HighlightList {
  private readonly router = inject(Router);

  private readonly sports = new StateValue<string[]>([]);
  private readonly selectedSport = new StateValue<string | undefined>(undefined);
  private readonly allBpgs = new StateValue<BetPickGroup[]>([]);
  private readonly selectedBpgs = new StateValue<BetPickGroup[]>([]);
  private readonly sportLoads = new Subject<void>();
  private readonly sportLoad = new LoadState();
  /** Id of the navigation that has opened the page. */
  private visit?: number;
  private keepsSport = false;

  /**
   * `columns` emits the number of columns. It also emits each time the market definitions were loaded.
   */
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

  /**
   * Loads the sports. When a tablet is turned, the page is built again by the same navigation, and the
   * chosen sport must stay.
   */
  loadSports(): void {
    const { id } = this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation() ?? {};
    this.keepsSport = this.source.keepsSport || (id !== undefined && id === this.visit);
    this.visit = id;
    this.sportLoads.next();
  }

  /** The sports could not be loaded, and there are none from an earlier load. */
  hasFailed(): boolean {
    return this.sportLoad.hasFailed() && this.getSports().length === 0;
  }

  /** At the moment the operator has no matches of this kind. */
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

  /** Choosing a sport also shows its first columns again. */
  updateSelectedSport(sport: string): void {
    this.selectedSport.publish(sport);
  }

  /** All market groups of the chosen sport, in column order. */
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
