import { computed, inject, Service, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  EMPTY,
  map,
  merge,
  Observable,
  Subject,
  Subscription,
  switchMap,
  takeWhile,
  tap,
} from 'rxjs';
import { LocaleStateService } from '../base/page/locale-state.service';
import { operatorNow } from '../base/requests/operator-time';
import { retryUntilAnswered } from '../base/requests/retry-pause';
import { CurrentPlayerService } from '../base/session/current-player.service';
import { PlatformStorage } from '../base/storage/platform-storage';
import { LiveEventsService } from '../live/live-events.service';
import { LiveHelperService } from '../live/live-helper.service';
import { LiveMessageProcessorService } from '../live/live-message-processor.service';
import { takesBets } from '../live/live-records';
import { BetPickService } from '../offer/bet-pick.service';
import { OfferEventsService } from '../offer/offer-events.service';
import type { PrematchMatch } from '../offer/offer-records';
import { PrematchBetService } from '../offer/prematch-bet.service';
import { PrematchService } from '../offer/prematch.service';
import { TimerService } from '../offer/timer.service';
import { pickCodeOf } from './bet-slip';
import type { BetSlipTip, OfferedMatch, SlipState } from './bet-slip';
import { toOfferedMatch } from './offered-match';
import { OpenSlip } from './open-slip';
import { PickNamesService } from './pick-names.service';
import { withMessages } from './slip-messages';
import { acceptAllOdds, correctOdd, updateOdd } from './slip-odds';
import type { OddUpdate } from './slip-odds';
import { changeMatch } from './slip-picks';

/** Match status: gone live. */
const begun = 6;

/** Keeps odds and names on the slip up to date. */
@Service()
export class SlipOddsService {
  private readonly slip = inject(OpenSlip);
  private readonly storage = inject(PlatformStorage);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly pickNamesService = inject(PickNamesService);
  private readonly prematchService = inject(PrematchService);
  private readonly prematchBetService = inject(PrematchBetService);
  private readonly offerEventsService = inject(OfferEventsService);
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly liveHelperService = inject(LiveHelperService);
  private readonly timerService = inject(TimerService);
  private readonly player = inject(CurrentPlayerService).uuid;

  private readonly accepting = signal(false);
  private readonly hasRunningMatch = computed(() =>
    this.matchCodes(true).some((code) => this.processor.getLiveHeader(code)),
  );
  private readonly renewals = new Subject<void>();
  private readonly followed = new Map<number, Subscription>();

  constructor() {
    // Loads the matches of a slip from an earlier visit, whose odds are old. After a change of language
    // the names are old, too.
    const { isBetPickDataReady } = inject(BetPickService);
    merge(isBetPickDataReady, this.renewals)
      .pipe(switchMap(() => merge(...this.matchCodes(false).map((code) => this.load(code)))))
      .subscribe((match) => match && this.follow(match));
    // The operator's messages would stay in the old language.
    inject(TranslateService).onLangChange.subscribe(() =>
      this.slip.change((slip) => withMessages(slip, [])),
    );
    merge(
      this.processor.getBetChangedObservable().pipe(map(({ matchCode }) => [matchCode])),
      this.processor
        .getLiveHeadersMessageProcessedObservable()
        .pipe(map(() => this.matchCodes(true))),
    ).subscribe((codes) => codes.forEach((code) => this.takeLive(code)));
    // Most pages show no odds of running matches, but the slip goes with the player.
    const liveEventsService = inject(LiveEventsService);
    toObservable(this.hasRunningMatch)
      .pipe(switchMap((hasOne) => (hasOne ? liveEventsService.followOdds() : EMPTY)))
      .subscribe();
    this.timerService.getCheckKickOffTimeObservable().subscribe((now) => this.closeBeginning(now));
    // What a visitor has chosen stays when he logs in, as his picks do. It ends with the session.
    this.player.changes.subscribe((player) =>
      this.acceptChanges(!!player && (this.accepting() || this.isChoiceStored(player))),
    );
    // All tabs show the same slip, so they also have the same consent. A player who logs in elsewhere has
    // seen only the switch of that tab.
    merge(
      this.storage.anyChangedElsewhere('accept-odds-'),
      this.storage.changedElsewhere('session'),
    ).subscribe(() => this.applyChoice(this.isChoiceStored(this.player.get())));
  }

  /** Loads the current odds of a slip that was filled from a saved or played ticket. */
  renewAll(): void {
    this.renewals.next();
    for (const code of this.matchCodes(true)) this.takeLive(code);
  }

  /**
   * Takes over the odds that came with a refusal. They may be older than the last message about these
   * odds. That message is not repeated, so the current odds are loaded too.
   */
  take(updates: OddUpdate[]): void {
    this.slip.change((slip) =>
      updates.reduce((before, update) => correctOdd(before, update, this.accepting()), slip),
    );
    this.renewals.next();
  }

  /** Whether changed odds are accepted without asking the player. */
  acceptsChanges(): boolean {
    return this.accepting();
  }

  acceptChanges(automatically: boolean): void {
    const player = this.player.get();
    if (player) this.storage.write(`accept-odds-${player}`, automatically || null);
    this.applyChoice(automatically);
  }

  /** Follows the newer versions of the match while it is on the slip. */
  follow({ id, matchCode, tmstmp }: PrematchMatch): void {
    this.followed.get(matchCode)?.unsubscribe();
    const updates = this.offerEventsService.getMatchUpdate(id, tmstmp).pipe(
      takeWhile(() => this.matchCodes(false).includes(matchCode)),
      switchMap(() => this.load(matchCode)),
    );
    this.followed.set(matchCode, updates.subscribe());
  }

  private isChoiceStored(player = ''): boolean {
    return this.storage.read(`accept-odds-${player}`) === true;
  }

  private applyChoice(automatically: boolean): void {
    this.accepting.set(automatically);
    if (automatically) this.slip.change(acceptAllOdds);
  }

  /** Codes of the matches with live picks, or of all others. A match never has both kinds. */
  private matchCodes(live: boolean): number[] {
    return this.slip.state.matches
      .filter(({ tips }) => tips[0].isLive === live)
      .map(({ code }) => code);
  }

  private load(matchCode: number): Observable<PrematchMatch | undefined> {
    return this.prematchService
      .getMatchSpecialByCode(this.localeStateService.getLocale(), matchCode)
      .pipe(
        retryUntilAnswered(),
        catchError((error: unknown) => {
          console.error('No current odds for the slip', error);
          return EMPTY;
        }),
        tap((match) => this.takePrematch(matchCode, match)),
      );
  }

  /** Closes the odds of matches that are about to begin, as the offer does. */
  private closeBeginning(now: number): void {
    for (const { code, kickOffTime, tips } of this.slip.state.matches) {
      if (tips[0].isLive || !this.timerService.hideOddsWithKickOffTime(kickOffTime, now)) continue;
      this.renew(code, undefined, () => undefined);
    }
  }

  /** A match that is no longer offered, or is about to begin, has only closed odds. */
  private takePrematch(matchCode: number, match: PrematchMatch | undefined): void {
    if (!this.matchCodes(false).includes(matchCode)) return;
    const offered = match && toOfferedMatch(match);
    const isOpen =
      match?.status !== begun &&
      !this.timerService.hideOddsWithKickOffTime(offered?.kickOffTime ?? 0, operatorNow());
    this.renew(matchCode, offered, (tip) =>
      match && isOpen
        ? this.prematchBetService.getOddValueForSpecVal(match, pickCodeOf(tip), tip.specialValue)
        : undefined,
    );
  }

  private takeLive(matchCode: number): void {
    if (!this.processor.isLiveOfferReady() || !this.matchCodes(true).includes(matchCode)) return;
    const header = this.processor.getLiveHeader(matchCode);
    const isOpen = header && takesBets(header) && !this.processor.hasOldOdds();
    const betMap = isOpen ? this.processor.getLiveBetMap(matchCode) : undefined;
    this.renew(matchCode, header && toOfferedMatch(header), (tip) =>
      this.liveHelperService.getTipTypeDataValue(pickCodeOf(tip), tip.specialValue, betMap),
    );
  }

  private renew(
    matchCode: number,
    offered: OfferedMatch | undefined,
    openOdd: (tip: BetSlipTip) => number | undefined,
  ): void {
    this.slip.change((slip) => {
      const { tips } = slip.matches.find(({ code }) => code === matchCode)!;
      return tips.reduce(
        (before, tip) =>
          updateOdd(
            before,
            { matchCode, pickCode: pickCodeOf(tip), odd: openOdd(tip) ?? 0 },
            this.accepting(),
          ),
        offered ? this.rename(slip, offered) : slip,
      );
    });
  }

  private rename(slip: SlipState, offered: OfferedMatch): SlipState {
    const renamed = changeMatch(slip, offered.code, (match) => ({
      ...match,
      ...offered,
      // The page of a match knows it for the bets of its players, even when the operator does not name it.
      mainMatchCode: offered.mainMatchCode ?? match.mainMatchCode,
      tips: match.tips.map((tip) => ({
        ...tip,
        ...this.pickNamesService.describe(pickCodeOf(tip), tip.specialValue, offered),
      })),
    }));
    // Mostly only odds have changed. Then the same object is returned, and nothing is redrawn.
    return JSON.stringify(renamed) === JSON.stringify(slip) ? slip : renamed;
  }
}
