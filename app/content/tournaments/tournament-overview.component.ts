import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { merge, startWith, Subject, switchMap } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { Tournament, TournamentStatus } from '../../platform/casino/tournament';
import { TournamentService } from '../../platform/casino/tournament.service';
import { LoadState } from '../../shared/load-state';
import { NotLoadedComponent } from '../../shared/not-loaded/not-loaded.component';
import { TournamentComponent } from './tournament.component';

/** The filters of the phone. The first one that has tournaments is chosen when the page opens. */
const statuses: TournamentStatus[] = ['ACTIVE', 'ANNOUNCE', 'OVER'];

/** All tournaments on the desktop. On the phone those of one state. */
@Component({
  selector: 'tq-tournament-overview',
  templateUrl: './tournament-overview.component.html',
  styleUrl: './tournament-overview.component.css',
  host: { '[class.desktop]': 'isDesktop()' },
  imports: [NotLoadedComponent, TournamentComponent, TranslatePipe],
})
export class TournamentOverviewComponent {
  private readonly tournamentService = inject(TournamentService);
  private readonly viewTypeService = inject(ViewTypeService);

  protected readonly statuses = statuses;
  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  protected readonly loadState = new LoadState();
  protected readonly tournaments = signal<Tournament[] | undefined>(undefined);
  protected readonly selectedStatus = signal<TournamentStatus | ''>('');
  protected readonly shownTournaments = computed(() =>
    this.tournaments()?.filter(
      ({ status }) => this.isDesktop() || status === this.selectedStatus(),
    ),
  );
  private readonly loads = new Subject<void>();

  constructor() {
    merge(this.loads, inject(TranslateService).onLangChange)
      .pipe(
        startWith(undefined),
        switchMap(() =>
          this.loadState.watch(
            this.tournamentService.getITournamentList(this.viewTypeService.getViewTypeValue()),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((tournaments) => {
        this.tournaments.set(tournaments);
        this.populateFilter(tournaments);
      });
  }

  load(): void {
    this.loads.next();
  }

  /** Goes from the chosen state to one that stands before it, if there are tournaments of that state. */
  private populateFilter(tournaments: Tournament[]): void {
    const selected = statuses.find(
      (one) => one === this.selectedStatus() || tournaments.some(({ status }) => status === one),
    );
    this.selectedStatus.set(selected ?? '');
  }
}
