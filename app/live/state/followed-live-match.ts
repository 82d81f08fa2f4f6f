import { computed, inject, Signal } from '@angular/core';
import { FeedStateService } from '../../platform/base/feed/feed-state.service';
import { toLocalDay } from '../../platform/base/figures/local-time';
import { LiveHelperService } from '../../platform/live/live-helper.service';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { isStopped, takesBets, type LiveMatchHeader } from '../../platform/live/live-records';
import { OdFeedService } from '../../platform/live/od-feed.service';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { TicketService } from '../../platform/ticket/ticket.service';
import { VibrationService } from '../../shared/vibration/vibration.service';

const TAP_VIBRATION_MS = 30;

export interface FollowedLiveMatchOptions {
  /** The phone vibrates when the player taps an odd. */
  vibrates?: boolean;
}

/**
 * A running match as it stands now, for every component that shows its odds: a row, a short
 * card, the match page. Create it in a field of the component. It copies nothing: all values
 * are read from the feed.
 */
export class FollowedLiveMatch {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly liveHelperService = inject(LiveHelperService);
  private readonly odFeedService = inject(OdFeedService);
  private readonly feedStateService = inject(FeedStateService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly ticketService = inject(TicketService);
  private readonly vibrationService = inject(VibrationService);

  readonly results = computed(() => this.processor.getLiveResults(this.match()?.matchCode ?? 0));
  readonly betMap = computed(() => this.processor.getLiveBetMap(this.match()?.matchCode ?? 0));
  readonly isStopped = computed(() => {
    const match = this.match();
    return !!match && isStopped(match);
  });
  /** While locked, the odds show "-" and cannot be tapped. */
  readonly locked = computed(() => {
    const match = this.match();
    if (!match) return false;
    return (
      !takesBets(match) ||
      this.processor.hasOldOdds() ||
      this.odFeedService.isFeedDisabled(match.feed)
    );
  });
  readonly isOnTicket = computed(() => {
    const match = this.match();
    return !!match && this.ticketService.hasMatchInTicket(match.matchCode);
  });
  readonly isFavorite = computed(() => {
    const match = this.match();
    return !!match && this.favoriteService.getLMFavoriteSet().has(String(match.id));
  });

  constructor(
    readonly match: Signal<LiveMatchHeader | undefined>,
    private readonly options: FollowedLiveMatchOptions = {},
  ) {}

  /** The value of an odd; undefined when the odd is closed. */
  openOdd(tipTypeCode: number, specialValue: string): number | undefined {
    return this.liveHelperService.getTipTypeDataValue(tipTypeCode, specialValue, this.betMap());
  }

  /** The number of open odds of these tip types, with all special values. */
  countOdds(tipTypes: Iterable<number>): number {
    return this.liveHelperService.getOddsCountForLiveMatch(new Set(tipTypes), this.betMap());
  }

  toggleFavorite(): void {
    const match = this.match();
    if (!match) return;
    const { id, kickOffTime } = match;
    this.favoriteService.addOrRemoveLiveMatchFavorite(toLocalDay(kickOffTime), String(id));
  }

  /** A tap on a closed odd removes its pick from the slip. */
  tapOdd(tipTypeCode: number, specialValue: string): void {
    const match = this.match();
    if (!match || this.locked() || !this.feedStateService.confirmCurrent()) return;
    if (this.options.vibrates) void this.vibrationService.vibrateCustom(TAP_VIBRATION_MS);
    const { matchCode } = match;
    if (this.openOdd(tipTypeCode, specialValue) !== undefined) {
      this.ticketService.addLiveTipToTicket(tipTypeCode, specialValue, match);
    } else if (
      this.ticketService.hasLiveBetPickCodeForMatch(matchCode, tipTypeCode, specialValue)
    ) {
      this.ticketService.removeTip(matchCode, tipTypeCode);
    }
  }
}
