import { computed, inject, linkedSignal, signal, Signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, filter, map, Observable, switchMap } from 'rxjs';
import { isOn } from '../../platform/base/configuration/settings';
import { FeedStateService } from '../../platform/base/feed/feed-state.service';
import { toLocalDay } from '../../platform/base/figures/local-time';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { retryUntilAnswered } from '../../platform/base/requests/retry-pause';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { OdFeedService } from '../../platform/live/od-feed.service';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { OfferEventsService } from '../../platform/offer/offer-events.service';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { PrematchService } from '../../platform/offer/prematch.service';
import type { SpecialValue } from '../../platform/offer/special-value';
import { TimerService } from '../../platform/offer/timer.service';
import { TicketService } from '../../platform/ticket/ticket.service';
import { logNotLoaded } from '../../shared/load-state';
import { whileShown } from '../../shared/page-base/while-shown';
import { VibrationService } from '../../shared/vibration/vibration.service';

type Match = PrematchMatch | undefined;

/** The version of the match when it left the offer. */
interface Withdrawal {
  withdrawnId: number;
  tmstmp: number;
}

/** Match status: gone live. */
export const BEGUN = 6;
const TAP_VIBRATION_MS = 30;

export interface FollowedMatchOptions {
  /** The phone vibrates when the player taps an odd. */
  vibrates?: boolean;
  /** For services, which belong to no page. New versions are loaded only while the match is shown. */
  isShown?: Signal<boolean>;
  /**
   * Another match that is shown together with this one, such as that of a player. When its odds are
   * locked, these are locked too.
   */
  host?: FollowedMatch;
}

/**
 * A match with its current state, for every component that shows its odds: a row, a card, the match page.
 * Create it in a field of the component. It follows the match until the component is destroyed.
 */
export class FollowedMatch {
  private readonly odFeedService = inject(OdFeedService);
  private readonly feedStateService = inject(FeedStateService);
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly timerService = inject(TimerService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly ticketService = inject(TicketService);
  private readonly vibrationService = inject(VibrationService);

  private readonly withdrawal = signal<Withdrawal | undefined>(undefined);

  /** The newest version of the match, from the component or from the operator. */
  readonly match: Signal<Match>;
  /**
   * True from a minute before the kick-off. It stays true when the kick-off is postponed after that,
   * so the odds stay closed.
   */
  readonly matchStarted: Signal<boolean>;
  /** True when the match is in the live offer, or was there before. */
  readonly showLive: Signal<boolean>;

  /** The match for everything except odds. It stays the same object when only its odds have changed. */
  readonly details = computed(() => this.match(), { equal: haveSameDetails });
  /** The odds are locked, because the match is about to begin or its feed is switched off. */
  readonly locked = computed(() => {
    const feed = this.match()?.feed;
    return this.matchStarted() || (feed !== undefined && this.odFeedService.isFeedDisabled(feed));
  });
  /** The odds show "-" and cannot be tapped. */
  readonly hasClosedOdds = computed(
    (): boolean =>
      this.locked() ||
      this.match()?.status === BEGUN ||
      this.isWithdrawn() ||
      !!this.options.host?.hasClosedOdds(),
  );
  readonly isFavorite = computed(() => {
    const match = this.details();
    return match !== undefined && this.favoriteService.getMatchFavoriteSet().has(String(match.id));
  });
  readonly isOnTicket = computed(() => {
    const match = this.details();
    return match !== undefined && this.ticketService.hasMatchInTicket(match.matchCode);
  });

  constructor(
    given: Signal<Match>,
    private readonly options: FollowedMatchOptions = {},
  ) {
    const match = linkedSignal<Match, Match>({
      source: given,
      computation: (newer, previous) => newest(previous?.value, newer),
    });
    this.match = match.asReadonly();
    this.matchStarted = onceTrue(this.details, ({ kickOffTime }) =>
      this.timerService.hideOddsWithKickOffTime(kickOffTime, this.timerService.getTime()),
    );
    this.showLive = onceTrue(
      this.details,
      ({ matchCode }) => !!this.processor.getLiveHeader(matchCode),
    );
    const { isShown } = options;
    const followed = computed(() => (!isShown || isShown() ? given() : undefined), {
      equal: (one, other) => one?.id === other?.id,
    });
    newVersionsOf(followed, match, !isShown).subscribe((version) => {
      if ('withdrawnId' in version) this.withdrawal.set(version);
      else match.update((held) => newest(held, version));
    });
  }

  toggleFavorite(): void {
    const match = this.match();
    if (!match) return;
    this.favoriteService.addOrRemoveMatchFavorite(toLocalDay(match.kickOffTime), String(match.id));
  }

  /** A tap on an odd. `odd` is the value on the button; undefined when the place is empty. */
  tapOdd(tipTypeCode: number, odd: number | undefined, specValue: SpecialValue): void {
    const match = this.match();
    if (!match || odd === undefined || this.hasClosedOdds()) return;
    if (!this.feedStateService.confirmCurrent()) return;
    if (this.options.vibrates) void this.vibrationService.vibrateCustom(TAP_VIBRATION_MS);
    const host = this.options.host?.match();
    // The page also knows whose match decides these bets when the operator has not named it.
    const mainMatchCode = match.mainMatchCode ?? host?.mainMatchCode ?? host?.matchCode;
    const offered = { ...match, mainMatchCode };
    this.ticketService.addPrematchTipToTicket(tipTypeCode, odd, specValue, offered);
  }

  /** Locked by the kick-off or the operator, and not only because the connection is missing. */
  isLockedByOffer(): boolean {
    // Open matches end here, since a message can change the odds of a hundred rows.
    if (!this.locked()) return false;
    const feed = this.match()?.feed;
    return (
      this.matchStarted() ||
      (feed !== undefined && this.odFeedService.isFeedDisabledByOperator(feed))
    );
  }

  /** Whether the operator has removed the match from the offer while it was on the screen. */
  isWithdrawn(): boolean {
    const withdrawal = this.withdrawal();
    const match = this.match();
    return !!withdrawal && withdrawal.withdrawnId === match?.id && withdrawal.tmstmp > match.tmstmp;
  }
}

const detailFields = [
  'id',
  'sport',
  'home',
  'away',
  'kickOffTime',
  'leagueName',
  'leagueShort',
  'leagueGroupToken',
  'leagueInfo',
  'matchInfo',
  'superMatch',
] as const;

function haveSameDetails(one: Match, other: Match): boolean {
  return one === other || detailFields.every((field) => one?.[field] === other?.[field]);
}

/**
 * Keeps the newer version. Answers can arrive in the wrong order, and the component may
 * pass an old version again.
 */
function newest(held: Match, other: Match): Match {
  const isOlder = held && other && held.id === other.id && held.tmstmp > other.tmstmp;
  return isOlder ? held : other;
}

/** Becomes true when the condition is met, and then stays true for the same match. */
function onceTrue(
  match: Signal<Match>,
  condition: (match: PrematchMatch) => boolean,
): Signal<boolean> {
  const heldFor = linkedSignal<number | undefined, number | undefined>({
    source: () => {
      const current = match();
      return current && condition(current) ? current.id : undefined;
    },
    computation: (id, previous) => id ?? previous?.value,
  });
  return computed(() => heldFor() !== undefined && heldFor() === match()?.id);
}

/** Newer versions of the match, and its removal from the offer, as the operator sends them. */
function newVersionsOf(
  followed: Signal<Match>,
  held: Signal<Match>,
  hasPage: boolean,
): Observable<PrematchMatch | Withdrawal> {
  if (!isOn('usePMOfferEvents')) return EMPTY;
  const offerEventsService = inject(OfferEventsService);
  const prematchService = inject(PrematchService);
  const localeStateService = inject(LocaleStateService);
  const versions = toObservable(followed).pipe(
    switchMap((match) =>
      match ? offerEventsService.getMatchUpdate(match.id, match.tmstmp) : EMPTY,
    ),
    filter(({ tmstmp }) => tmstmp > (held()?.tmstmp ?? 0)),
    switchMap(({ tmstmp }) => {
      const { id, matchCode } = held()!;
      return prematchService
        .getMatchWithBets(localeStateService.getLocale(), matchCode, tmstmp)
        .pipe(
          retryUntilAnswered(),
          map((version) => (version === null ? { withdrawnId: id, tmstmp } : version)),
          catchError((error: unknown) => {
            logNotLoaded(error);
            return EMPTY;
          }),
        );
    }),
    filter((version) => version !== undefined),
  );
  return (hasPage ? whileShown(versions) : versions).pipe(takeUntilDestroyed());
}
