import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TicketService } from '../../../platform/ticket/ticket.service';

/** The stake of the open ticket, typed or moved in steps. */
@Component({
  selector: 'tq-ticket-stake',
  templateUrl: './ticket-stake.component.html',
  styleUrl: './ticket-stake.component.css',
  imports: [TranslatePipe],
})
export class TicketStakeComponent {
  protected readonly ticketService = inject(TicketService);

  readonly disabled = input(false);
  /** Which balance limits the stake. */
  readonly useFreebet = input(false);

  private readonly slip = this.ticketService.getTicket();
  /** What stands in the field while the player types. */
  private readonly typed = signal<string | undefined>(undefined);
  protected readonly text = computed(() => this.typed() ?? this.slip.payin?.toFixed(2) ?? '');

  protected take(field: HTMLInputElement): void {
    this.ticketService.payInChange(field.value);
    const { payin } = this.slip;
    const entered = field.value.trim() && Number(field.value.replace(',', '.'));
    // A stake that cannot be goes from the field at once.
    if (entered !== (payin ?? '')) field.value = String(payin ?? '');
    this.typed.set(field.value);
  }

  protected settle(field: HTMLInputElement): void {
    this.ticketService.payInChange(field.value);
    this.typed.set(undefined);
  }
}
