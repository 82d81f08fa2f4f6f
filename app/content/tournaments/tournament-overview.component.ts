import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { tap } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { Tournament, TournamentStatus } from '../../platform/casino/tournament';
import { TournamentService } from '../../platform/casino/tournament.service';
import { Loaded } from '../../shared/loaded';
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
  protected readonly tournaments = new Loaded(
    () =>
      this.tournamentService
        .getITournamentList(this.viewTypeService.getViewTypeValue())
        .pipe(tap((tournaments) => this.populateFilter(tournaments))),
    inject(TranslateService).onLangChange,
  );
  protected readonly selectedStatus = signal<TournamentStatus | ''>('');
  protected readonly shownTournaments = computed(() =>
    this.tournaments
      .get()
      ?.filter(({ status }) => this.isDesktop() || status === this.selectedStatus()),
  );

  constructor() {
    this.tournaments.load();
  }

  /** Goes from the chosen state to one that stands before it, if there are tournaments of that state. */
  private populateFilter(tournaments: Tournament[]): void {
    const selected = statuses.find(
      (one) => one === this.selectedStatus() || tournaments.some(({ status }) => status === one),
    );
    this.selectedStatus.set(selected ?? '');
  }
}
