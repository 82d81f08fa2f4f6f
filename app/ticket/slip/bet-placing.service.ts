import { computed, inject, Service, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom, from, map, of, timeout } from 'rxjs';
import { LoginHandlerService } from '../../account/login/login-handler.service';
import { AuthStateService } from '../../platform/account/auth-state.service';
import { UserAccountPauseService } from '../../platform/account/user-account-pause.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { ParameterStore } from '../../platform/start-up/parameter-store';
import { TicketHelperService } from '../../platform/ticket/ticket-helper.service';
import { TicketService } from '../../platform/ticket/ticket.service';
import { TicketHandlerService } from '../handler/ticket-handler.service';

/** How long a tap waits for the part of the client that tells its outcome. */
const patienceMs = 5000;

/** Checks what can be checked before the open slip is submitted. */
@Service()
export class BetPlacingService {
  private readonly ticketService = inject(TicketService);
  private readonly ticketHelperService = inject(TicketHelperService);
  private readonly authStateService = inject(AuthStateService);
  private readonly userAccountPauseService = inject(UserAccountPauseService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly ticketHandlerService = inject(TicketHandlerService);
  private readonly translateService = inject(TranslateService);

  private readonly busy = signal(false);
  /** From the tap until the slip is on its way or the attempt has ended: a double tap is one ticket. */
  readonly isBusy = this.busy.asReadonly();

  private readonly unsentBet = signal<string | undefined>(undefined);
  /** The last tap on this bet came to nothing. The slip says so itself: pop-ups are what is missing. */
  readonly wasNotSent = computed(() => {
    const bet = this.unsentBet();
    return bet !== undefined && bet === this.ticketService.getBetKey();
  });

  /** Asks for the choices again at the moment of sending, since the checks take their time. */
  async place(choices: () => { useFreebet: boolean; useGift: boolean }): Promise<void> {
    if (this.busy()) return;
    this.busy.set(true);
    try {
      const wanted = choices();
      const bet = this.ticketService.getBetKey();
      if (!(await this.mayPlace())) return;
      if (bet !== this.ticketService.getBetKey()) return this.warn('ticket.changed_since_tap');
      const { useFreebet, useGift } = choices();
      // The player's own money never steps in unasked.
      if ((wanted.useFreebet && !useFreebet) || (wanted.useGift && !useGift)) {
        return this.warn('ticket.payer_gone');
      }
      const acceptOdds = this.ticketService.getAutoAcceptLiveOddChange();
      const errorsInPopup = ParameterStore.getIcParameterValue('changedErrorMsgInPopUp') === 'true';
      this.ticketService.saveTicket(
        useFreebet,
        acceptOdds,
        false,
        undefined,
        undefined,
        useGift,
        errorsInPopup,
      );
    } finally {
      this.busy.set(false);
    }
  }

  async saveExpressTicket(): Promise<void> {
    const bet = this.ticketService.getBetKey();
    if (!(await this.canTellOutcome())) return;
    if (bet !== this.ticketService.getBetKey()) return this.warn('ticket.express_changed');
    if (this.hasStake()) this.ticketService.saveExpressTicket();
  }

  /** A tap is not kept for later: by then the player may no longer want the bet. */
  private async canTellOutcome(): Promise<boolean> {
    this.unsentBet.set(undefined);
    const isListening = await firstValueFrom(
      from(this.ticketHandlerService.whenListening()).pipe(
        map(() => true),
        timeout({ first: patienceMs, with: () => of(false) }),
      ),
    );
    if (!isListening) this.unsentBet.set(this.ticketService.getBetKey());
    return isListening;
  }

  private async mayPlace(): Promise<boolean> {
    if (!(await this.canTellOutcome())) return false;
    const pause = await this.userAccountPauseService.isAccountPaused();
    if (pause?.isPaused) {
      this.ticketHelperService.ticketAlert(this.text('global.error'), pause.message, 'error', null);
      return false;
    }
    const player = await this.userInfoService.getIUserInfo();
    // The main button leads to the end of the registration instead.
    if (player && player.registrationStatus !== null) return false;
    if (!this.authStateService.isAuthenticated()) {
      void this.loginHandlerService.openLoginModal();
      return false;
    }
    return this.hasStake();
  }

  private hasStake(): boolean {
    if (this.ticketService.getTicket().payin) return true;
    this.warn('ticket.enter_PayIn_message');
    return false;
  }

  private warn(key: string): void {
    this.ticketHelperService.ticketAlert(this.text('global.ticket'), this.text(key), 'warning');
  }

  private text(key: string): string {
    return this.translateService.instant(key) as string;
  }
}
