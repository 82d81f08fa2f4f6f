import { computed, inject, Service, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { filter, map, merge, Observable, take } from 'rxjs';
import { BalanceService } from '../account/balance.service';
import { usableFreeBet } from '../account/free-bet';
import { WebsocketService } from '../base/feed/websocket.service';
import { LiveHelperService } from '../live/live-helper.service';
import { LiveMessageProcessorService } from '../live/live-message-processor.service';
import type { LiveMatchHeader } from '../live/live-records';
import { getMatchName } from '../offer/display-text';
import type { PrematchMatch } from '../offer/offer-records';
import { NO_SPECIAL_VALUE, specialValueKey } from '../offer/special-value';
import type { SpecialValue } from '../offer/special-value';
import type {
  BetSlip,
  BetSlipSystem,
  BetSlipTip,
  OfferedMatch,
  SlipState,
  TicketGift,
} from './bet-slip';
import { toOfferedMatch } from './offered-match';
import { OpenSlip } from './open-slip';
import { PickNamesService } from './pick-names.service';
import { betKey, toOrderedSlip } from './placement';
import type { PlayedTicket } from './played-ticket';
import { completed, couldHaveBonus, countMatchesForBonus } from './slip-figures';
import { isSlip } from './slip-form';
import { acceptOdd, type OddUpdate } from './slip-odds';
import { SlipOddsService } from './slip-odds.service';
import {
  emptySlip,
  hasTip,
  isHitSelected,
  moveMatch,
  removeTip,
  toggleHit,
  toggleSystem,
  toggleTip,
} from './slip-picks';
import type { SystemLogic } from './slip-picks';
import { correctStake, decreaseStake, increaseStake, withPayin } from './stake';
import { SubmissionLinkService } from './submission-link.service';
import { copyTicket, findClosedMatches, hasOpenMatch, hasOtherPicks } from './ticket-copy';
import type { LoadingEvent, MenuEvent, NavigateEvent } from './ticket-events';
import { hitsOf } from './ticket-arithmetic';
import { TicketGiftService } from './ticket-gift.service';
import { TicketMessagesService } from './ticket-messages.service';
import { readSystemLimit } from './ticket-rules';

/**
 * The open slip for screens. Each tap is one call, and screens read the result back from here. All
 * methods that return something read signals, so templates may call them on every redraw.
 */
@Service()
export class TicketService {
  private readonly slip = inject(OpenSlip);
  private readonly slipOddsService = inject(SlipOddsService);
  private readonly pickNamesService = inject(PickNamesService);
  private readonly ticketMessagesService = inject(TicketMessagesService);
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly liveHelperService = inject(LiveHelperService);
  private readonly translateService = inject(TranslateService);
  private readonly submissionLinkService = inject(SubmissionLinkService);
  private readonly ticketGiftService = inject(TicketGiftService);
  private readonly operatorEvents = inject(WebsocketService).messages('ticket-event');

  private logic: SystemLogic = {
    disableMultibetForRegularTicket: false,
    defaultSystemForAddedTip: '1',
    defaultHitForNewSystems: 1,
  };
  /** The bet that was last saved as an express ticket. */
  private expressBet: string | undefined;
  private readonly offeredSystems = signal(1);
  private readonly systemCount = computed(() => {
    const onSlip = this.slip.state.matches.map(({ systemId }) => Number(systemId) || 0);
    return Math.max(this.offeredSystems(), ...onSlip);
  });
  /** Every match shows this list, so it stays the same object while its length does not change. */
  private readonly possibleSystems = computed(() =>
    Array.from({ length: this.systemCount() }, (_, place) => place + 1),
  );

  private readonly balanceService = inject(BalanceService);
  private readonly cash = this.balanceService
    .getInternetBalanceSubject()
    .pipe(map((state) => state && Number(state.balance)));
  private readonly freeBet = this.balanceService
    .getFreebetBalanceSubject()
    .pipe(map((account) => account && usableFreeBet(account)));

  constructor() {
    this.ticketMessagesService.expressTicketClosed.subscribe(() => {
      // Empties the slip only if it is unchanged: another tab may have begun the next
      // ticket in the meantime.
      if (this.getBetKey() === this.expressBet) this.newTicket();
    });
    this.slip.pickedElsewhere.subscribe(() => this.slipOddsService.renewAll());
  }

  /** Always returns the same object. Its properties have the newest state. */
  getTicket(): BetSlip {
    return this.slip;
  }

  newTicket(): void {
    if (this.saveTicketInProgress) return;
    this.offeredSystems.set(1);
    this.slip.edit(() => emptySlip(this.slip.rules.minPayin));
  }

  /** Different after each change of the picks, the systems or the stake. */
  getBetKey(): string {
    return betKey(toOrderedSlip(this.slip.state));
  }

  /**
   * Copies the matches of a ticket that can still be played to the slip, and tells the player of the others.
   * The current odds are loaded afterwards. Returns false and tells the player why, when the slip is locked
   * or cannot hold such a ticket.
   */
  copyTicketFromITicket(ticket: PlayedTicket): boolean {
    if (this.saveTicketInProgress) return this.refuseCopy('ticket.locked');
    const copy = this.copyOf(ticket);
    if (!isSlip(copy, readSystemLimit())) return this.refuseCopy('ticket.not_copied');
    // When the operator has refused a ticket that was paid with a gift or the free bet, the changed ticket is
    // paid with it as well.
    this.slip.edit(({ ownStake, paysWithFreeBet }) =>
      ticket.banAuthId ? { ...copy, ownStake, paysWithFreeBet } : copy,
    );
    this.slipOddsService.renewAll();
    if (!ticket.banAuthId) this.tellLeftOut(ticket);
    return true;
  }

  /** Whether the slip has picks that copying this ticket would remove. */
  wouldLosePicks(ticket: PlayedTicket): boolean {
    return !this.saveTicketInProgress && hasOtherPicks(this.slip.state, this.copyOf(ticket));
  }

  checkTicketForCopy(ticket: PlayedTicket): boolean {
    return hasOpenMatch(ticket);
  }

  /** A second tap removes the pick again. */
  addPrematchTipToTicket(
    tipTypeCode: number,
    odd: number | undefined,
    specValue: SpecialValue,
    match: PrematchMatch,
  ): void {
    const offered = toOfferedMatch(match);
    const fields = this.describe(tipTypeCode, specValue, offered);
    this.toggleTip(offered, { ...fields, isLive: false, code: tipTypeCode, odd: odd ?? 0 });
    this.slipOddsService.follow(match);
  }

  /** The odd is the current one in the live feed. */
  addLiveTipToTicket(tipTypeCode: number, specValue: SpecialValue, header: LiveMatchHeader): void {
    const offered = toOfferedMatch(header);
    const betMap = this.processor.getLiveBetMap(header.matchCode);
    const odd = this.liveHelperService.getTipTypeDataValue(tipTypeCode, specValue, betMap) ?? 0;
    const fields = this.describe(tipTypeCode, specValue, offered);
    this.toggleTip(offered, { ...fields, isLive: true, liveBetPickCode: tipTypeCode, odd });
  }

  removeTip(matchCode: number, pickCode: number): void {
    if (this.saveTicketInProgress) return;
    this.slip.edit((slip) => removeTip(slip, matchCode, pickCode));
  }

  hasTipTypeForMatch(matchCode: number, tipTypeCode: number, specValue: SpecialValue): boolean {
    return hasTip(this.slip.getMatch(matchCode), false, tipTypeCode, specValue);
  }

  hasLiveBetPickCodeForMatch(
    matchCode: number,
    pickCode: number,
    specValue: SpecialValue,
  ): boolean {
    return hasTip(this.slip.getMatch(matchCode), true, pickCode, specValue);
  }

  hasMatchInTicket(matchCode: number): boolean {
    return this.slip.getMatch(matchCode) !== undefined;
  }

  hasLiveTip(): boolean {
    return this.slip.state.matches.some(({ tips }) => tips[0].isLive);
  }

  setSystemLogic(logic: SystemLogic): void {
    this.logic = logic;
  }

  isSystemSelected(): boolean {
    return this.slip.state.systemPlay;
  }

  toggleSystem(on: boolean): void {
    this.slip.edit((slip) => toggleSystem(slip, on, this.logic));
  }

  /** Numbers of the systems to which a match can be moved. */
  getPossibleSystemsNum(): number[] {
    return this.possibleSystems();
  }

  incrementPossibleSystemsNum(): void {
    this.offeredSystems.set(this.possibleSystems().length + 1);
  }

  moveMatch(toSystem: string | number, matchCode: number): void {
    this.slip.edit((slip) => moveMatch(slip, toSystem, matchCode, this.logic));
  }

  isHitSelected(systemId: string, hit: number): boolean {
    return isHitSelected(this.slip.state, systemId, hit);
  }

  /** The chosen hits of a system: "2, 3/4". Empty when there are none. */
  getHits({ id, getMatchesAsArray }: BetSlipSystem): string {
    const hits = this.slip.state.hits[id] ?? [];
    return hits.length > 0 ? hitsOf({ hits, matches: getMatchesAsArray() }) : '';
  }

  toggleHit(systemId: string, hit: number): void {
    this.slip.edit((slip) => toggleHit(slip, systemId, hit));
  }

  /** Accepts the changed odds that the player has seen. */
  acceptNewOdds(seen: OddUpdate[]): void {
    this.slip.edit((slip) => seen.reduce(acceptOdd, slip));
  }

  /** Accepts one changed odd. */
  oddCorrectionOnTicket(matchCode: number, pickCode: number, odd: number): void {
    this.slip.edit((slip) => acceptOdd(slip, { matchCode, pickCode, odd }));
  }

  /**
   * The setting is stored and applies to all picks. So it is also shown when it is on and
   * there is no live pick.
   */
  showAcceptOdds(): boolean {
    return this.hasLiveTip() || this.getAutoAcceptLiveOddChange();
  }

  acceptOddsTranslation(): string {
    return this.translateService.instant('ticket.accept_odds') as string;
  }

  getAutoAcceptLiveOddChange(): boolean {
    return this.slipOddsService.acceptsChanges();
  }

  updateAutoAcceptLiveOddChange(on: boolean): void {
    this.slipOddsService.acceptChanges(on);
  }

  /** Sets the stake from the text that the player has typed so far. No text causes an error. */
  payInChange(value: string | number | null): void {
    this.slip.payin = value;
  }

  decreasePayin(): void {
    this.setPayin(({ payin }) => decreaseStake(payin, this.slip.rules));
  }

  increasePayinWithUserBalance(useFreeBet: boolean): void {
    this.withBalance(useFreeBet, (balance) =>
      this.setPayin(({ payin }) => increaseStake(payin, this.slip.rules, balance)),
    );
  }

  /** The player has changed the account that pays. The stake is lowered to its balance if necessary. */
  correctPayinInput(useFreeBet: boolean): void {
    this.withBalance(useFreeBet, (balance = Infinity) =>
      this.setPayin(({ payin }) => correctStake(payin, balance)),
    );
  }

  /** Number of matches whose odds are all at least `lowestOdd`. A closed odd counts as before. */
  getNumberOfMatchesForBonus(lowestOdd?: number): number {
    return countMatchesForBonus(completed(this.slip.state), lowestOdd);
  }

  couldHaveNextBonus(percent: number): boolean {
    return couldHaveBonus(percent, this.slip.outlook, this.slip.rules);
  }

  getTicketGift(): TicketGift | null {
    return this.ticketGiftService.gift.get();
  }

  /** True while the slip is being submitted. It cannot be changed then. */
  get saveTicketInProgress(): boolean {
    return this.slip.isLocked;
  }

  /**
   * Submits the slip. The result comes as events. `banAuthId` is the id of a refused order whose changed
   * ticket is ordered here.
   */
  saveTicket(
    freeBet: boolean,
    acceptOdds: boolean,
    betBuilder: boolean,
    banAuthId?: string,
    useGift = false,
    errorsInPopup = false,
  ): void {
    if (this.saveTicketInProgress || this.slip.noOfCombinations === 0) return;
    const slip = toOrderedSlip(this.slip.state);
    const order = { slip, freeBet, acceptOdds, betBuilder, banAuthId, useGift };
    this.submissionLinkService.get().place(order, errorsInPopup);
  }

  saveExpressTicket(): void {
    if (this.saveTicketInProgress || this.slip.noOfCombinations === 0) return;
    const slip = toOrderedSlip(this.slip.state);
    this.expressBet = betKey(slip);
    const paidLater = { freeBet: false, useGift: false, betBuilder: false };
    this.submissionLinkService.get().saveExpress({ slip, acceptOdds: true, ...paidLater });
  }

  loadingSubscribe(): Observable<LoadingEvent> {
    return this.submissionLinkService.loading.asObservable();
  }

  navigateSubscribe(): Observable<NavigateEvent> {
    return merge(this.submissionLinkService.navigations, this.events<NavigateEvent>('navigate'));
  }

  backSubscribe(): Observable<'back'> {
    return this.events('back');
  }

  menuSubscribe(): Observable<MenuEvent> {
    return this.events('menu');
  }

  resultNotificationSubscribe(): Observable<{ currentTicketUuid: string }> {
    return this.submissionLinkService.placedTickets.asObservable();
  }

  /** Events that the operator sends to the screens, such as "back". */
  private events<T>(stream: string): Observable<T> {
    return this.operatorEvents.pipe(
      filter((event) => event.stream === stream),
      map(({ payload }) => payload as T),
    );
  }

  private copyOf(ticket: PlayedTicket): SlipState {
    return copyTicket(ticket, (...pick) => this.pickNamesService.describe(...pick));
  }

  private refuseCopy(reason: string): false {
    const message = this.translateService.instant(reason) as string;
    this.ticketMessagesService.ticketAlert(message, 'warning');
    return false;
  }

  /** Without some of its matches it is another bet. Like every new one, it begins with the lowest stake. */
  private tellLeftOut(ticket: PlayedTicket): void {
    const closed = findClosedMatches(ticket);
    if (closed.length === 0) return;
    this.setPayin(() => this.slip.rules.minPayin);
    const matches = [...new Set(closed.map(getMatchName))].join(', ');
    const message = this.translateService.instant('ticket.partly_copied', { matches }) as string;
    this.ticketMessagesService.ticketAlert(message, 'warning');
  }

  private toggleTip(match: OfferedMatch, tip: BetSlipTip): void {
    if (this.saveTicketInProgress) return;
    const { maxMatches } = this.slip.rules;
    const { slip, refusal } = toggleTip(this.slip.state, match, tip, this.logic, maxMatches);
    if (refusal === 'closed') return;
    if (refusal === 'full') {
      const message = this.translateService.instant('ticket.full', { count: maxMatches }) as string;
      this.ticketMessagesService.ticketAlert(message, 'warning');
      return;
    }
    this.slip.pick(slip);
  }

  private describe(pickCode: number, specValue: SpecialValue, match: OfferedMatch) {
    const specialValue = specialValueKey(specValue) === NO_SPECIAL_VALUE ? undefined : specValue!;
    return { specialValue, ...this.pickNamesService.describe(pickCode, specialValue, match) };
  }

  private setPayin(payinOf: (slip: SlipState) => number | null): void {
    this.slip.edit((slip) => withPayin(slip, payinOf(slip)));
  }

  /**
   * Calls `use` with the balance of the paying account. Without a player, or before the balance is known,
   * it is undefined and does not limit the stake.
   */
  private withBalance(useFreeBet: boolean, use: (balance: number | undefined) => void): void {
    (useFreeBet ? this.freeBet : this.cash)
      .pipe(take(1))
      .subscribe((balance) => use(balance ?? undefined));
  }
}
