import { Component, computed, inject, input, linkedSignal, ViewEncapsulation } from '@angular/core';
import type { ResultMatch } from '../../../platform/results/result-match';
import { LeagueFlagComponent } from '../../../shared/league-flag/league-flag.component';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { ResultRowComponent } from '../rows/result-row.component';
import { ResultsHeaderComponent } from '../rows/results-header.component';
import { ListPlaceService } from './list-place.service';

/** The results of a sport, league by league. A tap on the name of a league closes and opens it. */
@Component({
  selector: 'tq-results-by-leagues',
  template: `
    <tq-results-header />
    @for (match of shown(); track match.id) {
      @let isOpen = !closed().has(match.leagueId);
      @if (match.leagueName !== shown()[$index - 1]?.leagueName) {
        <button
          type="button"
          class="es-matches-list-id sticky-header-2--res"
          [attr.aria-expanded]="isOpen"
          (click)="toggleLeague(match.leagueId)"
        >
          <tq-league-flag [token]="match.leagueGroupToken" [sport]="match.sport" />
          <span class="ellipsis">{{ match.leagueName }}</span>
          <span class="count">{{ counts().get(match.leagueId) }}</span>
          <i [class]="isOpen ? 'icon-arrow-down' : 'icon-arrow-right'" aria-hidden="true"></i>
        </button>
      }
      @if (isOpen) {
        <tq-result-row [match]="match" />
      }
    }
    <tq-more-rows [(shown)]="place.rows" [all]="matches().length" [step]="place.step()" />
  `,
  styleUrl: './results-by-leagues.component.css',
  encapsulation: ViewEncapsulation.None,
  imports: [LeagueFlagComponent, MoreRowsComponent, ResultRowComponent, ResultsHeaderComponent],
})
export class ResultsByLeaguesComponent {
  protected readonly place = inject(ListPlaceService);

  readonly matches = input.required<ResultMatch[]>();

  protected readonly shown = computed(() => this.matches().slice(0, this.place.rows()));
  /** Number of matches by league, also those that are not drawn yet. */
  protected readonly counts = computed(() => {
    const counts = new Map<number, number>();
    for (const { leagueId } of this.matches())
      counts.set(leagueId, (counts.get(leagueId) ?? 0) + 1);
    return counts;
  });
  /** With another day or sport, all leagues are open again. */
  protected readonly closed = linkedSignal<ResultMatch[], ReadonlySet<number>>({
    source: this.matches,
    computation: () => new Set(),
  });

  protected toggleLeague(leagueId: number): void {
    const closed = new Set(this.closed());
    if (!closed.delete(leagueId)) {
      closed.add(leagueId);
      // The rows below move up, and the end of the list with them.
      this.place.rows.update((count) => count + this.place.step());
    }
    this.closed.set(closed);
  }
}
