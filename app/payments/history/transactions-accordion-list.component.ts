/*
 * Turns the last page of transactions into rows ready for display and opens the dialog of a chosen
 * one. Pages come from the state service; empty announcements are filtered out, so the rows of the
 * previous page stay until a new page arrives. Opening leads either to the ticket dialog or to the
 * transaction dialog, whose code is loaded on demand. The transaction being opened also serves as
 * a lock, so a second one cannot be opened meanwhile.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { toClockTime, toDayAndMonth } from '../../platform/base/figures/local-time';
import { NumberFormatPipe } from '../../platform/base/figures/number-format.pipe';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { Transaction } from '../../platform/payments/transaction-records';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { pageRows, ROWS_PER_STEP } from '../../shared/filter-bar/page-rows';
import { TicketDialogService } from '../../shared/player/ticket-dialog.service';
import { MoreRowsComponent } from '../../shared/scrolling/more-rows.component';
import { describeKind, describeMove, kindKey } from './transaction-kind';
import { UserTransactionsStateService } from './user-transactions-state.service';

/** The transactions of a page: as cards, or as a table where there is room for it. */
@Component({
  selector: 'tq-transactions-accordion-list',
  templateUrl: './transactions-accordion-list.component.html',
  styleUrls: [
    '../../shared/filter-bar/history-table.css',
    './transactions-accordion-list.component.css',
  ],
  imports: [MoreRowsComponent, NgTemplateOutlet, NumberFormatPipe, TranslatePipe],
})
export class TransactionsAccordionListComponent {
  private readonly translateService = inject(TranslateService);
  private readonly dialogService = inject(DialogService);
  private readonly ticketDialogService = inject(TicketDialogService);
  private readonly stateService = inject(UserTransactionsStateService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly useTransactionHistory = this.stateService.useTransactionHistory;

  /** Undefined until the first page has arrived. */
  private readonly info = toSignal(
    this.stateService.transactionsInfoSubjectAsObservable().pipe(filter((info) => info !== null)),
  );
  /**
   * Undefined before the first page, but an empty array for a page without transactions, so the
   * two can be told apart.
   */
  protected readonly rows = computed(() => {
    const info = this.info();
    return (
      info &&
      (info.transactionsWithCount?.transactions ?? []).map((transaction) => {
        const date = new Date(transaction.transactionDate);
        const kind = describeKind(transaction, this.translateService, info.providerMap);
        const move = describeMove(transaction, this.translateService);
        // kindKey answers T for a WT as well, so that type has to be ruled out first. IN counts as
        // a transfer, BET does not.
        const isTransfer = transaction.transactionType !== 'WT' && kindKey(transaction) === 'T';
        // The table may show the bare code of a move, but a card uses only a translated word: a
        // transfer without one falls back to its kind. An error has neither move nor kind text, so
        // its cardText is undefined.
        return {
          transaction,
          kind,
          moveText: move?.text,
          // Cards have no column that says how the money has moved.
          cardText: (isTransfer && move?.word) || kind.text || move?.word,
          day: toDayAndMonth(date),
          year: date.getFullYear(),
          time: toClockTime(date),
        };
      })
    );
  });
  protected readonly ROWS_PER_STEP = ROWS_PER_STEP;
  /**
   * Rows are told apart by transactionId; before the first page the list of ids is empty.
   */
  protected readonly shown = pageRows(
    () => this.rows()?.map(({ transaction }) => transaction.transactionId) ?? [],
  );
  protected readonly ccy = computed(() => this.info()?.ccy);
  /** The transaction whose dialog is being loaded. */
  protected readonly loadingTransaction = signal<Transaction | undefined>(undefined);

  /**
   * While one dialog is loading, further calls return at once and are not queued.
   */
  protected async openTransaction(transaction: Transaction): Promise<void> {
    if (this.loadingTransaction()) return;
    this.loadingTransaction.set(transaction);
    // The lock is released after a failure too; otherwise one failed load would block every later
    // opening. The error itself still reaches the caller.
    try {
      await (transaction.ticketUUID
        ? this.ticketDialogService.open(transaction.ticketUUID)
        : this.openTransactionModal(transaction));
    } finally {
      this.loadingTransaction.set(undefined);
    }
  }

  /**
   * The import is not awaited here: the dialog service receives a promise of the component. The
   * names in componentProps must match the inputs of TransactionDetailsComponent, and their values
   * are those at the moment of opening.
   */
  private openTransactionModal(transaction: Transaction): Promise<unknown> {
    const file = import('./details/transaction-details.component');
    return this.dialogService.openDialog({
      component: file.then(({ TransactionDetailsComponent }) => TransactionDetailsComponent),
      componentProps: { transaction, providerMap: this.info()?.providerMap, ccy: this.ccy() },
      cssClass: 'custom-modal custom-modal_full-height',
    });
  }
}
