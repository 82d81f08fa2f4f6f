import { computed, inject, Service, signal } from '@angular/core';
import { firstValueFrom, from, map, of, timeout } from 'rxjs';
import { UserAccountPauseService } from '../../platform/account/user-account-pause.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { isOn } from '../../platform/base/configuration/settings';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { OpenSlip } from '../../platform/ticket/open-slip';
import { TicketMessagesService } from '../../platform/ticket/ticket-messages.service';
import { TicketOrdersService } from '../../platform/ticket/ticket-orders.service';
import { TicketService } from '../../platform/ticket/ticket.service';
import { playerText } from '../../shared/player-text';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import { TicketHandlerService } from '../handler/ticket-handler.service';

/** How long a tap waits for the part of the client that shows its result. */
const patienceMs = 5000;

/** The state of the slip when the player tapped. */
interface Tap {
  bet: string;
  timesLocked: number;
}

/** Checks everything that can be checked before the open slip is submitted. */
@Service()
export class BetPlacingService {
  private readonly ticketService = inject(TicketService);
  private readonly slip = inject(OpenSlip);
  private readonly ticketOrdersService = inject(TicketOrdersService);
  private readonly ticketMessagesService = inject(TicketMessagesService);
  private readonly authStateService = inject(AuthStateService);
  private readonly userAccountPauseService = inject(UserAccountPauseService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly ticketHandlerService = inject(TicketHandlerService);
  private readonly text = playerText();

  private readonly busy = signal(false);
  /**
   * True from the tap until the slip has been sent or the attempt has failed. So a double
   * tap places one ticket.
   */
  readonly isBusy = this.busy.asReadonly();

  private readonly unsent = signal<(Tap & { text: string }) | undefined>(undefined);
  /**
   * Key of the text for a tap that was not sent. The slip itself shows it, because
   * pop-ups could not be loaded.
   */
  readonly unsentText = computed(() => {
    const tap = this.unsent();
    return tap && !this.isAnswered(tap) && !this.hasChanged(tap) ? tap.text : undefined;
  });

  /** Calls `choices` again right before sending, because they may change while the checks run. */
  async place(choices: () => { useFreebet: boolean; useGift: boolean }): Promise<void> {
    // The button can still be tapped until the next frame.
    if (this.busy() || this.slip.isLocked) return;
    this.busy.set(true);
    try {
      const wanted = choices();
      const tap = this.tapNow();
      if (!(await this.mayPlace(tap))) return;
      if (this.hasChanged(tap)) return this.warn('ticket.changed_since_tap');
      const { useFreebet, useGift } = choices();
      // When the free bet or gift has gone, the bet must not be paid with the player's own money instead.
      if ((wanted.useFreebet && !useFreebet) || (wanted.useGift && !useGift)) {
        return this.warn('ticket.payer_gone');
      }
      const acceptOdds = this.ticketService.getAutoAcceptLiveOddChange();
      const errorsInPopup = isOn('changedErrorMsgInPopUp');
      this.ticketService.saveTicket(
        useFreebet,
        acceptOdds,
        false,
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

  /**
   * The slip was locked after the tap: an order from before a reload, or from another tab, is pending.
   * Its result is the answer to the tap.
   */
  private isAnswered({ timesLocked }: Tap): boolean {
    return timesLocked !== this.slip.timesLocked;
  }

  /**
   * Whether the part that shows results is loaded in time. If not, the tap is dropped: later the player
   * may no longer want the bet.
   */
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
    // A pending order of the player is known at the latest when his record has arrived.
    const player = await this.userInfoService.getIUserInfo();
    if (this.isAnswered(tap)) return false;
    if (pause?.isPaused) {
      this.ticketMessagesService.ticketAlert(pause.message, 'error');
      return false;
    }
    // The registration is not finished. The main button will lead there instead.
    if (player && player.registrationStatus !== null) return false;
    if (!this.authStateService.isAuthenticated()) {
      void this.loginHandlerService.logInToGoOn();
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
    this.ticketMessagesService.ticketAlert(this.text(key), 'warning');
  }
}
