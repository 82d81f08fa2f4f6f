import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { FilterChoiceComponent } from '../../shared/filter-bar/filter-choice.component';
import { PagerComponent } from '../../shared/filter-bar/pager.component';
import { TransactionOption, UserTransactionsStateService } from './user-transactions-state.service';

type Field = 'days' | 'accountType' | 'transactionType';

interface Choice {
  field: Field;
  caption: string;
  options: TransactionOption[];
  selected: string | undefined;
  /** On which the list opens. */
  side: 'left' | 'right';
}

/** Chooses which transactions are listed, and turns the pages. */
@Component({
  selector: 'tq-user-transactions-filter',
  templateUrl: './user-transactions-filter.component.html',
  styleUrls: ['../../shared/filter-bar/filter-bar.css', './user-transactions-filter.component.css'],
  imports: [FilterChoiceComponent, PagerComponent],
})
export class UserTransactionsFilterComponent {
  private readonly stateService = inject(UserTransactionsStateService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly useTransactionHistory = this.stateService.useTransactionHistory;

  private readonly transactionsFilter = this.useTransactionHistory
    ? toSignal(this.stateService.getFilterHistoryChangedAsObservable(), { requireSync: true })
    : toSignal(this.stateService.getFilterChangedAsObservable(), { requireSync: true });
  /** The last page that has arrived. While a later one fails, this one stays on the screen. */
  private readonly info = toSignal(
    this.stateService.transactionsInfoSubjectAsObservable().pipe(filter((info) => info !== null)),
  );
  /**
   * The player has changed the filter, and its first page is still on its way. The number of pages and the
   * cursors are those of the old filter, so he cannot turn the pages yet.
   */
  protected readonly isChanging = linkedSignal({ source: this.info, computation: () => false });
  private readonly localTimeFilterState = signal('7');
  /**
   * The labels of the chosen options. The operator may stop offering an option, but it still decides what
   * the list shows.
   */
  protected readonly selectedLabels = signal<Partial<Record<Field, string>>>({});

  protected readonly hasButtons = computed(() => this.viewTypeService.isViewTypeDesktop());
  protected readonly choices = computed(() => {
    const [account, period, type] = [this.account(), this.period(), this.type()];
    const choices = this.hasButtons() ? [account, period] : [period, account];
    return (this.useTransactionHistory ? choices : [...choices, type]).filter(
      ({ options }) => options.length > 1,
    );
  });
  protected readonly pages = computed(() => {
    const current = this.transactionsFilter();
    const { hasNext = false, hasPrevious = false, transactionFilterForm } = this.info() ?? {};
    if (!('page' in current)) {
      return { hasNewer: hasPrevious, hasOlder: hasNext, areSeveral: hasNext || hasPrevious };
    }
    const numOfPages = transactionFilterForm?.numOfPages ?? 0;
    return {
      hasNewer: current.page !== 1,
      hasOlder: current.page !== numOfPages,
      areSeveral: numOfPages > 1,
    };
  });

  protected updateFilter({ field }: Choice, { value, label }: TransactionOption): void {
    this.selectedLabels.update((labels) => ({ ...labels, [field]: label }));
    if (field === 'days') this.localTimeFilterState.set(value);
    this.isChanging.set(true);
    // With cursors, the period is lost unless each change names it again.
    this.stateService.updateFilter({ timeValue: this.localTimeFilterState(), [field]: value });
  }

  protected decreasePageNum(): void {
    this.stateService.decreasePageNum();
  }

  protected increasePageNum(): void {
    this.stateService.increasePageNum();
  }

  private account(): Choice {
    return {
      field: 'accountType',
      caption: 'transaction-typefilter',
      options: this.stateService.getAccountTypeOptions(),
      selected: this.transactionsFilter().accountType,
      side: 'right',
    };
  }

  private period(): Choice {
    const current = this.transactionsFilter();
    return {
      field: 'days',
      caption: 'global.time',
      options: this.stateService.getTimeOptions(),
      // With cursors, the list that opens on the phone marks no period.
      selected: this.hasButtons()
        ? this.localTimeFilterState()
        : 'days' in current
          ? current.days
          : undefined,
      side: 'left',
    };
  }

  private type(): Choice {
    const current = this.transactionsFilter();
    return {
      field: 'transactionType',
      caption: 'transaction-product-filter',
      options: this.stateService.getTransactionsTypeFilterOptions(),
      selected: 'transactionType' in current ? current.transactionType : undefined,
      side: 'left',
    };
  }
}
