import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { canBecomeAmount, readTypedAmount } from '../../../platform/money/typed-amount';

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
  protected readonly isUnclear = computed(() => readTypedAmount(this.text()) === undefined);
  private readonly isTyping = signal(false);
  protected readonly isWrong = computed(
    () => this.isUnclear() && !(this.isTyping() && canBecomeAmount(this.text())),
  );

  constructor() {
    this.kioskHandlerService
      .getTicketPayinAsObs()
      .pipe(takeUntilDestroyed())
      .subscribe((stake) => this.ticketService.payInChange(stake));
  }

  /** No key is dropped: those after it would make another amount of what is left. */
  protected take(field: HTMLInputElement): void {
    const meant = readTypedAmount(field.value) ?? null;
    this.ticketService.payInChange(meant);
    const { payin } = this.slip;
    // A stake that cannot be, such as one above the limit, goes from the field at once.
    if (payin !== meant) field.value = String(payin ?? '');
    this.typed.set({ text: field.value, payin });
    this.isTyping.set(true);
  }

  /** An unclear text stays, so that the player sees why there is no stake. */
  protected settle(field: HTMLInputElement): void {
    this.take(field);
    this.isTyping.set(false);
    if (!this.isUnclear()) this.typed.set(undefined);
  }

  /** A terminal has no keyboard but that of its host. */
  protected askForKeyboard(tap: Event): void {
    if (!this.kioskHandlerService.isKioskMode()) return;
    tap.preventDefault();
    tap.stopPropagation();
    this.kioskHandlerService.sendOpenTicketPayinKeyboardMessageToKiosk(this.slip.payin);
  }
}
