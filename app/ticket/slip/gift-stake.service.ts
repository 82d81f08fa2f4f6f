import { computed, effect, inject, Service, untracked } from '@angular/core';
import type { SlipState, TicketGift } from '../../platform/ticket/bet-slip';
import { OpenSlip } from '../../platform/ticket/open-slip';
import { fitsGift } from '../../platform/ticket/slip-checks';
import { readStake, withOwnStake, withPayin } from '../../platform/ticket/stake';
import { TicketService } from '../../platform/ticket/ticket.service';

/**
 * Sets the gift as the stake of the slip, and restores the player's own stake when
 * the gift is switched off.
 */
@Service()
export class GiftStakeService {
  private readonly slip = inject(OpenSlip);
  private readonly ticketService = inject(TicketService);

  readonly isUsable = computed(() => {
    const gift = this.ticketService.getTicketGift();
    return gift !== null && fitsGift({ matches: this.slip.getMatchesAsArray() }, gift);
  });
  private readonly isChosen = computed(() => this.slip.state.ownStake !== undefined);
  readonly isOn = computed(() => this.isChosen() && this.isUsable());

  constructor() {
    // A gift that can no longer be used is switched off. It stays off when it can be used again. While it is on, it
    // pays its whole amount, also after the operator has refused a ticket whose stake he had changed himself.
    effect(() => {
      if (!this.isChosen() || this.slip.isLocked) return;
      const gift = this.isUsable() && this.ticketService.getTicketGift();
      untracked(() => (gift ? this.slip.change((slip) => this.paidBy(gift, slip)) : this.end()));
    });
  }

  toggle(): void {
    const gift = this.ticketService.getTicketGift();
    if (this.isChosen() || !gift) return this.end();
    const { payin, lastPayin } = this.slip.state;
    this.slip.edit((slip) => this.paidBy(gift, { ...slip, ownStake: { payin, lastPayin } }));
  }

  private paidBy({ amount }: TicketGift, slip: SlipState): SlipState {
    return withPayin(slip, readStake(amount, slip.payin, this.slip.rules));
  }

  /** Restores the player's own stake, which the slip has kept all the time. */
  private end(): void {
    this.slip.change(withOwnStake);
  }
}
