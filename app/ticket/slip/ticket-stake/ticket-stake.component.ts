import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';

/** The stake of the open ticket, typed or moved in steps. */
@Component({
  selector: 'tq-ticket-stake',
  templateUrl: './ticket-stake.component.html',
  styleUrl: './ticket-stake.component.css',
  imports: [TranslatePipe],
})
export class TicketStakeComponent {
  private readonly kioskHandlerService = inject(KioskHandlerService);
  protected readonly ticketService = inject(TicketService);

  readonly disabled = input(false);
  /** Which balance limits the stake. */
  readonly useFreebet = input(false);

  private readonly slip = this.ticketService.getTicket();
  /** What stands in the field while the player types. */
  private readonly typed = signal<{ text: string; payin: number | null } | undefined>(undefined);
  /** On a phone a tap on plus or on the gift changes the stake while the field keeps its focus. */
  protected readonly text = computed(() => {
    const [typed, { payin }] = [this.typed(), this.slip];
    return typed?.payin === payin ? typed.text : (payin?.toFixed(2) ?? '');
  });

  constructor() {
    this.kioskHandlerService
      .getTicketPayinAsObs()
      .pipe(takeUntilDestroyed())
      .subscribe((stake) => this.ticketService.payInChange(stake));
  }

  protected take(field: HTMLInputElement): void {
    // "20.000" would look like twenty thousand and be twenty.
    const cut = field.value.replace(/([.,]\d\d)\d+/, '$1');
    if (cut !== field.value) field.value = cut;
    this.ticketService.payInChange(field.value);
    const { payin } = this.slip;
    const entered = field.value.trim() && Number(field.value.replace(',', '.'));
    // A stake that cannot be goes from the field at once.
    if (entered !== (payin ?? '')) field.value = String(payin ?? '');
    this.typed.set({ text: field.value, payin });
  }

  protected settle(field: HTMLInputElement): void {
    this.ticketService.payInChange(field.value);
    this.typed.set(undefined);
  }

  /** A terminal has no keyboard but that of its host. */
  protected askForKeyboard(tap: Event): void {
    if (!this.kioskHandlerService.isKioskMode()) return;
    tap.preventDefault();
    tap.stopPropagation();
    this.kioskHandlerService.sendOpenTicketPayinKeyboardMessageToKiosk(this.slip.payin);
  }
}
