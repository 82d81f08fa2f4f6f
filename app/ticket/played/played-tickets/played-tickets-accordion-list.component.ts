import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { toClockTime, toDayAndMonth } from '../../../platform/base/figures/local-time';
import { NumberFormatPipe } from '../../../platform/base/figures/number-format.pipe';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import {
  isOpenTicket,
  type PlayedTicket,
  type TicketSubtype,
} from '../../../platform/ticket/played-ticket';
import { PrepayoutHelperService } from '../../../platform/ticket/prepayout-helper.service';
import { pageRows, ROWS_PER_STEP } from '../../../shared/filter-bar/page-rows';
import { TicketDialogService } from '../../../shared/player/ticket-dialog.service';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { RowCashOutComponent } from './row-cash-out.component';
import { legend, stateNames, stateOf } from './ticket-states';

const subtypes = { SINGLE: 'ticket.single', SYSTEM: 'ticket.system', NORMAL: 'ticket.combo' };

/** Lists have no picks that would tell it. Only in a system do the combinations have different odds. */
function subtypeByOdds({ numOfMatches, minTotalOdd, maxTotalOdd }: PlayedTicket): TicketSubtype {
  if (numOfMatches === 1) return 'SINGLE';
  return minTotalOdd === maxTotalOdd ? 'NORMAL' : 'SYSTEM';
}

/** The list of the player's tickets: as cards, or as a table where there is room for it. */
@Component({
  selector: 'tq-played-tickets-accordion-list',
  templateUrl: './played-tickets-accordion-list.component.html',
  styleUrls: [
    '../../../shared/filter-bar/history-table.css',
    '../ticket-status.css',
    './played-tickets-accordion-list.component.css',
  ],
  imports: [
    CurrencyFormatPipe,
    MoreRowsComponent,
    NgTemplateOutlet,
    NumberFormatPipe,
    RowCashOutComponent,
    TranslatePipe,
  ],
})
export class PlayedTicketsAccordionListComponent {
  private readonly ticketDialogService = inject(TicketDialogService);
  private readonly prepayoutHelperService = inject(PrepayoutHelperService);
  private readonly viewTypeService = inject(ViewTypeService);

  readonly tickets = input.required<PlayedTicket[]>();
  readonly showTimeFilter = input(true);
  readonly copyTicketTrigger = output<true>();

  protected readonly legend = legend;
  protected readonly stateNames = stateNames;
  protected readonly currency = GlobalConfig.ccyForDisplay;
  protected readonly isTable = computed(
    () => this.showTimeFilter() && this.viewTypeService.isViewTypeDesktop(),
  );
  protected readonly rows = computed(() =>
    this.tickets().map((ticket) => ({
      ticket,
      state: stateOf(ticket),
      stateName: stateNames[stateOf(ticket)],
      kind: subtypes[ticket.ticketSubtype ?? subtypeByOdds(ticket)],
      day: toDayAndMonth(ticket.creationDate),
      year: new Date(ticket.creationDate).getFullYear(),
      time: toClockTime(ticket.creationDate),
    })),
  );
  protected readonly ROWS_PER_STEP = ROWS_PER_STEP;
  protected readonly shown = pageRows(() => this.tickets().map(({ uuid }) => uuid));
  /** Uuid of the ticket that is loading for its dialog. */
  protected readonly loadingTicket = signal('');

  protected async openTicketInModal(uuid: string): Promise<void> {
    if (this.loadingTicket()) return;
    this.loadingTicket.set(uuid);
    try {
      const dialog = await this.ticketDialogService.open(uuid);
      void dialog?.onDidDismiss().then(({ data }) => {
        if (data === 'copy-ticket') this.copyTicketTrigger.emit(true);
      });
    } finally {
      this.loadingTicket.set('');
    }
  }

  protected isTicketForCashout(ticket: PlayedTicket): boolean {
    const { pTicketStatusSort, prepaymentAllowed, prepayment, betBuilder } = ticket;
    const isOpen = pTicketStatusSort === 0 && !prepayment && !betBuilder;
    return isOpen && prepaymentAllowed && this.prepayoutHelperService.showPrePayout();
  }

  /** What an open ticket can win, or what a finished one has won. */
  protected getTicketWin({ status, possibleWin, win }: PlayedTicket): number {
    return status === 0 ? possibleWin : win;
  }

  /** Cancelled and refused tickets can no longer win, so they show the amount that was paid. */
  protected getCardWin(ticket: PlayedTicket): number {
    const { pTicketStatusSort, possibleWin, win } = ticket;
    return pTicketStatusSort >= 4 && !isOpenTicket(ticket) ? win : possibleWin;
  }
}
