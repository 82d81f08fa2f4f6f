import { Component, effect, inject, input, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defaultIfEmpty, Observable, switchMap, take } from 'rxjs';
import { isOn, textOf } from '../../platform/base/configuration/settings';
import type { TransactionsInfo } from '../../platform/payments/transaction-records';
import { UserTransactionsService } from '../../platform/payments/user-transactions.service';
import { NotLoadedComponent } from '../../shared/not-loaded/not-loaded.component';
import { TransactionsAccordionListComponent } from './transactions-accordion-list.component';
import { UserTransactionsFilterComponent } from './user-transactions-filter.component';
import { UserTransactionsStateService } from './user-transactions-state.service';

/** Everything that has moved on the player's accounts, newest first, page by page. */
@Component({
  selector: 'tq-user-transactions',
  templateUrl: './user-transactions.component.html',
  styleUrl: './user-transactions.component.css',
  imports: [
    NotLoadedComponent,
    TransactionsAccordionListComponent,
    UserTransactionsFilterComponent,
  ],
})
export class UserTransactionsComponent {
  private readonly userTransactionsService = inject(UserTransactionsService);
  private readonly stateService = inject(UserTransactionsStateService);
  private readonly groupByProviderSubType = isOn('groupByProviderSubType');

  /** True while the page is shown. */
  readonly loadTransactions = input(false);

  protected readonly loading = signal(true);
  protected readonly hasFailed = signal(false);
  /** From the first page on there are rows to show while another one loads. */
  protected readonly hasRows = signal(false);
  protected readonly placeholders = [1, 2, 3, 4, 5, 6];

  constructor() {
    this.stateService.init();
    this.onFilterChanged()
      .pipe(takeUntilDestroyed())
      .subscribe((reply) => this.handleFilterChanged(reply));
    this.prepareProviderTickets();
    this.renewOnReturn();
  }

  protected retry(): void {
    this.stateService.publishFilter();
  }

  /** The answers to the newest filter. `switchMap` drops those to older ones. */
  private onFilterChanged(): Observable<TransactionsInfo | null> {
    const service = this.userTransactionsService;
    return this.stateService.useTransactionHistory
      ? this.stateService
          .getFilterHistoryChangedAsObservable()
          .pipe(
            switchMap((filter) => this.request(service.getFilteredUserTransactionHistory(filter))),
          )
      : this.stateService
          .getFilterChangedAsObservable()
          .pipe(switchMap((filter) => this.request(service.getFilteredUserTransaction(filter))));
  }

  private request(page: Observable<TransactionsInfo | null>): Observable<TransactionsInfo | null> {
    this.loading.set(true);
    return page.pipe(take(1), defaultIfEmpty(null));
  }

  private handleFilterChanged(reply: TransactionsInfo | null): void {
    this.loading.set(false);
    this.hasFailed.set(reply === null);
    if (reply) {
      this.hasRows.set(true);
      reply.transactionsWithCount?.transactions?.forEach((transaction, place) => {
        transaction.id = String(place);
      });
      // The filter reads the new options as soon as the page is published.
      if (this.groupByProviderSubType) {
        this.stateService.refillTransactionTypeGroupedByProviderSubtype(reply);
      } else this.stateService.refillTransactionType(reply);
    }
    // The cursors of the last page stay good when the next one fails, but the number of pages may not.
    if (reply || !this.stateService.useTransactionHistory) {
      this.stateService.publishTransactionsInfoSubject(reply);
    }
  }

  /** The page stays alive while the player is elsewhere, and money may have moved there. */
  private renewOnReturn(): void {
    let wasShown = false;
    effect(() => {
      if (!this.loadTransactions()) return;
      if (wasShown) untracked(() => this.retry());
      wasShown = true;
    });
  }

  private prepareProviderTickets(): void {
    if (!textOf('luckySixTicketDetailsUrl')) return;
    effect(() => {
      if (this.loadTransactions()) untracked(() => this.userTransactionsService.getNSoftKey());
    });
  }
}
