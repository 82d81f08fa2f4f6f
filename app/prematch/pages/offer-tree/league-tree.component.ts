import { Component, inject, input } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, switchMap } from 'rxjs';
import type { OfferNode } from '../../state/offer-node';
import { SportTreeService } from '../../state/sport-tree.service';
import { LeagueRowComponent } from './league-row.component';

/** The leagues of an open league group. */
@Component({
  selector: 'tq-league-tree',
  template: `
    @for (league of leagueGroup().children; track league.id) {
      <tq-league-row
        class="tree-row--league"
        [league]="league"
        [selected]="league.selected"
        (choose)="selectLeague(league)"
      />
    }
  `,
  imports: [LeagueRowComponent],
})
export class LeagueTreeComponent {
  private readonly sportTreeService = inject(SportTreeService);

  readonly sport = input.required<OfferNode>();
  readonly leagueGroup = input.required<OfferNode>();

  constructor() {
    toObservable(this.leagueGroup)
      .pipe(
        switchMap((group) =>
          this.sportTreeService.loadLeagues(this.sport(), group).pipe(
            catchError((error: unknown) => {
              console.error(error);
              return EMPTY;
            }),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  protected selectLeague(league: OfferNode): void {
    this.sportTreeService.selectLeague(this.sport().id, this.leagueGroup(), league);
  }
}
