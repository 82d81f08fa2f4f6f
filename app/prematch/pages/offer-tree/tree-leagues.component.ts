import { Component, inject, input, output } from '@angular/core';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { SportWithFlagComponent } from '../../../shared/league-flag/sport-with-flag.component';
import { OfferChoiceService } from '../../state/offer-choice.service';
import { LeagueRowComponent } from './league-row.component';

/** Leagues of several sports in the side tree. */
@Component({
  selector: 'tq-tree-leagues',
  template: `
    @for (league of leagues(); track league.id) {
      @if (showAll()) {
        <tq-league-row
          [league]="league"
          [selected]="offerChoiceService.isLeagueChosen(league)"
          (choose)="choose.emit(league)"
        >
          <tq-sport-with-flag [sport]="league.url" [token]="league.imgUrl" />
        </tq-league-row>
      } @else {
        <div
          class="tree-row"
          [class.selected]="offerChoiceService.isLeagueChosen(league)"
          [title]="league.name"
        >
          <tq-sport-with-flag [sport]="league.url" [token]="league.imgUrl" />
        </div>
      }
    }
  `,
  imports: [LeagueRowComponent, SportWithFlagComponent],
})
export class TreeLeaguesComponent {
  protected readonly offerChoiceService = inject(OfferChoiceService);

  readonly leagues = input.required<OfferCategory[]>();
  readonly showAll = input(false);
  readonly choose = output<OfferCategory>();
}
