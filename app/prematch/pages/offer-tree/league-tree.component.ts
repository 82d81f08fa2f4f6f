import { Component, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';
import { tap } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { OfferNavService } from '../../state/offer-nav.service';
import type { OfferNode } from '../../state/offer-node';
import { SportTreeService } from '../../state/sport-tree.service';
import { PhoneLeagueRowComponent } from '../phone-tree/phone-league-row.component';
import { LeagueRowComponent } from './league-row.component';
import { TreeLevel } from './tree-level';

/** The leagues of an open league group. */
@Component({
  selector: 'tq-league-tree',
  template: `
    @if (level.hasFailed()) {
      <tq-not-loaded (tryAgain)="level.tryAgain()" />
    }
    @for (league of leagueGroup().children; track league.id) {
      @if (viewTypeService.isViewTypeDesktop()) {
        <tq-league-row
          class="tree-row--league"
          [league]="league"
          [selected]="league.selected"
          (choose)="selectLeague(league)"
        />
      } @else {
        <tq-phone-league-row class="below" [league]="league" (choose)="navigateToLeagues(league)" />
      }
    }
  `,
  styles: `
    .below {
      padding-left: 32px;
    }
  `,
  imports: [LeagueRowComponent, NotLoadedComponent, PhoneLeagueRowComponent],
})
export class LeagueTreeComponent {
  private readonly router = inject(Router);
  private readonly offerNavService = inject(OfferNavService);
  private readonly sportTreeService = inject(SportTreeService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly sport = input.required<OfferNode>();
  readonly leagueGroup = input.required<OfferNode>();
  /** Emits when the leagues have come, and when they have not been loaded. */
  readonly told = output();

  protected readonly level = new TreeLevel(this.leagueGroup, (group) => {
    const tell = () => this.told.emit();
    return this.sportTreeService
      .loadLeagues(this.sport(), group)
      .pipe(tap({ next: tell, error: tell }));
  });

  /** Opens the page of the league, on the phone only. */
  protected navigateToLeagues({ name, id }: OfferNode): void {
    const group = this.leagueGroup();
    const place = ['', this.sport().id, group.name, group.id, name, id] as const;
    void this.router.navigateByUrl(this.offerNavService.getPremachLeagueRoute(...place));
  }

  protected selectLeague(league: OfferNode): void {
    this.sportTreeService.selectLeague(this.sport().id, this.leagueGroup(), league);
  }
}
