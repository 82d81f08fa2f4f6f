import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { isOn, numberOf } from '../../../platform/base/configuration/settings';
import { IntegrationFacade } from '../../../platform/start-up/integration-facade';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { playerText } from '../../../shared/player-text';
import { BetObstacleService } from '../bet-obstacle.service';
import { BetPlacingService } from '../bet-placing.service';
import { FreeBetStakeService } from '../free-bet-stake.service';
import { GiftStakeService } from '../gift-stake.service';
import { MainButtonComponent } from '../main-button/main-button.component';
import { findNextBonus } from '../next-bonus';
import { TicketStakeComponent } from '../ticket-stake/ticket-stake.component';
import { TicketSumComponent } from '../ticket-sum/ticket-sum.component';

interface Switch {
  name: 'odds' | 'freebet' | 'gift';
  /** Already translated. */
  label: string;
  isOn: boolean;
  isLocked?: boolean;
  toggle: () => void;
}

/** The lower part of the open ticket: its amounts, the stake and the buttons that place it. */
@Component({
  selector: 'tq-nav-bottom-ticket',
  templateUrl: './nav-bottom-ticket.component.html',
  styleUrl: './nav-bottom-ticket.component.css',
  imports: [MainButtonComponent, TicketStakeComponent, TicketSumComponent, TranslatePipe],
})
export class NavBottomTicketComponent {
  private readonly text = playerText();
  private readonly freeBetStakeService = inject(FreeBetStakeService);
  private readonly giftStakeService = inject(GiftStakeService);
  private readonly betObstacleService = inject(BetObstacleService);
  protected readonly betPlacingService = inject(BetPlacingService);
  protected readonly ticketService = inject(TicketService);

  protected readonly slip = this.ticketService.getTicket();
  protected readonly hasBettingShops = isOn('showBettingShops');
  protected readonly isKioskMode = inject(KioskHandlerService).isKioskMode();
  protected readonly integration = toSignal(inject(IntegrationFacade).integration);

  protected readonly isInvalid = this.betObstacleService.isInvalid;
  protected readonly obstacle = this.betObstacleService.obstacle;
  protected readonly minOddForBonus = numberOf('BET_MINIMALNA_KVOTA_ZA_BONUS');
  protected readonly nextBonus = computed(() =>
    findNextBonus(this.ticketService, this.minOddForBonus),
  );

  protected readonly hasUsableGift = this.giftStakeService.isUsable;
  protected readonly useGift = this.giftStakeService.isOn;
  protected readonly paysWithFreebet = this.freeBetStakeService.isOn;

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

  private switchAcceptOdds(): void {
    const { ticketService } = this;
    ticketService.updateAutoAcceptLiveOddChange(!ticketService.getAutoAcceptLiveOddChange());
  }
}
