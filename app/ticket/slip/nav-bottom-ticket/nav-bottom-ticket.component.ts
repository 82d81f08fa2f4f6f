import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { UserInfo, waitsForApproval } from '../../../platform/account/player-records';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { isOn, numberOf } from '../../../platform/base/configuration/settings';
import { formatOdd } from '../../../platform/base/figures/number-format';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { LiveHelperService } from '../../../platform/live/live-helper.service';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import { isStopped } from '../../../platform/live/live-records';
import { OdFeedService } from '../../../platform/live/od-feed.service';
import { getMatchName } from '../../../platform/offer/display-text';
import { IntegrationFacade } from '../../../platform/start-up/integration-facade';
import { pickCodeOf, type BetSlipMatch } from '../../../platform/ticket/bet-slip';
import { findRepeated, needsMoreMatches } from '../../../platform/ticket/slip-checks';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { playerText } from '../../../shared/player-text';
import { FinishRegistrationService } from '../../../shared/player/finish-registration.service';
import { LoginHandlerService } from '../../../shared/player/login-handler.service';
import { UserProfileService } from '../../../shared/player/user-profile.service';
import { READING_MS } from '../../../shared/taps/meant-presses';
import { hasJustPressed } from '../../../shared/taps/press-answers';
import { ReadFirstDirective } from '../../../shared/taps/read-first.directive';
import { BetPlacingService } from '../bet-placing.service';
import { FreeBetStakeService } from '../free-bet-stake.service';
import { GiftStakeService } from '../gift-stake.service';
import { findNextBonus } from '../next-bonus';
import { oddReadingMs } from '../odd-reading';
import { TicketStakeComponent } from '../ticket-stake/ticket-stake.component';
import { TicketSumComponent } from '../ticket-sum/ticket-sum.component';

const acceptChange = 'nx_ticket.accept.change';
/** For this long after "Accept changes", the player follows an odd that changes every second. */
const chaseMs = 2000;

interface Switch {
  name: 'odds' | 'freebet' | 'gift';
  /** Already translated. */
  label: string;
  isOn: boolean;
  isLocked?: boolean;
  toggle: () => void;
}

interface ChangedOdds {
  /** Key of the text. */
  text: string;
  match: string;
  odd: string;
  newOdd: string;
  /** How many other odds have changed. */
  others: number;
}

interface MainAction {
  /** Key of the text. */
  label: string;
  /** What exactly it accepts. */
  change?: ChangedOdds;
  isLocked?: boolean;
  /** Undefined while the bet is on its way. */
  run?: () => unknown;
}

/** The lower part of the open ticket: its amounts, the stake and the main button. */
@Component({
  selector: 'tq-nav-bottom-ticket',
  templateUrl: './nav-bottom-ticket.component.html',
  styleUrl: './nav-bottom-ticket.component.css',
  imports: [ReadFirstDirective, TicketStakeComponent, TicketSumComponent, TranslatePipe],
})
export class NavBottomTicketComponent {
  private readonly userInfoService = inject(UserInfoService);
  private readonly userProfileService = inject(UserProfileService);
  private readonly finishRegistrationService = inject(FinishRegistrationService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly text = playerText();
  private readonly authStateService = inject(AuthStateService);
  private readonly freeBetStakeService = inject(FreeBetStakeService);
  private readonly giftStakeService = inject(GiftStakeService);
  private readonly odFeedService = inject(OdFeedService);
  private readonly liveHelperService = inject(LiveHelperService);
  private readonly liveMessageProcessorService = inject(LiveMessageProcessorService);
  protected readonly betPlacingService = inject(BetPlacingService);
  protected readonly ticketService = inject(TicketService);

  protected readonly slip = this.ticketService.getTicket();
  protected readonly hasBettingShops = isOn('showBettingShops');
  protected readonly isKioskMode = inject(KioskHandlerService).isKioskMode();
  protected readonly integration = toSignal(inject(IntegrationFacade).integration);
  private readonly userInfo = toSignal(this.userInfoService.getUserInfoSubs());

  protected readonly minOddForBonus = numberOf('BET_MINIMALNA_KVOTA_ZA_BONUS');
  protected readonly nextBonus = computed(() =>
    findNextBonus(this.ticketService, this.minOddForBonus),
  );

  protected readonly hasUsableGift = this.giftStakeService.isUsable;
  protected readonly useGift = this.giftStakeService.isOn;
  protected readonly paysWithFreebet = this.freeBetStakeService.isOn;

  protected readonly isInvalid = computed(() => this.slip.noOfCombinations === 0);
  /**
   * Why the bet cannot be placed as it is. On a long slip the match with the problem may be out of sight.
   */
  protected readonly obstacle = computed(() => {
    if (this.slip.noOfCombinations > 0) return this.repeatedMatch() ?? this.missingMatches();
    return this.closedOdds() ?? { text: 'ticket.choose_hits' };
  });
  /**
   * The worst change and how many others there are. It stands on the button that accepts them, because a note of its own
   * would move the picks with every new odd.
   */
  protected readonly changedOdds = computed((): ChangedOdds | undefined => {
    const changes = this.slip
      .getMatchesAsArray()
      .flatMap((match) =>
        match.tips.flatMap(({ odd, newOdd }) =>
          newOdd === undefined ? [] : [{ match: getMatchName(match), odd, newOdd }],
        ),
      );
    if (changes.length === 0) return undefined;
    const [worst, ...others] = changes.sort((a, b) => a.newOdd / a.odd - b.newOdd / b.odd);
    return {
      text: others.length > 0 ? 'ticket.changed_picks' : 'ticket.changed_pick',
      match: worst.match,
      odd: formatOdd(worst.odd),
      newOdd: formatOdd(worst.newOdd),
      others: others.length,
    };
  });

  /** True from the tap on the button until the answer, also to a bet from another tab. */
  private readonly isWaiting = computed(
    () => this.betPlacingService.isBusy() || this.ticketService.saveTicketInProgress,
  );

  /** Changes when a free bet or a gift comes or goes: the bet may be paid otherwise then. */
  private readonly payers = computed(
    () => `${this.freeBetStakeService.isUsable()} ${this.hasUsableGift()}`,
  );

  /** One button with changing labels, so that it keeps its place and the keyboard's focus. */
  protected readonly mainAction = computed((): MainAction | undefined => {
    if (this.isWaiting()) return { label: 'global.please_wait' };
    const standsAlone = this.integration() === false;
    if (!this.authStateService.isAuthenticated()) {
      const run = () => this.loginHandlerService.logInToGoOn();
      return standsAlone ? { label: 'global.sign_in', run } : undefined;
    }
    const player = this.userInfo();
    if (!player) return undefined;
    if (player.registrationStatus !== null) {
      const run = () => this.finishRegistration(player);
      return standsAlone ? { label: 'title.finish_registration', run } : undefined;
    }
    const change = this.changedOdds();
    if (change) {
      const run = () => {
        // An odd may have changed again since the button was drawn.
        if (this.changedOdds() !== change) return;
        this.agreedAt = performance.now();
        this.ticketService.acceptNewOdds();
      };
      return { label: acceptChange, change, isLocked: this.isInvalid(), run };
    }
    // Without a stake the button is not locked: a tap then asks for the stake.
    return { label: 'ticket.place_bet', isLocked: this.isInvalid(), run: () => this.placeBet() };
  });

  /**
   * What the main button does, and how the bet is paid. Of several new odds, only the worst one and their number count:
   * otherwise, the button could hardly be pressed while many matches run.
   */
  protected readonly meaning = computed(() => {
    const { label, change } = this.mainAction() ?? {};
    return `${label} ${change?.odd} ${change?.newOdd} ${change?.others} ${this.payers()}`;
  });
  /** When the player has last agreed to changed odds with the main button. */
  private agreedAt = -Infinity;
  protected readonly readingMs = (): number => {
    // He has changed it himself, as "Accept" does.
    if (this.mainAction()?.label !== acceptChange)
      return hasJustPressed() ? oddReadingMs() : READING_MS;
    // He still sees the odd before he can place the bet.
    return performance.now() - this.agreedAt < chaseMs ? 0 : oddReadingMs();
  };

  /**
   * Stands in the place of the main button while the customer of a betting-shop terminal cannot bet. He has
   * no keyboard there for a login or a registration.
   */
  protected readonly missingForBet = computed(() => {
    if (!this.isKioskMode || this.isWaiting()) return undefined;
    if (!this.authStateService.isAuthenticated()) return 'ticket.insert_card';
    const status = this.userInfo()?.registrationStatus ?? null;
    if (status === waitsForApproval) return 'pending_regulatory_body_check';
    return status === null ? undefined : 'ticket.register_elsewhere';
  });

  constructor() {
    void this.userInfoService.getIUserInfo();
  }

  protected switches(): Switch[] {
    const { ticketService, text } = this;
    const [useGift, isInvalid] = [this.useGift(), this.isInvalid()];
    const offered: (Switch | false)[] = [
      ticketService.showAcceptOdds() && {
        name: 'odds',
        label: ticketService.acceptOddsTranslation(),
        isOn: ticketService.getAutoAcceptLiveOddChange(),
        isLocked: isInvalid,
        toggle: () => this.switchAcceptOdds(),
      },
      this.freeBetStakeService.isUsable() && {
        name: 'freebet',
        label: text('sorvan.bonus'),
        isOn: this.paysWithFreebet(),
        isLocked: useGift || isInvalid,
        toggle: () => this.freeBetStakeService.toggle(),
      },
      this.hasUsableGift() && {
        name: 'gift',
        label: text(useGift ? 'gift_ticket_turn_off' : 'gift_ticket'),
        isOn: useGift,
        toggle: () => this.giftStakeService.toggle(),
      },
    ];
    return offered.filter((option) => option !== false);
  }

  /** Only odds that do not come back by themselves ask the player to do something, so they are told first. */
  private closedOdds() {
    const reasons = this.slip
      .getMatchesAsArray()
      .filter(({ tips }) => tips.some(({ odd }) => odd === 0))
      .map((match) => ({ text: this.whyClosed(match), match: getMatchName(match) }));
    return reasons.find(({ text }) => text === 'ticket.closed_pick') ?? reasons.at(0);
  }

  private whyClosed({ code, feed, tips }: BetSlipMatch): string {
    if (this.odFeedService.isFeedDisabled(feed)) return 'ticket.odds_away';
    // Picks from before the match are closed for good once it runs.
    const running = tips[0].isLive && this.liveMessageProcessorService.getLiveHeader(code);
    if (!running || !isStopped(running)) return 'ticket.closed_pick';
    const betMap = this.liveMessageProcessorService.getLiveBetMap(code);
    const allReturn = tips.every((tip) =>
      this.liveHelperService.returnsAfterStop(pickCodeOf(tip), tip.specialValue, betMap),
    );
    return allReturn ? 'ticket.match_stopped' : 'ticket.closed_pick';
  }

  private repeatedMatch() {
    const match = findRepeated(this.slip.getMatchesAsArray());
    return match && { text: 'ticket.match_twice', match: getMatchName(match) };
  }

  /** Some matches can be played only together with others. */
  private missingMatches() {
    const matches = this.slip.getMatchesAsArray();
    const lonely = matches.find((match) => needsMoreMatches(match, matches.length));
    return (
      lonely && {
        text: 'ticket.too_few_matches',
        match: getMatchName(lonely),
        least: lonely.conditions,
      }
    );
  }

  private switchAcceptOdds(): void {
    const { ticketService } = this;
    ticketService.updateAutoAcceptLiveOddChange(!ticketService.getAutoAcceptLiveOddChange());
  }

  private placeBet(): Promise<void> {
    return this.betPlacingService.place(() => ({
      useFreebet: this.paysWithFreebet(),
      useGift: this.useGift(),
    }));
  }

  private async finishRegistration(player: UserInfo): Promise<void> {
    if (player.registrationStatus === waitsForApproval) {
      await this.modalsHelperService.closeCurrentModal();
      await this.userProfileService.checkAdministrationApproval(false);
    } else await this.finishRegistrationService.goToFinishRegistration(player);
  }
}
