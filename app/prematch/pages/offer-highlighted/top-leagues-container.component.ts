import { Component, inject, model } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { SportWithFlagComponent } from '../../../shared/league-flag/sport-with-flag.component';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { whenNumbersAreOld } from '../../../shared/offer/when-numbers-are-old';
import { OfferChoiceService } from '../../state/offer-choice.service';
import { PromotedLeaguesService } from '../../state/promoted-leagues.service';
import { PhoneLeagueRowComponent } from '../phone-tree/phone-league-row.component';
import { PhoneSectionComponent } from '../phone-tree/phone-section.component';

/** On the phone: the top leagues of all sports, as the operator has chosen them. */
@Component({
  selector: 'tq-top-leagues-container',
  template: `
    <tq-phone-section
      icon="icon-top-matches"
      [heading]="'sport-offer.top_competitions' | translate"
      [(isOpen)]="isSectionOpen"
    >
      @if (leagues.hasFailed()) {
        <tq-not-loaded (tryAgain)="leagues.load()" />
      }
      @for (league of leagues.get(); track league.id) {
        <tq-phone-league-row [league]="league" (choose)="goTo(league)">
          <tq-sport-with-flag [sport]="league.url" [token]="league.imgUrl" />
        </tq-phone-league-row>
      } @empty {
        @if (leagues.isLoading()) {
          @for (row of waitingRows; track $index) {
            <div class="skeleton"></div>
          }
        } @else if (!leagues.hasFailed()) {
          <p class="empty">{{ 'no_matches_for_selected_filter' | translate }}</p>
        }
      }
    </tq-phone-section>
  `,
  styles: `
    .empty {
      padding-block: 12px;
    }
    .skeleton {
      height: 46px;
      border: solid transparent;
      border-width: 8px 12px 0;
      background-clip: padding-box;
    }
  `,
  imports: [
    NotLoadedComponent,
    PhoneLeagueRowComponent,
    PhoneSectionComponent,
    SportWithFlagComponent,
    TranslatePipe,
  ],
})
export class TopLeaguesContainerComponent {
  private readonly offerChoiceService = inject(OfferChoiceService);
  protected readonly leagues = inject(PromotedLeaguesService).topLeagues;

  readonly isSectionOpen = model(true);

  protected readonly waitingRows = Array(6);

  constructor() {
    this.leagues.load();
    whenNumbersAreOld()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.leagues.renew());
  }

  protected goTo(league: OfferCategory): void {
    this.offerChoiceService.chooseLeague(league, 'top');
  }
}
