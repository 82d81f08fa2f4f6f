import { Component, computed, effect, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { toClockTime } from '../../../platform/base/local-time';
import { CurrencyFormatPipe } from '../../../platform/base/currency-format.pipe';
import { ParameterStore } from '../../../platform/base/parameter-store';
import { FIXED } from '../../../platform/ticket/bet-slip';
import { cashOutPrice, subtypeOf, type PlayedTicket } from '../../../platform/ticket/played-ticket';
import { PrepayoutHelperService } from '../../../platform/ticket/prepayout-helper.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { nameDialog } from '../../../shared/dialogs/name-dialog';
import { TicketHandlerService } from '../../handler/ticket-handler.service';
import { BarcodeComponent } from '../barcode/barcode.component';
import { liveTicketMatches } from './live-ticket-matches';
import { PlayedHeadComponent } from './played-head.component';
import { PlayedMatchComponent } from './played-match.component';
import { PlayedToolbarComponent } from './played-toolbar.component';
import { compareTickets } from './ticket-changes';
import { ticketKind } from './ticket-kind';
import { ticketSums } from './ticket-sums';

/** A placed ticket in full: its picks, what became of them, and its money. Always inside a dialog. */
@Component({
  selector: 'tq-played-ticket',
  templateUrl: './played-ticket.component.html',
  styleUrl: './played-ticket.component.css',
  imports: [
    BarcodeComponent,
    CurrencyFormatPipe,
    PlayedHeadComponent,
    PlayedMatchComponent,
    PlayedToolbarComponent,
    TranslatePipe,
  ],
})
export class PlayedTicketComponent {
  private readonly prepayoutHelperService = inject(PrepayoutHelperService);
  private readonly dialogService = inject(DialogService);
  private readonly translateService = inject(TranslateService);

  readonly ticket = input.required<PlayedTicket>();
  /** What the operator has made of `ticket`: this one is shown, with the changes marked. */
  readonly ticketAuth = input<PlayedTicket>();
  /** Inside a dialog that has a title of its own and asks for a decision about the ticket. */
  readonly isAuth = input(false);
  /** Found by its code: the player may not be its owner. */
  readonly ticketScanned = input(false);
  readonly isExpress = input(false);
  readonly page = input<string>();

  protected readonly fixed = FIXED;
  protected readonly hasBarcode =
    ParameterStore.getIcParameterValue('enableBarcodeExpressTicket') === 'true';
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
  /** Where all must be right, a caption such as "4/4" would say nothing. */
  protected readonly isSystem = computed(
    () => subtypeOf(this.shown().ticketStatusSystem) === 'SYSTEM',
  );
  protected readonly sums = computed(() => ticketSums(this.shown()));
  /** By label: the figures as they were submitted, while a changed ticket is shown. */
  protected readonly formerSums = computed(() => {
    const sums = this.ticketAuth() ? ticketSums(this.ticket()) : [];
    return new Map(sums.map(({ label, value }) => [label, value]));
  });
  protected readonly isCashedOut = computed(
    () => this.shown().prepayment && !this.ticketScanned() && !this.isExpress(),
  );
  protected readonly cashOut = computed(() => {
    const isOwn = !this.isExpress() && !this.ticketScanned();
    // A dialog that asks for a decision names its own amount.
    const isOffered = isOwn && !this.isAuth() && this.prepayoutHelperService.showPrePayout();
    return isOffered ? cashOutPrice(this.shown()) : 0;
  });

  constructor() {
    inject(TicketHandlerService).expectEvents();
    const dialog = inject(IonModalToken);
    effect(() => {
      const kind = ticketKind(this.shown().ticketStatusSystem);
      if (!this.isAuth()) nameDialog(dialog, this.translate(kind));
    });
  }

  protected takeCashOut(): void {
    const { uuid, code, prepaymentToken } = this.shown();
    this.prepayoutHelperService.submitPrePayoutAlert(uuid, this.cashOut(), code, prepaymentToken!);
  }

  protected explainPayinBonus(): void {
    void this.dialogService.openAlert({
      header: this.translate('global.info'),
      message: this.translate('app_bonus.info'),
      buttons: ['Ok'],
    });
  }

  private translate(key: string): string {
    return this.translateService.instant(key) as string;
  }
}
