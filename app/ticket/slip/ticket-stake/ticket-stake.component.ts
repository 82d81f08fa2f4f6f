import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { SelectTextDirective } from '../../../shared/fields/select-text.directive';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { canBecomeAmount, readTypedAmount } from '../../../platform/money/typed-amount';

/** The stake of the open ticket, typed or moved in steps. */
@Component({
  selector: 'tq-ticket-stake',
  templateUrl: './ticket-stake.component.html',
  styleUrl: './ticket-stake.component.css',
  imports: [CurrencyFormatPipe, SelectTextDirective, TranslatePipe],
})
export class TicketStakeComponent {
  private readonly kioskHandlerService = inject(KioskHandlerService);
  private readonly ticketService = inject(TicketService);

  readonly disabled = input(false);
  /** The stake is limited by the free bet and not by the cash balance. */
  readonly useFreebet = input(false);

  protected readonly slip = this.ticketService.getTicket();
  /** The text in the field while the player types, and the stake that it meant. */
  private readonly typed = signal<{ text: string; payin: number | null } | undefined>(undefined);
  /**
   * Shows the typed text only while it still means the current stake. On a phone, the plus button and the
   * gift change the stake while the field keeps its focus.
   */
  protected readonly text = computed(() => {
    const [typed, { payin }] = [this.typed(), this.slip];
    return typed?.payin === payin ? typed.text : (payin?.toFixed(2) ?? '');
  });
  protected readonly isUnclear = computed(() => readTypedAmount(this.text()) === undefined);
  /** The stake was changed last with one of the two buttons. */
  protected readonly isStepped = signal(false);
  private readonly isTyping = signal(false);
  protected readonly isWrong = computed(
    () => this.isUnclear() && !(this.isTyping() && canBecomeAmount(this.text())),
  );

  constructor() {
    this.kioskHandlerService
      .getTicketPayinAsObs()
      .pipe(takeUntilDestroyed())
      .subscribe((stake) => {
        this.read(String(stake ?? ''));
        this.endTyping();
      });
  }

  protected lower(): void {
    this.ticketService.decreasePayin();
    this.isStepped.set(true);
  }

  protected raise(): void {
    this.ticketService.increasePayinWithUserBalance(this.useFreebet());
    this.isStepped.set(true);
  }

  protected take(field: HTMLInputElement): void {
    const text = this.read(field.value);
    if (field.value !== text) field.value = text;
    this.isTyping.set(true);
    this.isStepped.set(false);
  }

  protected settle(field: HTMLInputElement): void {
    this.take(field);
    this.endTyping();
  }

  /**
   * Ignores no key: without one, the rest of the text would mean another amount. Returns the text for the field: an
   * impossible stake, such as one above the limit, is replaced at once.
   */
  private read(text: string): string {
    const meant = readTypedAmount(text) ?? null;
    this.ticketService.payInChange(meant);
    const { payin } = this.slip;
    const shown = payin === meant ? text : String(payin ?? '');
    this.typed.set({ text: shown, payin });
    return shown;
  }

  /** An unclear text stays in the field, so that the player sees why there is no stake. */
  private endTyping(): void {
    this.isTyping.set(false);
    if (!this.isUnclear()) this.typed.set(undefined);
  }

  /** A terminal has no keyboard of its own. The program around the client (its host) shows one. */
  protected askForKeyboard(tap: Event): void {
    if (!this.kioskHandlerService.isKioskMode()) return;
    tap.preventDefault();
    tap.stopPropagation();
    this.kioskHandlerService.sendOpenTicketPayinKeyboardMessageToKiosk(this.slip.payin);
  }
}
