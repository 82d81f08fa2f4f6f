import { inject, Service, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject, Observable, Subject } from 'rxjs';
import { isOn, numberOf } from '../../platform/base/configuration/settings';
import { toDateLocale } from '../../platform/base/figures/local-time';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { operatorNow } from '../../platform/base/requests/operator-time';
import type {
  TransactionFilter,
  TransactionHistoryFilter,
  TransactionsInfo,
} from '../../platform/payments/transaction-records';
import { gameName } from './transaction-kind';

export interface TransactionOption {
  value: string;
  label: string;
}

/** What the player has changed. Each of the two filters reads its own fields. */
export interface TransactionFilterChange {
  accountType?: string;
  /** For pages with cursors. */
  timeValue?: string;
  /** For pages with numbers. */
  days?: string;
  transactionType?: string;
}

const cashAccount: TransactionOption = { value: 'INTERNET', label: 'tickets.accountTypeInternet' };
const bonusAccounts: TransactionOption[] = [
  { value: 'FB', label: 'sorvan.bonus' },
  { value: 'LOYALITY', label: 'tickets.accountTypeLoyalty' },
];
const periods: TransactionOption[] = [
  { value: '7', label: 'profile_t_history.seven_days' },
  { value: '30', label: 'profile_transactions.thirty_days' },
];
const transactionTypes: TransactionOption[] = [
  { value: 'A', label: 'global.all' },
  { value: 'T', label: 'profile_transactions.transfers' },
  { value: 'B', label: 'profile_transactions.bets' },
];

/**
 * Which transactions the player wants to see, and the last page of them. Operators have pages with numbers,
 * or pages that begin at a cursor: then there is no choice of types, but there can be one of months.
 */
@Service()
export class UserTransactionsStateService {
  private readonly translateService = inject(TranslateService);
  private readonly localeStateService = inject(LocaleStateService);
  readonly useTransactionHistory = isOn('useTransactionHistory');

  private readonly accountTypeOptions = signal<TransactionOption[]>([]);
  private readonly timeOptions = signal<TransactionOption[]>([]);
  private readonly transactionsTypeOptions = signal<TransactionOption[]>([]);

  private transactionFilter!: TransactionFilter;
  private transactionHistoryFilter!: TransactionHistoryFilter;
  private filterChanged!: BehaviorSubject<TransactionFilter>;
  private filterHistoryChanged!: BehaviorSubject<TransactionHistoryFilter>;

  private readonly transactionsInfo = new Subject<TransactionsInfo | null>();
  /** The last page that has arrived: its neighbours begin at its cursors. */
  private last: TransactionsInfo | null = null;

  /** Begins anew with the first page of the last seven days. */
  init(): void {
    const [accountType, timeValue] = [cashAccount.value, periods[0].value];
    const accountTypes = [cashAccount, ...(isOn('showFreeBet') ? bonusAccounts : [])];
    this.accountTypeOptions.set(this.getTranslatedFilterOptions(accountTypes));
    this.timeOptions.set([
      ...this.getTranslatedFilterOptions(periods),
      ...this.getMonthsOptions().map((month) => this.describeMonth(month)),
    ]);
    if (this.useTransactionHistory) {
      this.setTransactionHistoryFilter({ accountType, timeValue });
      this.filterHistoryChanged = new BehaviorSubject(this.transactionHistoryFilter);
    } else {
      this.transactionsTypeOptions.set(this.getTranslatedFilterOptions(transactionTypes));
      const transactionType = transactionTypes[0].value;
      this.setTransactionFilter({ accountType, days: timeValue, transactionType });
      this.filterChanged = new BehaviorSubject(this.transactionFilter);
    }
  }

  /** Each change leads to the first page. */
  updateFilter(change: TransactionFilterChange): void {
    if (this.useTransactionHistory) this.setTransactionHistoryFilter(change);
    else this.setTransactionFilter(change);
    this.publishFilter();
  }

  decreasePageNum(): void {
    this.turnPage(false);
  }

  increasePageNum(): void {
    this.turnPage(true);
  }

  /** Requests the page once more, also when the filter is still the same. */
  publishFilter(): void {
    if (this.useTransactionHistory) this.publishFilterHistoryChanged();
    else this.publishFilterChanged();
  }

  /** For pages with numbers, after the first `init`. */
  getFilterChangedAsObservable(): Observable<TransactionFilter> {
    return this.filterChanged.asObservable();
  }

  /** For pages with cursors, after the first `init`. */
  getFilterHistoryChangedAsObservable(): Observable<TransactionHistoryFilter> {
    return this.filterHistoryChanged.asObservable();
  }

  /** Each page that arrives from now on. */
  transactionsInfoSubjectAsObservable(): Observable<TransactionsInfo | null> {
    return this.transactionsInfo.asObservable();
  }

  publishTransactionsInfoSubject(info: TransactionsInfo | null): void {
    this.last = info;
    this.transactionsInfo.next(info);
  }

  getAccountTypeOptions(): TransactionOption[] {
    return this.accountTypeOptions();
  }

  getTimeOptions(): TransactionOption[] {
    return this.timeOptions();
  }

  getTransactionsTypeFilterOptions(): TransactionOption[] {
    return this.transactionsTypeOptions();
  }

  /** Offers the applications whose transactions the player has. */
  refillTransactionType({ transactionsWithCount }: TransactionsInfo): void {
    this.refill(
      transactionsWithCount?.providersInfoList?.map(
        (info) => info?.providerType && info.application,
      ),
    );
  }

  /** Offers the kinds of providers whose transactions the player has. */
  refillTransactionTypeGroupedByProviderSubtype({ providers }: TransactionsInfo): void {
    this.refill(providers);
  }

  /** With an incomplete list from the operator, the options stay as they were. */
  private refill(values: (string | undefined)[] | undefined): void {
    const isComplete = values?.every((value): value is string => Boolean(value));
    if (this.useTransactionHistory || !isComplete) return;
    const added = new Set(values);
    for (const { value } of transactionTypes) added.delete(value);
    this.transactionsTypeOptions.set([
      ...this.getTranslatedFilterOptions(transactionTypes),
      ...[...added].map((value) => ({ value, label: gameName(value, this.translateService) })),
    ]);
  }

  private turnPage(isNext: boolean): void {
    if (this.useTransactionHistory) {
      const cursor = isNext ? this.last?.startIdNext : this.last?.startIdPrevious;
      this.updateTransactionHistoryFilter({ startId: cursor ?? null, previousNext: isNext });
    } else {
      const { page } = this.transactionFilter;
      // Without a known number of pages the player stays where he is.
      const lastPage = this.last?.transactionFilterForm?.numOfPages ?? page;
      const wanted = isNext ? Math.min(page + 1, lastPage) : page - 1;
      this.updateTransactionFilter({ page: Math.max(wanted, 1) });
    }
    this.publishFilter();
  }

  private setTransactionHistoryFilter({ timeValue, accountType }: TransactionFilterChange): void {
    const isMonth = timeValue?.startsWith('month') ?? false;
    this.updateTransactionHistoryFilter({
      month: isMonth ? getMonthTransactionHistory(timeValue!) : null,
      transactionHistoryView: isMonth ? 'YEAR' : timeValue === '7' ? 'WEEK' : 'ALL',
      accountType: accountType || this.transactionHistoryFilter.accountType,
      startId: null,
      previousNext: null,
    });
  }

  private setTransactionFilter({ days, accountType, transactionType }: TransactionFilterChange) {
    const current = this.transactionFilter;
    this.updateTransactionFilter({
      page: 1,
      days: days || current.days,
      accountType: accountType || current.accountType,
      transactionType: transactionType || current.transactionType,
    });
  }

  /** A filter that was published stays as it was. */
  private updateTransactionHistoryFilter(change: Partial<TransactionHistoryFilter>): void {
    this.transactionHistoryFilter = { ...this.transactionHistoryFilter, ...change };
  }

  private updateTransactionFilter(change: Partial<TransactionFilter>): void {
    this.transactionFilter = { ...this.transactionFilter, ...change };
  }

  private publishFilterHistoryChanged(): void {
    this.filterHistoryChanged.next(this.transactionHistoryFilter);
  }

  private publishFilterChanged(): void {
    this.filterChanged.next(this.transactionFilter);
  }

  private getTranslatedFilterOptions(options: TransactionOption[]): TransactionOption[] {
    return options.map(({ value, label }) => ({
      value,
      label: this.translateService.instant(label) as string,
    }));
  }

  /** The first days of the months that can be chosen, the current one first. */
  private getMonthsOptions(): Date[] {
    const count = numberOf('numberOfMonthsInFilter') ?? 0;
    if (!this.useTransactionHistory || !(count > 0)) return [];
    const now = new Date(operatorNow());
    return Array.from(
      { length: Math.ceil(count) },
      (_, place) => new Date(now.getFullYear(), now.getMonth() - place),
    );
  }

  private describeMonth(month: Date): TransactionOption {
    const locale = toDateLocale(this.localeStateService.getLocale());
    const name = month.toLocaleDateString(locale, { month: 'long' });
    return { value: `month#${String(month)}`, label: `${name} ${month.getFullYear()}` };
  }
}

/** 202610 for a day in October 2026. */
function getMonthTransactionHistory(timeValue: string): number {
  const month = new Date(timeValue.split('#')[1]);
  return month.getFullYear() * 100 + month.getMonth() + 1;
}
