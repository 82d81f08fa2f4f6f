import { computed, inject, linkedSignal, signal } from '@angular/core';
import { map, Observable } from 'rxjs';
import { BetPickGroup, MatchList } from '../../platform/offer/offer-records';
import { Loaded } from '../../shared/loaded';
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
const noSports: string[] = [];

/**
 * A list of highlights: its sports, and the market groups that are shown as columns.
 * Create it in a constructor.
 */
export class HighlightList {
  private readonly marketColumnsService = inject(MarketColumnsService);

  /** When the operator has none for a moment, the old ones stay. */
  private readonly sports = new Loaded(() =>
    this.source.getSports().pipe(map((sports) => (sports.length > 0 ? sports : this.getSports()))),
  );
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
    definitions.subscribe(() => this.definitions.set({}));
  }

  loadSports(): void {
    this.sports.load();
  }

  /** The sports could not be loaded, and there are none from an earlier load. */
  hasFailed(): boolean {
    return this.sports.hasFailed() && this.getSports().length === 0;
  }

  /** At the moment the operator has no matches of this kind. */
  hasNoSports(): boolean {
    return this.sports.get()?.length === 0;
  }

  getSports(): string[] {
    return this.sports.get() ?? noSports;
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
