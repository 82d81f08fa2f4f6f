import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { toClockTime, toDottedDay } from '../../../platform/base/figures/local-time';
import { OddPipe } from '../../../platform/base/figures/odd.pipe';
import type { LiveResults } from '../../../platform/live/live-records';
import { printedLeague } from '../../../platform/ticket/bet-slip';
import type { PlayedTicket, PlayedTicketMatch } from '../../../platform/ticket/played-ticket';
import { LivePhaseComponent } from '../../../shared/live-phase/live-phase.component';
import { ResultMarkComponent } from '../../../shared/result-mark/result-mark.component';
import { liveScore, playerStatistics, ticketScore } from './match-score';
import { ResultBellComponent } from './result-bell.component';
import type { TicketChanges } from './ticket-changes';

/** A match of a placed ticket: its time and teams, the picks and their results. */
@Component({
  selector: 'tq-played-match',
  templateUrl: './played-match.component.html',
  styleUrl: './played-match.component.css',
  imports: [LivePhaseComponent, OddPipe, ResultBellComponent, ResultMarkComponent, TranslatePipe],
})
export class PlayedMatchComponent {
  readonly match = input.required<PlayedTicketMatch>();
  readonly ticket = input.required<PlayedTicket>();
  /** Results from the live feed, while the match is in it. */
  readonly live = input<LiveResults>();
  /** The operator's changes, shown while the player decides whether to accept them. */
  readonly changes = input<TicketChanges>();
  readonly isExpress = input(false);

  protected readonly kickOff = computed(() => {
    const moment = this.match().kickOffTime;
    return { day: toDottedDay(moment), time: toClockTime(moment) };
  });
  protected readonly league = computed(() => printedLeague(this.match()));
  protected readonly score = computed(() => {
    const [match, live] = [this.match(), this.live()];
    return live ? liveScore(match.sport, live) : ticketScore(match);
  });
  /** A state such as "postponed" or "abandoned". */
  protected readonly state = computed(() => {
    const { status, matchResults } = this.match();
    return !this.live() && status >= 3 && status <= 5 ? matchResults.status : '';
  });
  protected readonly statistics = computed(() => {
    const { sport, matchResults } = this.match();
    return sport === 'SK' ? playerStatistics(matchResults) : '';
  });
  private readonly isPlayedLive = computed(() => this.match().ticketStatusTipType[0]?.live);
  protected readonly hasClock = computed(
    () => this.ticket().ticketType === 'ZUPO' && this.isPlayedLive(),
  );
  protected readonly isVirtual = computed(
    () => this.ticket().ticketType === 'ZEVA' && this.isPlayedLive(),
  );
}
