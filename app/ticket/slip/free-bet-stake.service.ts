import { computed, effect, inject, linkedSignal, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { BalanceService } from '../../platform/account/balance.service';
import { usableFreeBet } from '../../platform/account/free-bet';
import { IntegrationFacade } from '../../platform/start-up/integration-facade';
import { OpenSlip } from '../../platform/ticket/open-slip';
import { TicketService } from '../../platform/ticket/ticket.service';
import { GiftStakeService } from './gift-stake.service';

/** Whether the player's free bet pays for the slip, in place of his cash. */
@Service()
export class FreeBetStakeService {
  private readonly slip = inject(OpenSlip);
  private readonly ticketService = inject(TicketService);
  private readonly giftStakeService = inject(GiftStakeService);
  private readonly integration = toSignal(inject(IntegrationFacade).integration);
  private readonly account = toSignal(inject(BalanceService).getFreebetBalanceSubject());

  readonly isUsable = computed(() => {
    const account = this.account();
    return this.integration() === false && !!account && usableFreeBet(account) > 0;
  });
  /** The choice ends with the slip and with the free bet, and the next one begins without it. */
  private readonly isChosen = linkedSignal<boolean, boolean>({
    source: () => this.isUsable() && this.slip.state.matches.length > 0,
    computation: (isOffered, before) => isOffered && before?.value === true,
  });
  /** A gift pays alone. The chosen free bet pays again when the gift is switched off. */
  readonly isOn = computed(() => this.isChosen() && !this.giftStakeService.isOn());

  constructor() {
    // Notes the end of a slip also while no page shows it.
    effect(() => this.isChosen());
  }

  toggle(): void {
    this.isChosen.update((on) => !on);
    this.ticketService.correctPayinInput(this.isChosen());
  }

  /** Call it when another slip has taken the place of this one. */
  end(): void {
    this.isChosen.set(false);
  }
}
