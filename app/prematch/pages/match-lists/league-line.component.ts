import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { toCalendarDay } from '../../../platform/base/figures/local-time';
import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { LeagueFlagComponent } from '../../../shared/league-flag/league-flag.component';
import { GroupCaptionsComponent } from '../../../shared/odds/group-captions.component';
import { BetPickGroupsService } from '../../state/bet-pick-groups.service';
import { nameOrExtras } from '../name-or-extras';

/** The line above the matches of a league or day, with the captions of their odds. */
@Component({
  selector: 'tq-league-line',
  template: `
    <h2 class="title" [attr.data-league]="match().leagueName">
      @if (showLeague()) {
        <tq-league-flag [token]="match().leagueGroupToken" [sport]="match().sport" />
        <span class="ellipsis">{{ league() }}</span>
        <span class="dot" aria-hidden="true">&nbsp;|&nbsp;</span>
      }
      <time>{{ toCalendarDay(match().kickOffTime) }}</time>
    </h2>
    <tq-group-captions [groups]="getGroups()" [sport]="match().sport" />
    @if (showLeague()) {
      <button
        type="button"
        class="remove"
        [attr.aria-label]="'offer.remove_league' | translate: { name: league() }"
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

  /** The first match below the line. */
  readonly match = input.required<PrematchMatch>();
  /** Shows the league and the date. Without it, only the date. */
  readonly showLeague = input(false);
  /** Emits when the player removes the league from the list. */
  readonly removed = output();

  protected readonly league = nameOrExtras(() => this.match().leagueName);
  protected readonly toCalendarDay = toCalendarDay;

  protected getGroups() {
    return this.betPickGroupsService.getSelectedBpgsPMTop();
  }
}
