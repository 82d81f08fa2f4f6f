import { Component, computed, inject, linkedSignal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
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
    () => this.tournamentService.getITournamentList(this.viewTypeService.getViewTypeValue()),
    inject(TranslateService).onLangChange,
  );
  /** A new list leads from the chosen state to one that stands before it, if there are tournaments of that state. */
  protected readonly selectedStatus = linkedSignal<Tournament[], TournamentStatus | ''>({
    source: () => this.tournaments.get() ?? [],
    computation: (tournaments, former) =>
      statuses.find(
        (one) => one === former?.value || tournaments.some(({ status }) => status === one),
      ) ?? '',
  });
  protected readonly shownTournaments = computed(() =>
    this.tournaments
      .get()
      ?.filter(({ status }) => this.isDesktop() || status === this.selectedStatus()),
  );

  constructor() {
    this.tournaments.load();
  }
}
