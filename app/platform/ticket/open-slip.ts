import {
  computed,
  DestroyRef,
  inject,
  Service,
  signal,
  untracked,
  WritableSignal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { delay, fromEvent, merge, Observable, Subject } from 'rxjs';
import { ParametersService } from '../base/configuration/parameters.service';
import { UnfinishedWorkService } from '../base/session/unfinished-work.service';
import { OdFeedService } from '../live/od-feed.service';
import { pickCodeOf, readSystems } from './bet-slip';
import type { BetSlip, BetSlipMatch, BetSlipSystem, SlipMatch, SlipState } from './bet-slip';
import { calculateSlip, completed } from './slip-figures';
import { withoutFeeds } from './slip-odds';
import { emptySlip } from './slip-picks';
import { readStake, withOwnStake, withPayin } from './stake';
import { StoredSlipsService } from './stored-slips.service';
import { readTicketRules } from './ticket-rules';
import type { TicketFigures } from './ticket-arithmetic';
import type { TicketRules } from './ticket-rules';

const currentRules = (): TicketRules => readTicketRules();

/**
 * The open slip. Its properties read signals, so templates that use them are redrawn
 * when the slip changes.
 */
@Service()
export class OpenSlip implements BetSlip {
  private readonly storedSlips = inject(StoredSlipsService);
  private readonly odFeedService = inject(OdFeedService);

  private readonly currentRules = signal(currentRules());
  private readonly current = signal(this.storedSlips.read() ?? emptySlip(this.rules.minPayin));
  private readonly shown = computed(() =>
    withoutFeeds(this.state, (feed) => this.odFeedService.isFeedDisabled(feed)),
  );
  readonly figures = computed(() => calculateSlip(this.shown(), this.rules));
  private readonly completeFigures = computed(() =>
    this.noOfCombinations > 0 ? this.figures() : calculateSlip(completed(this.shown()), this.rules),
  );
  private readonly groups = computed(() => readSystems(this.shown()));
  /**
   * One signal for each match that was ever asked for. Thousands of odd buttons each
   * follow only their own match.
   */
  private readonly matches = new Map<number, WritableSignal<SlipMatch | undefined>>();
  private readonly otherPicks = new Subject<void>();
  private readonly unlockings = new Subject<void>();
  private readonly submitted = signal(false);
  private readonly lockings = signal(0);
  /** Set while picks are shown but not stored yet. `before` is the slip before these picks. */
  private unstored?: { before: SlipState; timer: ReturnType<typeof setTimeout> };

  /** Emits when the picks are others without a tap in this tab: another tab or another player has picked them. */
  readonly pickedElsewhere: Observable<void> = this.otherPicks.asObservable();

  constructor() {
    inject(UnfinishedWorkService).register(() => this.isLocked || this.state.matches.length > 0);
    inject(ParametersService).coParametersUpdated.subscribe(() =>
      this.currentRules.set(currentRules()),
    );
    this.storedSlips.changedElsewhere.pipe(takeUntilDestroyed()).subscribe(() => this.takeOver());
    // A placed ticket empties the slip right after it was unlocked, before the next player gets his own.
    merge(this.storedSlips.sessionChanges, this.unlockings.pipe(delay(0)))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.changeHands());
    // The timer does not run any more when the page is left, so the picks are stored now.
    fromEvent(window, 'pagehide')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.unstored && this.store());
    inject(DestroyRef).onDestroy(() => this.cancelStoring());
  }

  get state(): SlipState {
    return this.current();
  }
  get rules(): TicketRules {
    return this.currentRules();
  }

  get systems(): ReadonlyMap<string, BetSlipSystem> {
    return this.groups();
  }
  get noOfCombinations(): number {
    return this.figures().noOfCombinations;
  }
  get minOdd(): number {
    return this.figures().minOdd;
  }
  get maxOdd(): number {
    return this.figures().maxOdd;
  }
  get bonusPercent(): number {
    return this.figures().bonusPercent;
  }
  get bonusValue(): number {
    return this.figures().bonusValue;
  }
  get tax(): number {
    return this.figures().tax;
  }
  get minWin(): number {
    return this.figures().minWin;
  }
  get maxWin(): number {
    return this.figures().maxWin;
  }
  get mayPayLess(): boolean {
    return this.figures().mayPayLess;
  }
  get outlook(): TicketFigures {
    return this.completeFigures();
  }
  get payin(): number | null {
    return this.state.payin;
  }
  /** Sets the stake from the text in the stake field. */
  set payin(entered: string | number | null) {
    this.edit((slip) => withPayin(slip, readStake(entered, slip.payin, this.rules)));
  }

  getSystemsAsArray(): readonly BetSlipSystem[] {
    return [...this.systems.values()];
  }

  getMatchesAsArray(): readonly BetSlipMatch[] {
    return this.getSystemsAsArray().flatMap((system) => system.getMatchesAsArray());
  }

  /** The match on the slip. Readers are redrawn only when this match changes. */
  getMatch(matchCode: number): SlipMatch | undefined {
    let match = this.matches.get(matchCode);
    if (!match) {
      match = signal(untracked(() => find(this.state, matchCode)));
      this.matches.set(matchCode, match);
    }
    return match();
  }

  /**
   * Locks the slip while it is being submitted. A placed ticket empties the slip, so changes made in the
   * meantime would be lost.
   */
  lock(isLocked: boolean): void {
    this.submitted.set(isLocked);
    if (isLocked) this.lockings.update((count) => count + 1);
    else this.unlockings.next();
  }

  /**
   * Grows each time the slip is locked to wait for a result, whether the order came from this tab,
   * another tab or an earlier visit.
   */
  get timesLocked(): number {
    return this.lockings();
  }

  get isLocked(): boolean {
    return this.submitted();
  }

  /** A change by the player. It is ignored while the slip is locked. */
  edit(change: (slip: SlipState) => SlipState): void {
    if (untracked(this.submitted)) return;
    this.change(change);
    this.store();
  }

  /** A tap on an odd. Storing takes longer than showing, so it is done separately, right afterwards. */
  pick(picked: SlipState): void {
    if (untracked(this.submitted)) return;
    this.unstored ??= { before: this.state, timer: setTimeout(() => this.store()) };
    this.change(() => picked);
  }

  /**
   * A change that need not come from the player, such as a new odd. It is not stored. Every
   * tab receives it by itself, and a tab that is not up to date would bring back picks that
   * another tab has just placed.
   */
  change(change: (slip: SlipState) => SlipState): void {
    const before = this.state;
    const after = change(before);
    if (after === before) return;
    this.current.set(after);
    for (const { code } of [...before.matches, ...after.matches]) {
      this.matches.get(code)?.set(find(after, code));
    }
  }

  /** While the slip is locked it still belongs to the player who has placed it. */
  private changeHands(): void {
    if (untracked(this.submitted)) return;
    if (this.unstored) this.store();
    if (this.storedSlips.changeHands(this.state)) this.takeOver();
  }

  /**
   * Takes over the slip that another tab has stored. All tabs show the same slip, so that no tab offers a
   * ticket that another one has already placed.
   */
  private takeOver(): void {
    const stored = this.storedSlips.read();
    if (!stored) return;
    if (this.unstored && picksOf(stored) === picksOf(this.unstored.before)) {
      const { payin, lastPayin } = stored;
      return this.change((slip) => ({ ...withOwnStake(slip), payin, lastPayin }));
    }
    // Both tabs have changed the picks. The tap in this tab is dropped, because keeping it could bring
    // back a pick that was already placed.
    this.cancelStoring();
    const hasOtherPicks = picksOf(stored) !== picksOf(this.state);
    this.change(() => stored);
    if (hasOtherPicks) this.otherPicks.next();
  }

  private store(): void {
    this.cancelStoring();
    this.storedSlips.write(this.state);
  }

  private cancelStoring(): void {
    clearTimeout(this.unstored?.timer);
    this.unstored = undefined;
  }
}

function picksOf({ matches }: SlipState): string {
  return matches.map(({ code, tips }) => [code, tips.map(pickCodeOf)]).join();
}

function find({ matches }: SlipState, matchCode: number): SlipMatch | undefined {
  return matches.find(({ code }) => code === matchCode);
}
