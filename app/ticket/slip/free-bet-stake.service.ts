import { computed, effect, inject, Service, untracked } from '@angular/core';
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
  private readonly isChosen = computed(() => this.slip.state.paysWithFreeBet === true);
  /**
   * A gift pays alone. The chosen free bet pays again when the gift is switched off. It also counts until the
   * account has been read, so that the player's cash never pays in its place.
   */
  readonly isOn = computed(() => this.isChosen() && !this.giftStakeService.isOn());

  constructor() {
    // The choice ends with the free bet, and the next one begins without it. With the last pick the slip ends it.
    effect(() => {
      const hasNone = this.account() !== undefined && !this.isUsable();
      if (this.isChosen() && hasNone && !this.slip.isLocked) untracked(() => this.choose(false));
    });
  }

  toggle(): void {
    this.choose(!this.isChosen());
    this.ticketService.correctPayinInput(this.isChosen());
  }

  private choose(paysWithFreeBet: boolean): void {
    this.slip.edit((slip) => ({ ...slip, paysWithFreeBet }));
  }
}
