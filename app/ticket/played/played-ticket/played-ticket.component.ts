import { Component, computed, effect, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { isOn } from '../../../platform/base/configuration/settings';
import { toClockTime } from '../../../platform/base/figures/local-time';
import { FIXED } from '../../../platform/ticket/bet-slip';
import { cashOutPrice, subtypeOf, type PlayedTicket } from '../../../platform/ticket/played-ticket';
import { PrepayoutHelperService } from '../../../platform/ticket/prepayout-helper.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { nameDialog } from '../../../shared/dialogs/name-dialog';
import { playerText } from '../../../shared/player-text';
import { TicketHandlerService } from '../../handler/ticket-handler.service';
import { BarcodeComponent } from '../barcode/barcode.component';
import { CashOutPriceComponent } from '../cash-out-price/cash-out-price.component';
import { liveTicketMatches } from './live-ticket-matches';
import { PlayedHeadComponent } from './played-head.component';
import { PlayedMatchComponent } from './played-match.component';
import { PlayedToolbarComponent } from './played-toolbar.component';
import { compareTickets } from './ticket-changes';
import { ticketKind } from './ticket-kind';
import { ticketSums } from './ticket-sums';

/** A placed ticket in full: its picks, their results and its amounts. It is always shown in a dialog. */
@Component({
  selector: 'tq-played-ticket',
  templateUrl: './played-ticket.component.html',
  styleUrl: './played-ticket.component.css',
  imports: [
    BarcodeComponent,
    CashOutPriceComponent,
    PlayedHeadComponent,
    PlayedMatchComponent,
    PlayedToolbarComponent,
    TranslatePipe,
  ],
})
export class PlayedTicketComponent {
  private readonly prepayoutHelperService = inject(PrepayoutHelperService);
  protected readonly ticketHandlerService = inject(TicketHandlerService);
  private readonly dialogService = inject(DialogService);
  private readonly text = playerText();

  readonly ticket = input.required<PlayedTicket>();
  /**
   * The version of `ticket` that the operator has changed. It is shown instead, with its changes marked.
   */
  readonly ticketAuth = input<PlayedTicket>();
  /** True inside a dialog that has its own title and asks for a decision about the ticket. */
  readonly isAuth = input(false);
  /** The ticket was found by its code, so it may belong to somebody else. */
  readonly ticketScanned = input(false);
  readonly isExpress = input(false);
  readonly page = input<string>();

  protected readonly fixed = FIXED;
  protected readonly hasBarcode = isOn('enableBarcodeExpressTicket');
  protected readonly shown = computed(() => this.ticketAuth() ?? this.ticket());
  protected readonly liveMatches = liveTicketMatches(this.shown);
  protected readonly changes = computed(() => {
    const changed = this.ticketAuth();
    return changed && compareTickets(this.ticket(), changed);
  });
  protected readonly acceptUntil = computed(() => {
    const due = this.ticketAuth()?.authorizationChangeValidDueDate;
    return due === undefined ? '' : toClockTime(due);
  });
  /** A caption such as "4/4" helps only in a system. On other tickets all picks must win anyway. */
  protected readonly isSystem = computed(
    () => subtypeOf(this.shown().ticketStatusSystem) === 'SYSTEM',
  );
  protected readonly sums = computed(() => ticketSums(this.shown()));
  /** While a changed ticket is shown: the amounts of the submitted one, by their label. */
  protected readonly formerSums = computed(() => {
    const sums = this.ticketAuth() ? ticketSums(this.ticket()) : [];
    return new Map(sums.map(({ label, value }) => [label, value]));
  });
  protected readonly isCashedOut = computed(
    () => this.shown().prepayment && !this.ticketScanned() && !this.isExpress(),
  );
  protected readonly cashOut = computed(() => {
    const isOwn = !this.isExpress() && !this.ticketScanned();
    // A dialog that asks for a decision shows its own amount.
    const isOffered = isOwn && !this.isAuth() && this.prepayoutHelperService.showPrePayout();
    // The list alone sells tickets from elsewhere.
    const isFromHere = this.shown().ticketType !== 'BET';
    return isOffered && isFromHere ? cashOutPrice(this.shown()) : 0;
  });

  constructor() {
    this.ticketHandlerService.expectEvents();
    const dialog = inject(IonModalToken);
    effect(() => {
      const kind = ticketKind(this.shown().ticketStatusSystem);
      if (!this.isAuth()) nameDialog(dialog, this.text(kind));
    });
  }

  protected takeCashOut(): void {
    const { uuid, code, prepaymentToken } = this.shown();
    this.prepayoutHelperService.submitPrePayoutAlert(uuid, this.cashOut(), code, prepaymentToken!);
  }

  protected explainPayinBonus(): void {
    void this.dialogService.openAlert({
      header: this.text('global.info'),
      message: this.text('app_bonus.info'),
      buttons: ['Ok'],
    });
  }
}
