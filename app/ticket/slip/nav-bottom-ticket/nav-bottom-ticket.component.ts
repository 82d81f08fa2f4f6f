import { Component, computed, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { LoginHandlerService } from '../../../account/login/login-handler.service';
import { UserProfileService } from '../../../account/profile/user-profile.service';
import { FinishRegistrationService } from '../../../account/registration/finish-registration.service';
import { AuthStateService } from '../../../platform/account/auth-state.service';
import { usableFreeBet } from '../../../platform/account/free-bet';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { UserService } from '../../../platform/account/user.service';
import { IntegrationFacade } from '../../../platform/start-up/integration-facade';
import { ParameterStore } from '../../../platform/start-up/parameter-store';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { BetPlacingService } from '../bet-placing.service';
import { findNextBonus } from '../next-bonus';
import { TicketStakeComponent } from '../ticket-stake/ticket-stake.component';
import { TicketSumComponent } from '../ticket-sum/ticket-sum.component';

const waitsForApproval = 4;

/** The money part of the open ticket: what it comes to, the stake, and the button that fits the player. */
@Component({
  selector: 'tq-nav-bottom-ticket',
  templateUrl: './nav-bottom-ticket.component.html',
  styleUrl: './nav-bottom-ticket.component.css',
  imports: [TicketStakeComponent, TicketSumComponent, TranslatePipe],
})
export class NavBottomTicketComponent {
  private readonly userInfoService = inject(UserInfoService);
  private readonly userProfileService = inject(UserProfileService);
  private readonly finishRegistrationService = inject(FinishRegistrationService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  protected readonly authStateService = inject(AuthStateService);
  protected readonly betPlacingService = inject(BetPlacingService);
  protected readonly ticketService = inject(TicketService);

  protected readonly slip = this.ticketService.getTicket();
  protected readonly isKioskMode = inject(KioskHandlerService).isKioskMode();
  protected readonly integration = toSignal(inject(IntegrationFacade).integration);
  private readonly userInfo = toSignal(this.userInfoService.getUSerInfoSubs());

  protected readonly minOddForBonus = ParameterStore.getParameterValue(
    'BET_MINIMALNA_KVOTA_ZA_BONUS',
  ) as number | undefined;
  protected readonly nextBonus = computed(() =>
    findNextBonus(this.ticketService, this.minOddForBonus),
  );

  private readonly freeBetAccount = toSignal(inject(UserService).getUserFreeBetAccountInfo());
  protected readonly hasFreeBet = computed(() => {
    const account = this.freeBetAccount();
    return this.integration() === false && !!account && usableFreeBet(account) > 0;
  });
  protected readonly hasUsableGift = computed(() => {
    const gift = this.ticketService.getTicketGift();
    const matches = this.slip.getMatchesAsArray();
    return (
      gift !== null &&
      matches.length >= Math.max(1, gift.minNumOfMatches) &&
      matches.every(({ tips }) => tips.every(({ odd }) => odd >= gift.minOddsPerTip))
    );
  });
  // What is no longer offered goes off, and stays off when it is offered again.
  protected readonly useFreebet = linkedSignal<boolean, boolean>({
    source: this.hasFreeBet,
    computation: (isOffered, before) => isOffered && before?.value === true,
  });
  protected readonly useGift = linkedSignal<boolean, boolean>({
    source: this.hasUsableGift,
    computation: (isUsable, before) => isUsable && before?.value === true,
  });

  protected readonly isInvalid = computed(() => {
    const { maxOdd, minOdd, maxWin, systems } = this.slip;
    return (Number.isNaN(maxOdd) && Number.isNaN(minOdd)) || systems.size === 0 || maxWin <= 0;
  });
  /** Undefined until the player's record is here. */
  protected readonly isRegistrationFinished = computed(() => {
    const player = this.userInfo();
    return player ? player.registrationStatus === null : undefined;
  });

  constructor() {
    void this.userInfoService.getIUserInfo();
  }

  protected switchFreebet(): void {
    this.useFreebet.update((on) => !on);
    this.ticketService.correctPayinInput(this.useFreebet());
  }

  protected switchGift(): void {
    this.useGift.update((on) => !on);
    const gift = this.ticketService.getTicketGift();
    if (this.useGift() && gift) this.ticketService.payInChange(gift.amount);
  }

  protected switchAcceptOdds(): void {
    const { ticketService } = this;
    ticketService.updateAutoAcceptLiveOddChange(!ticketService.getAutoAcceptLiveOddChange());
  }

  protected placeBet(): void {
    void this.betPlacingService.place(() => ({
      useFreebet: this.useFreebet(),
      useGift: this.useGift(),
    }));
  }

  protected openLoginModal(): void {
    void this.loginHandlerService.openLoginModal();
  }

  protected async finishRegistration(): Promise<void> {
    const player = this.userInfo();
    if (player?.registrationStatus === waitsForApproval) {
      await this.modalsHelperService.closeCurrentModal();
      await this.userProfileService.checkAdministrationApproval(false);
    } else if (player) await this.finishRegistrationService.goToFinishRegistration(player);
  }
}
