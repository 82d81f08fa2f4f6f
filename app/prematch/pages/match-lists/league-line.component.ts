import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { toCalendarDay } from '../../../platform/base/local-time';
import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { LeagueFlagComponent } from '../../../shared/league-flag/league-flag.component';
import { BetPickGroupsService } from '../../state/bet-pick-groups.service';
import { GroupCaptionsComponent } from './group-captions.component';

/** The line above the matches of a league or day, with the captions of their odds. */
@Component({
  selector: 'tq-league-line',
  template: `
    <h2 class="title" [attr.data-league]="match().leagueName">
      @if (showLeague()) {
        <tq-league-flag [token]="match().leagueGroupToken" [sport]="match().sport" />
        <span class="ellipsis">{{ match().leagueName }}</span>
        <span class="dot" aria-hidden="true">&nbsp;|&nbsp;</span>
      }
      <time>{{ toCalendarDay(match().kickOffTime) }}</time>
    </h2>
    <tq-group-captions [groups]="getGroups()" [sport]="match().sport" />
    @if (showLeague()) {
      <button
        type="button"
        class="remove"
        [attr.aria-label]="'offer.remove_league' | translate: { name: match().leagueName }"
        (click)="removed.emit()"
      >
        <i class="icon-close" aria-hidden="true"></i>
      </button>
    }
  `,
  host: { class: 'league-line offer-grid' },
  imports: [GroupCaptionsComponent, LeagueFlagComponent, TranslatePipe],
})
export class LeagueLineComponent {
  private readonly betPickGroupsService = inject(BetPickGroupsService);

  /** The first one below the line. */
  readonly match = input.required<PrematchMatch>();
  /** Else the date alone. */
  readonly showLeague = input(false);
  /** The player takes the league off the list. */
  readonly removed = output();

  protected readonly toCalendarDay = toCalendarDay;

  protected getGroups() {
    return this.betPickGroupsService.getSelectedBpgsPMTop();
  }
}
