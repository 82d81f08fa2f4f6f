import { Component, computed, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { UserInfo, waitsForApproval } from '../../../platform/account/player-records';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { formatOdd } from '../../../platform/base/figures/number-format';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { getMatchName } from '../../../platform/offer/display-text';
import { IntegrationFacade } from '../../../platform/start-up/integration-facade';
import { pickCodeOf } from '../../../platform/ticket/bet-slip';
import type { OddUpdate } from '../../../platform/ticket/slip-odds';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { FinishRegistrationService } from '../../../shared/player/finish-registration.service';
import { LoginHandlerService } from '../../../shared/player/login-handler.service';
import { UserProfileService } from '../../../shared/player/user-profile.service';
import { ODD_READING_MS, READING_MS } from '../../../shared/taps/meant-presses';
import { hasJustPressed } from '../../../shared/taps/press-answers';
import { ReadFirstDirective } from '../../../shared/taps/read-first.directive';
import { BetObstacleService } from '../bet-obstacle.service';
import { BetPlacingService } from '../bet-placing.service';
import { FreeBetStakeService } from '../free-bet-stake.service';
import { GiftStakeService } from '../gift-stake.service';

interface ChangedOdds {
  all: OddUpdate[];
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

/** The main button of the open ticket: it places the bet, or does what must be done before. */
@Component({
  selector: 'tq-main-button',
  templateUrl: './main-button.component.html',
  styleUrl: './main-button.component.css',
  imports: [ReadFirstDirective, TranslatePipe],
})
export class MainButtonComponent {
  private readonly userInfoService = inject(UserInfoService);
  private readonly userProfileService = inject(UserProfileService);
  private readonly finishRegistrationService = inject(FinishRegistrationService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly authStateService = inject(AuthStateService);
  private readonly freeBetStakeService = inject(FreeBetStakeService);
  private readonly giftStakeService = inject(GiftStakeService);
  private readonly betPlacingService = inject(BetPlacingService);
  private readonly ticketService = inject(TicketService);
  private readonly isInvalid = inject(BetObstacleService).isInvalid;
  private readonly isKioskMode = inject(KioskHandlerService).isKioskMode();
  private readonly integration = toSignal(inject(IntegrationFacade).integration);
  private readonly userInfo = toSignal(this.userInfoService.getUserInfoSubs());

  /**
   * The worst change and how many others there are. It stands on the button that accepts them, because a note of its own
   * would move the picks with every new odd.
   */
  protected readonly changedOdds = computed((): ChangedOdds | undefined => {
    const changes = this.ticketService
      .getTicket()
      .getMatchesAsArray()
      .flatMap((match) =>
        match.tips.flatMap((tip) =>
          tip.newOdd === undefined
            ? []
            : [{ match, pickCode: pickCodeOf(tip), odd: tip.odd, newOdd: tip.newOdd }],
        ),
      );
    if (changes.length === 0) return undefined;
    const [worst, ...others] = changes.sort((a, b) => a.newOdd / a.odd - b.newOdd / b.odd);
    return {
      all: changes.map(({ match, pickCode, newOdd }) => ({
        matchCode: match.code,
        pickCode,
        odd: newOdd,
      })),
      text: others.length > 0 ? 'ticket.changed_picks' : 'ticket.changed_pick',
      match: getMatchName(worst.match),
      odd: formatOdd(worst.odd),
      newOdd: formatOdd(worst.newOdd),
      others: others.length,
    };
  });

  /** True from the tap on the button until the answer, also to a bet from another tab. */
  private readonly isWaiting = computed(
    () => this.betPlacingService.isBusy() || this.ticketService.saveTicketInProgress,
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
    const [change, isLocked] = [this.changedOdds(), this.isInvalid()];
    if (change) {
      const run = () => this.ticketService.acceptNewOdds(change.all);
      return { label: 'nx_ticket.accept.change', change, isLocked, run };
    }
    // Without a stake the button is not locked: a tap then asks for the stake.
    return { label: 'ticket.place_bet', isLocked, run: () => this.placeBet() };
  });

  /**
   * The best win that the ticket has shown since odds began to change, and how often a tenth of it has gone. What is left
   * then counts as the best, as does the new win when the player changes his bet.
   */
  private readonly bestWin = linkedSignal<
    { hasNewOdds: boolean; bet: string; win: number },
    { win: number; falls: number }
  >({
    source: () => ({
      hasNewOdds: Boolean(this.changedOdds()),
      bet: this.ticketService.getBetKey(),
      win: this.ticketService.getTicket().outlook.maxWin,
    }),
    computation: ({ hasNewOdds, bet, win }, previous) => {
      if (!hasNewOdds || !previous) return { win, falls: 0 };
      const { win: best, falls } = previous.value;
      if (bet !== previous.source.bet) return { win, falls };
      return win > best * 0.9 ? { win: Math.max(best, win), falls } : { win, falls: falls + 1 };
    },
  });

  /**
   * What the main button does, and how the bet is paid. New odds change it only when they take a tenth of the win:
   * otherwise, the button could hardly be pressed while matches run.
   */
  protected readonly meaning = computed(() => {
    const { label, change } = this.mainAction() ?? {};
    const { falls } = this.bestWin();
    // A free bet or a gift may come or go.
    const payers = [this.freeBetStakeService.isUsable(), this.giftStakeService.isUsable()];
    return [label, change && falls, ...payers].join();
  });
  protected readonly readingMs = (): number => {
    // After a press of his own, such as "Accept", the player knows that the bet comes next.
    if (!this.mainAction()?.change) return hasJustPressed() ? ODD_READING_MS : READING_MS;
    // He still sees the odds before he can place the bet.
    return this.bestWin().falls > 0 ? ODD_READING_MS : 0;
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

  private placeBet(): Promise<void> {
    return this.betPlacingService.place(() => ({
      useFreebet: this.freeBetStakeService.isOn(),
      useGift: this.giftStakeService.isOn(),
    }));
  }

  private async finishRegistration(player: UserInfo): Promise<void> {
    if (player.registrationStatus === waitsForApproval) {
      await this.modalsHelperService.closeCurrentModal();
      await this.userProfileService.checkAdministrationApproval(false);
    } else await this.finishRegistrationService.goToFinishRegistration(player);
  }
}
