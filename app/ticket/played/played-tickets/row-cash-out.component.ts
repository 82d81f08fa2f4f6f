import { Component, computed, DestroyRef, ElementRef, inject, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { EMPTY, switchMap } from 'rxjs';
import { cashOutPrice } from '../../../platform/ticket/played-ticket';
import { PrepayoutHelperService } from '../../../platform/ticket/prepayout-helper.service';
import { UserPlayedTicketsService } from '../../../platform/ticket/user-played-tickets.service';
import { whileShown } from '../../../shared/page-base/while-shown';
import { TicketHandlerService } from '../../handler/ticket-handler.service';
import { CashOutPriceComponent } from '../cash-out-price/cash-out-price.component';

/** A list has many tickets, and the question after the tap asks for the price of its one anew. */
const priceAgeMs = 30_000;

/** Cash-out in a row of the list, with what the operator pays for the ticket now. */
@Component({
  selector: 'tq-row-cash-out',
  templateUrl: './row-cash-out.component.html',
  styleUrl: './row-cash-out.component.css',
  imports: [CashOutPriceComponent, TranslatePipe],
})
export class RowCashOutComponent {
  private readonly prepayoutHelperService = inject(PrepayoutHelperService);
  private readonly ticketHandlerService = inject(TicketHandlerService);
  private readonly userPlayedTicketsService = inject(UserPlayedTicketsService);

  readonly uuid = input.required<string>();

  /** Lists do not contain the prices, and asking for that of a ticket out of sight would be wasted. */
  private readonly isInSight = signal(false);
  protected readonly ticket = toSignal(
    whileShown(
      toObservable(computed(() => (this.isInSight() ? this.uuid() : undefined))).pipe(
        switchMap((uuid) =>
          uuid ? this.userPlayedTicketsService.followTicket(uuid, priceAgeMs) : EMPTY,
        ),
      ),
    ),
  );
  /** The button can be pressed when this stands on it. So it waits for the code that asks for confirmation. */
  protected readonly price = computed(() => {
    const ticket = this.ticketHandlerService.isListening() ? this.ticket() : undefined;
    return ticket && cashOutPrice(ticket);
  });

  constructor() {
    const watch = new IntersectionObserver((changes) => {
      this.isInSight.set(changes.at(-1)!.isIntersecting);
    });
    watch.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => watch.disconnect());
  }

  protected sell(): void {
    const [ticket, price] = [this.ticket(), this.price()];
    if (!ticket || !price) return;
    const { uuid, code, prepaymentToken } = ticket;
    this.prepayoutHelperService.submitPrePayoutAlert(uuid, price, code, prepaymentToken!);
  }
}
