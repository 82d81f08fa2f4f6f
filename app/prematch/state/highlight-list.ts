import { computed, inject, linkedSignal, signal } from '@angular/core';
import { Observable, Subject, switchMap } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { BetPickGroup, MatchList } from '../../platform/offer/offer-records';
import { LoadState } from '../../shared/load-state';
import { MarketColumnsService } from '../../shared/odds/market-columns.service';

/** What is different between the kinds of highlights. */
export interface HighlightSource {
  /** The sports with matches of this kind. */
  getSports(): Observable<string[]>;
  getMatches(sport: string, limit?: number): Observable<MatchList>;
  /** All market groups of a sport in column order. */
  getGroups(sport: string): BetPickGroup[];
}

/** The columns that the player has chosen for a sport. */
interface Choice {
  sport: string;
  groups: BetPickGroup[];
}

const noGroups: BetPickGroup[] = [];

/**
 * A list of highlights: its sports, and the market groups that are shown as columns.
 * Create it in a constructor.
 */
export class HighlightList {
  private readonly marketColumnsService = inject(MarketColumnsService);

  private readonly sports = new StateValue<string[]>([]);
  private readonly sportLoads = new Subject<void>();
  private readonly sportLoad = new LoadState();
  /** Another object after each load of the market definitions. */
  private readonly definitions = signal<object | undefined>(undefined);
  private readonly chosen = linkedSignal<unknown, Choice | undefined>({
    source: this.definitions,
    computation: () => undefined,
  });
  private readonly groups = computed(() => {
    const sports = this.definitions() ? this.getSports() : [];
    const chosen = this.chosen();
    return new Map(
      sports.map((sport) => {
        const all = this.source.getGroups(sport);
        const first = chosen?.sport === sport ? chosen.groups : noGroups;
        return [sport, { all, selected: this.marketColumnsService.fill(first, all) }];
      }),
    );
  });

  /** `definitions` emits each time the market definitions were loaded. */
  constructor(
    private readonly source: HighlightSource,
    definitions: Observable<unknown>,
  ) {
    this.sportLoads
      .pipe(switchMap(() => this.sportLoad.watch(source.getSports())))
      .subscribe((sports) => {
        if (sports.length > 0) this.sports.publish(sports);
      });
    definitions.subscribe(() => this.definitions.set({}));
  }

  loadSports(): void {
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

  /** The sport that an address names, or the first one. Undefined until the sports are loaded. */
  findSport(named: string | undefined): string | undefined {
    const sports = this.getSports();
    return sports.find((sport) => sport === named) ?? sports.at(0);
  }

  /** All market groups of the sport, in column order. */
  getAllBpgs(sport: string | undefined): BetPickGroup[] {
    return this.groups().get(sport ?? '')?.all ?? noGroups;
  }

  getSelectedBpgs(sport: string | undefined): BetPickGroup[] {
    return this.groups().get(sport ?? '')?.selected ?? noGroups;
  }

  updateSelectedBpgs(sport: string, groups: BetPickGroup[]): void {
    this.chosen.set({ sport, groups });
  }

  getMatchesAsObs(sport: string, limit?: number): Observable<MatchList> {
    return this.source.getMatches(sport, limit);
  }
}
