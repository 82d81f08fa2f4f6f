import { Component, inject, input, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { getMatchName } from '../../../platform/offer/display-text';
import type { LiveMatchHeader } from '../../../platform/live/live-records';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { LiveSpecialService } from '../../state/live-special.service';
import { LivePhaseTopComponent } from '../phase/live-phase-top.component';
import { LiveResultsTopComponent } from '../phase/live-results-top.component';
import { LiveOddRowComponent } from './live-odd-row.component';
import { LiveRow } from './live-row';
import { LiveStarComponent } from './live-star.component';

/** A running match in the lists of the phone. */
@Component({
  selector: 'tq-live-match-mob',
  templateUrl: './live-match-mob.component.html',
  styleUrls: [
    '../../../shared/odds/match-head.css',
    '../../../shared/odds/phone-row.css',
    '../phase/phase.css',
    './live-row.css',
    './live-match-mob.component.css',
  ],
  // Lists hold many rows, so their elements go without the attributes that Angular
  // adds for scoped styles.
  encapsulation: ViewEncapsulation.None,
  host: {
    class: 'phone-row live-row',
    role: 'group',
    '[attr.aria-label]': 'getMatchName(liveMatch())',
    '[class.locked]': 'followed.isStopped()',
  },
  imports: [
    LiveOddRowComponent,
    LivePhaseTopComponent,
    LiveResultsTopComponent,
    LiveStarComponent,
    TranslatePipe,
  ],
})
export class LiveMatchMobComponent {
  protected readonly liveSpecialService = inject(LiveSpecialService);
  protected readonly hasFavorites = hasOfferFavorites();

  readonly liveMatch = input.required<LiveMatchHeader>();

  protected readonly row = new LiveRow(this.liveMatch, { vibrates: true });
  protected readonly followed = this.row.followed;
  protected readonly getMatchName = getMatchName;
}
