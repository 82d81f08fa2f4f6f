/*
 * Shows the times and the ranking of one round, derived from the signal selectedRound. New rounds
 * from outside set it afresh, the player's choice overrides it until then, and the countdown and
 * the table follow. The limit of the ranking is separate state, so a ranking once opened in full
 * stays so when the round changes.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { UserInfoService } from '../../platform/account/user-info.service';
import { numberOf } from '../../platform/base/configuration/settings';
import { CurrencyFormatPipe } from '../../platform/base/figures/currency-format.pipe';
import { formatCcy } from '../../platform/base/figures/format-ccy';
import { toFullTime } from '../../platform/base/figures/local-time';
import { formatNumber } from '../../platform/base/figures/number-format';
import { NumberFormatPipe } from '../../platform/base/figures/number-format.pipe';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import {
  type RankingRow,
  type Round,
  roundStatus,
  type Tournament,
} from '../../platform/casino/tournament';
import { TournamentService } from '../../platform/casino/tournament.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { CountdownComponent } from './countdown.component';
import { fillRanking, SHORT_RANKING } from './ranking';

/**
 * One round at a time, with its countdown and ranking, and the facts of the tournament. On the phone the
 * games, which the details page places inside, stand above the ranking.
 */
@Component({
  selector: 'tq-tournament-round',
  templateUrl: './tournament-round.component.html',
  styleUrl: './tournament-round.component.css',
  host: {
    '[class]':
      '"tournament-details--round-data--" + tournamentService.getRoundStatus(times().status)',
    '[class.desktop]': 'isDesktop()',
  },
  imports: [CountdownComponent, CurrencyFormatPipe, NumberFormatPipe, TranslatePipe],
})
export class TournamentRoundComponent {
  private readonly dialogService = inject(DialogService);
  private readonly translateService = inject(TranslateService);
  private readonly viewTypeService = inject(ViewTypeService);
  protected readonly tournamentService = inject(TournamentService);

  readonly tournament = input.required<Tournament>();
  readonly rounds = input.required<Round[]>();
  /** False while the tournament is loaded again, because its rounds may be changing. */
  readonly isCounting = input.required<boolean>();
  /** False while another page covers this one. */
  readonly isShown = input.required<boolean>();

  protected readonly formatCcy = formatCcy;
  protected readonly toFullTime = toFullTime;
  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  /** After each load it is the first round that has not ended, or else the last one. */
  protected readonly selectedRound = linkedSignal(() => findCurrentRound(this.rounds()));
  /**
   * The list of rounds must not be empty: there would be no selected round, and reading its times
   * here would fail.
   */
  protected readonly times = computed(() => this.selectedRound().iTournamentRound);
  private readonly roundNumbers = computed(() =>
    this.rounds().map(({ iTournamentRound }) => iTournamentRound.roundNumber),
  );
  protected readonly minRoundNo = computed(() => Math.min(...this.roundNumbers()));
  protected readonly maxRoundNo = computed(() => Math.max(...this.roundNumbers()));
  /**
   * A round that has not started counts down to its start, a running one to its end. An ended
   * round or a reload in progress gives undefined, and the countdown has no goal.
   */
  protected readonly countdownEnd = computed(() => {
    const { status, startDateTime, endDateTime } = this.times();
    if (!this.isCounting()) return undefined;
    if (status === roundStatus.notStarted) return startDateTime;
    return status === roundStatus.running ? endDateTime : undefined;
  });

  /**
   * Three players still give a table of ten rows, the other seven filled with '--'.
   */
  protected readonly rangListFiller = computed(() =>
    fillRanking(this.selectedRound().iTournamentRangList),
  );
  protected readonly rangLimit = signal(SHORT_RANKING);
  /**
   * With 12 rows and a limit of 10 there are two left to reveal. With 10 rows nothing is hidden,
   * and once the limit has been raised the offer is no longer needed.
   */
  protected readonly canShowAll = computed(
    () => this.rangListFiller().length > SHORT_RANKING && this.rangLimit() <= SHORT_RANKING,
  );
  private readonly userInfo = toSignal(inject(UserInfoService).getUserInfoSubs());

  /**
   * An unknown number leaves the selection as it is. The choice holds until new rounds arrive,
   * when findCurrentRound decides again.
   */
  protected selectRoundByNumber(roundNumber: number): void {
    const round = this.rounds().find((one) => one.iTournamentRound.roundNumber === roundNumber);
    if (round) this.selectedRound.set(round);
  }

  protected async chooseRound(): Promise<void> {
    const dialog = await this.dialogService.openDialog({
      component: import('../../shared/dialogs/popover-modal/popover-modal.component').then(
        (file) => file.PopoverModalComponent,
      ),
      componentProps: {
        typeOptions: this.roundNumbers().map((value) => ({ value, label: this.roundLabel(value) })),
        selectedLine: this.times().roundNumber,
      },
      cssClass: 'custom-modal--filter-select right',
      htmlAttributes: { 'aria-label': this.translateService.instant('virtual_round') as string },
    });
    // The tournament may be loaded again while the dialog is open, so it hands back a number,
    // which is then looked up among the present rounds. Without a choice data is undefined.
    // Comparing with undefined, not testing for truth, lets a round number 0 through.
    const { data } = await dialog.onDidDismiss<number>();
    if (data !== undefined) this.selectRoundByNumber(data);
  }

  protected roundLabel(roundNumber: number): string {
    const round = this.translateService.instant('virtual_round') as string;
    return `${round.toUpperCase()} ${roundNumber}`;
  }

  protected showAllWinners(): void {
    // A setting that yields 0 or NaN gives way to Infinity, so the ranking is not cut at all. A
    // setting of 50 shows up to 50 rows.
    this.rangLimit.set(numberOf('limitTournamentRangListLength') || Infinity);
  }

  /**
   * Filler rows carry '--' in place of points, which must not reach the number format.
   */
  protected formatPoints(points: RankingRow['points']): string {
    return points === '--' ? points : formatNumber(points);
  }

  /**
   * Positions start at 1: with five featured winners, position 5 is awarded and 6 is not. Filler
   * rows have positions too, so five rows are marked even when only three players are ranked.
   */
  protected isAwarded(position: number): boolean {
    return position <= this.tournament().numOfFeaturedWinners;
  }

  /**
   * Until the user info has arrived the code is undefined, so no row that has a user code is
   * marked.
   */
  protected highlightMe({ displayUserCode }: RankingRow): boolean {
    return displayUserCode === this.userInfo()?.code;
  }
}

/**
 * Relies on the order of the list. Ended, running, not started gives the second round; three ended
 * rounds give the third through the fallback.
 */
function findCurrentRound(rounds: Round[]): Round {
  const isOpen = ({ iTournamentRound: { status } }: Round) =>
    status === roundStatus.notStarted || status === roundStatus.running;
  return rounds.find(isOpen) ?? rounds[rounds.length - 1];
}
