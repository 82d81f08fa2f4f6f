import { computed, effect, inject, Service, untracked } from '@angular/core';
import { OpenSlip } from '../../platform/ticket/open-slip';
import { fitsGift } from '../../platform/ticket/slip-checks';
import { withOwnStake } from '../../platform/ticket/stake';
import { TicketService } from '../../platform/ticket/ticket.service';

/** Puts the gift in place of the player's stake, and gives that back when the gift goes off. */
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
    // What is no longer offered goes off, and stays off when it is offered again.
    effect(() => {
      if (this.isChosen() && !this.isUsable() && !this.slip.isLocked) untracked(() => this.end());
    });
  }

  toggle(): void {
    const gift = this.ticketService.getTicketGift();
    if (this.isChosen() || !gift) return this.end();
    const { payin, lastPayin } = this.slip.state;
    this.slip.edit((slip) => ({ ...slip, ownStake: { payin, lastPayin } }));
    this.ticketService.payInChange(gift.amount);
  }

  /** The stored slip has had the player's own stake all along. */
  private end(): void {
    this.slip.change(withOwnStake);
  }
}
