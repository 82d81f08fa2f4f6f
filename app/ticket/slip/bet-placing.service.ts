import { computed, inject, Service, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom, from, map, of, timeout } from 'rxjs';
import { LoginHandlerService } from '../../account/login/login-handler.service';
import { AuthStateService } from '../../platform/base/auth-state.service';
import { UserAccountPauseService } from '../../platform/account/user-account-pause.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { ParameterStore } from '../../platform/base/parameter-store';
import { OpenSlip } from '../../platform/ticket/open-slip';
import { TicketHelperService } from '../../platform/ticket/ticket-helper.service';
import { TicketOrdersService } from '../../platform/ticket/ticket-orders.service';
import { TicketService } from '../../platform/ticket/ticket.service';
import { TicketHandlerService } from '../handler/ticket-handler.service';

/** How long a tap waits for the part of the client that tells its outcome. */
const patienceMs = 5000;

/** How the slip stood at a tap. */
interface Tap {
  bet: string;
  timesLocked: number;
}

/** Checks what can be checked before the open slip is submitted. */
@Service()
export class BetPlacingService {
  private readonly ticketService = inject(TicketService);
  private readonly slip = inject(OpenSlip);
  private readonly ticketOrdersService = inject(TicketOrdersService);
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

  private readonly unsent = signal<(Tap & { text: string }) | undefined>(undefined);
  /** Key of the text for a tap that came to nothing. The slip shows it: pop-ups are what is missing. */
  readonly unsentText = computed(() => {
    const tap = this.unsent();
    return tap && !this.isAnswered(tap) && !this.hasChanged(tap) ? tap.text : undefined;
  });

  /** Asks for the choices again at the moment of sending, since the checks take their time. */
  async place(choices: () => { useFreebet: boolean; useGift: boolean }): Promise<void> {
    // The button goes only with the next frame.
    if (this.busy() || this.slip.isLocked) return;
    this.busy.set(true);
    try {
      const wanted = choices();
      const tap = this.tapNow();
      if (!(await this.mayPlace(tap))) return;
      if (this.hasChanged(tap)) return this.warn('ticket.changed_since_tap');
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
    const tap = this.tapNow();
    if (!(await this.canTellOutcome()) || this.isAnswered(tap)) return;
    if (this.hasChanged(tap)) return this.warn('ticket.express_changed');
    if (this.hasStake()) this.ticketService.saveExpressTicket();
  }

  private tapNow(): Tap {
    return { bet: this.ticketService.getBetKey(), timesLocked: this.slip.timesLocked };
  }

  private hasChanged({ bet }: Tap): boolean {
    return bet !== this.ticketService.getBetKey();
  }

  /** An order from before a reload or from another tab has come up: its result answers the tap. */
  private isAnswered({ timesLocked }: Tap): boolean {
    return timesLocked !== this.slip.timesLocked;
  }

  /** A tap is not kept for later: by then the player may no longer want the bet. */
  private async canTellOutcome(): Promise<boolean> {
    this.unsent.set(undefined);
    const isListening = await firstValueFrom(
      from(this.ticketHandlerService.whenListening()).pipe(
        map(() => true),
        timeout({ first: patienceMs, with: () => of(false) }),
      ),
    );
    if (isListening) return true;
    const mayBePaid = this.ticketOrdersService.mayBePending();
    this.unsent.set({
      ...this.tapNow(),
      text: mayBePaid ? 'ticket.result_unknown' : 'ticket.not_sent',
    });
    return false;
  }

  private async mayPlace(tap: Tap): Promise<boolean> {
    if (!(await this.canTellOutcome())) return false;
    const pause = await this.userAccountPauseService.isAccountPaused();
    // His pending order comes up with his record at the latest.
    const player = await this.userInfoService.getIUserInfo();
    if (this.isAnswered(tap)) return false;
    if (pause?.isPaused) {
      this.ticketHelperService.ticketAlert(this.text('global.error'), pause.message, 'error', null);
      return false;
    }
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
