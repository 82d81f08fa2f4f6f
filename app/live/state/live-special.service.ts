import { inject, Service, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Observable, of, Subscription, switchMap } from 'rxjs';
import { BalanceService } from '../../platform/account/balance.service';
import { hasAnyText, isOn, textOf } from '../../platform/base/configuration/settings';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { StateValue } from '../../platform/base/state/state-value';
import { BetGeniusLmtService } from '../../platform/live/bet-genius-lmt.service';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import type { LiveMatchHeader, LiveResults } from '../../platform/live/live-records';
import { LiveStreamService } from '../../platform/live/live-stream.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { playerText } from '../../shared/player-text';

/** A match that stays readable after its end, because its records keep their last values. */
export interface HeldMatch {
  header: LiveMatchHeader;
  results?: LiveResults;
}

/** What the player watches beside the odds of a match: its video, a match tracker (LMT) or nothing. */
export const LiveViewType = { STREAM: 0, LMT: 1, EMPTY: 2 } as const;
export type LiveViewType = (typeof LiveViewType)[keyof typeof LiveViewType];

/** Players with less money cannot watch, so the address of a video is not requested ahead for them. */
const leastBalance = 20;

/**
 * The last match that the player has opened, and whether he watches its video or its tracker. The match
 * can be opened again, and stays readable after its end.
 */
@Service()
export class LiveSpecialService {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly liveStreamService = inject(LiveStreamService);
  private readonly betGeniusLmtService = inject(BetGeniusLmtService);
  private readonly authStateService = inject(AuthStateService);
  private readonly dialogService = inject(DialogService);
  private readonly text = playerText();
  private readonly balance = toSignal(inject(BalanceService).getInternetBalanceSubject());

  private readonly held = signal<HeldMatch | undefined>(undefined);
  private readonly activeView = new StateValue<LiveViewType>(LiveViewType.EMPTY);
  private readonly streamUrl = new StateValue('');
  private readonly streamMatchCode = signal(0);
  private readonly matchForLayout = new StateValue<LiveMatchHeader | undefined>(undefined);
  private streamRequest = Subscription.EMPTY;

  constructor() {
    // The address belongs to the player who has requested it.
    this.authStateService.changes.subscribe(() => {
      this.closeStream();
      this.leaveStreamView();
    });
  }

  getLastMatch(): HeldMatch | undefined {
    return this.held();
  }

  /**
   * Remembers a running match. Another match than before also takes over the tracker or
   * the video that the player watches.
   */
  updateMatch(matchCode: number): void {
    const header = this.processor.getLiveHeader(matchCode);
    const results = this.processor.getLiveResults(matchCode);
    const held = this.held();
    // The results of a match may arrive after its header.
    if (!header || (held?.header === header && held.results === results)) return;
    this.held.set({ header, results });
    if (held?.header.matchCode !== matchCode) untracked(() => this.followMatch(header));
  }

  deleteLiveMatch(): void {
    this.held.set(undefined);
    this.updateLiveMatchForLayout(undefined);
    this.closeStream();
  }

  getLiveActiveViewAsObs(): Observable<LiveViewType> {
    return this.activeView.changes;
  }

  updateLiveActiveView(view: LiveViewType): void {
    this.activeView.publish(view);
  }

  /** The match whose tracker and video stand in the side column of the desktop. */
  getLiveMatchForLayoutAsObs(): Observable<LiveMatchHeader | undefined> {
    return this.matchForLayout.changes;
  }

  updateLiveMatchForLayout(match: LiveMatchHeader | undefined): void {
    this.matchForLayout.publish(match);
  }

  /** The player has closed the match: neither its tracker nor its video comes back with the next page. */
  closeMatch(matchCode: number): void {
    if (this.held()?.header.matchCode === matchCode) this.held.set(undefined);
    if (this.matchForLayout.get()?.matchCode !== matchCode) return;
    this.updateLiveMatchForLayout(undefined);
    this.closeStream();
  }

  /** Whether the side column shows this view of the match. */
  isShownInLayout(match: LiveMatchHeader, view: LiveViewType): boolean {
    return this.activeView.get() === view && this.matchForLayout.get() === match;
  }

  /** Shows the tracker or the video of a match in the side column. */
  showInLayout(match: LiveMatchHeader, view: LiveViewType): void {
    this.updateLiveMatchForLayout(match);
    this.updateLiveActiveView(view);
    if (view === LiveViewType.STREAM) this.openStream(match);
  }

  /** The address of the open video, "" until it is known. */
  getLiveStreamUrlAsObs(): Observable<string> {
    return this.streamUrl.changes;
  }

  /** The match of the open video. */
  getMatchCodeForStreamMultiviewAsValue(): number {
    return this.streamMatchCode();
  }

  isStreamEnabled(match: LiveMatchHeader): boolean {
    return hasAnyText('enableMatchStream') && this.liveStreamService.isStreamEnabled(match);
  }

  /** Whether the first provider of trackers covers the match. */
  hasBetRadarLmt({ hasLmt, brMatchId }: LiveMatchHeader): boolean {
    return (
      hasLmt &&
      brMatchId !== undefined &&
      ((isOn('enable_lmt') && !!textOf('lmtUrl')) || (isOn('enable_lmt3') && !!textOf('lmt_url3')))
    );
  }

  /** Whether the second provider of trackers covers the match. */
  hasBetGeniusLmt({ externalId, sport }: LiveMatchHeader): boolean {
    return this.betGeniusLmtService.hasBetGeniusLmt(externalId, sport);
  }

  hasLmt(match: LiveMatchHeader): boolean {
    return this.hasBetRadarLmt(match) || this.hasBetGeniusLmt(match);
  }

  /** Requests the address of a match's video. Only the answer to the newest request counts. */
  openStream(match: LiveMatchHeader): void {
    if (match.matchCode !== this.streamMatchCode()) this.closeStream();
    this.streamMatchCode.set(match.matchCode);
    this.streamRequest.unsubscribe();
    this.streamRequest = this.liveStreamService
      .whenPermissionKnown()
      .pipe(
        switchMap(() =>
          this.liveStreamService.isUserAllowedSnapshot()
            ? this.liveStreamService.openMatchStream(match)
            : of(null),
        ),
      )
      .subscribe((address) => {
        this.streamUrl.publish(address ?? '');
        if (!address) this.refuseStream(this.describeRefusal(address));
      });
  }

  /** Null stands for a player who may not watch, "" for a match without a video. */
  private describeRefusal(address: string | null): string {
    return address === null
      ? this.liveStreamService.replaceStreamNotAllowedMessage(this.text('live.match.stream'))
      : this.text('live.match.stream.unavailable');
  }

  /** Says nothing about a video that was only requested ahead. */
  private refuseStream(subHeader: string): void {
    if (this.activeView.get() !== LiveViewType.STREAM) return;
    this.updateLiveActiveView(LiveViewType.EMPTY);
    void this.dialogService.openAlert({ header: 'Live stream', subHeader, buttons: ['OK'] });
  }

  private followMatch(match: LiveMatchHeader): void {
    this.updateLiveMatchForLayout(match);
    this.closeStream();
    if (this.canProbablyWatch(match)) this.openStream(match);
    else this.leaveStreamView();
  }

  private closeStream(): void {
    this.streamRequest.unsubscribe();
    this.streamUrl.publish('');
  }

  private leaveStreamView(): void {
    if (this.activeView.get() === LiveViewType.STREAM) this.updateLiveActiveView(LiveViewType.LMT);
  }

  private canProbablyWatch(match: LiveMatchHeader): boolean {
    return (
      this.authStateService.isAuthenticated() &&
      Number(this.balance()?.balance) >= leastBalance &&
      this.isStreamEnabled(match)
    );
  }
}
