/*
 * Tests the state service in both of its modes, with numbered pages and with cursors. Each test
 * starts a service with its own settings and collects the filters it publishes, then compares the
 * newest one after a change of filter or page. The choice of transaction types is tested through
 * the options that are left after each refill.
 */
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import type { TransactionsInfo } from '../../platform/payments/transaction-records';
import { providePlatform } from '../../platform/platform.fixture';
import { UserTransactionsStateService } from './user-transactions-state.service';

/**
 * The order matters: the service reads its mode while it is constructed, so the settings come
 * first, and init creates the subject that is subscribed to afterwards. That subject replays its
 * current value, so filters already holds the starting filter.
 */
function begin(icParams: Record<string, string> = {}) {
  GlobalConfig.icParams = icParams;
  TestBed.configureTestingModule({ providers: [providePlatform()] });
  const service = TestBed.inject(UserTransactionsStateService);
  service.init();
  const filters: object[] = [];
  const stream: Observable<object> = service.useTransactionHistory
    ? service.getFilterHistoryChangedAsObservable()
    : service.getFilterChangedAsObservable();
  stream.subscribe((filter) => filters.push(filter));
  return { service, filters };
}

const valuesOf = (options: { value: string }[]) => options.map(({ value }) => value);

describe('the state of the transactions', () => {
  // Settings and clock are global and would otherwise leak into the next test.
  afterEach(() => {
    GlobalConfig.icParams = {};
    vi.useRealTimers();
  });

  it('turns numbered pages within their number, and each change leads to the first one', () => {
    const { service, filters } = begin();
    const pageOf = (step: () => void) => {
      step();
      return (filters.at(-1) as { page: number }).page;
    };
    const [next, previous] = [() => service.increasePageNum(), () => service.decreasePageNum()];

    const start = { page: 1, days: '7', accountType: 'INTERNET', transactionType: 'A' };
    expect(filters).toEqual([start]);
    // No page has arrived, so the number of pages is unknown and the current page counts as the
    // last.
    expect(pageOf(next)).toBe(1);
    service.publishTransactionsInfoSubject({ transactionFilterForm: { numOfPages: 2 } });
    // Both ends hold: from page 2 of 2, next gives min(3, 2) = 2, and from page 1, previous gives
    // max(0, 1) = 1.
    expect([next, next, previous, previous, next].map(pageOf)).toEqual([2, 2, 1, 1, 2]);
    service.publishTransactionsInfoSubject(null);
    // Null wipes the known number of pages, so the player stays on page 2.
    expect(pageOf(next)).toBe(2);

    // Numbered pages read days and ignore timeValue. The second change keeps the 30 days, and both
    // lead back from page 2 to page 1.
    service.updateFilter({ days: '30', timeValue: '7' });
    service.updateFilter({ transactionType: 'slots' });
    expect(filters.at(-1)).toEqual({ ...start, days: '30', transactionType: 'slots' });
  });

  it('turns pages with the cursors of the last one, in the chosen month', () => {
    // The 31st is the hard case: one day 31 counted back two months would be 31 November, which
    // rolls over to December. The service builds first days of months instead.
    vi.useFakeTimers({ now: new Date(2027, 0, 31, 12) });
    const { service, filters } = begin({
      useTransactionHistory: 'true',
      numberOfMonthsInFilter: '3',
    });
    const start = {
      month: null,
      transactionHistoryView: 'WEEK',
      accountType: 'INTERNET',
      startId: null,
      previousNext: null,
    };
    const periods = service.getTimeOptions();
    expect(filters).toEqual([start]);
    // The first two options are the periods of 7 and 30 days; the months follow.
    expect(periods.slice(2).map(({ label }) => label)).toEqual([
      'januar 2027',
      'decembar 2026',
      'novembar 2026',
    ]);

    service.updateFilter({ timeValue: periods[3].value });
    // Year times 100 plus the month: 2026 * 100 + 12.
    const december = { ...start, transactionHistoryView: 'YEAR', month: 202612 };
    expect(filters.at(-1)).toEqual(december);
    service.publishTransactionsInfoSubject({ startIdPrevious: 'P', startIdNext: 'N' });
    service.increasePageNum();
    expect(filters.at(-1)).toEqual({ ...december, startId: 'N', previousNext: true });
    // No new page has arrived in between, so the cursor still comes from the same one.
    service.decreasePageNum();
    expect(filters.at(-1)).toEqual({ ...december, startId: 'P', previousNext: false });

    service.updateFilter({ timeValue: '30', accountType: 'FB' });
    // A period that is no month clears the month, and the change drops the cursor.
    expect(filters.at(-1)).toEqual({ ...start, transactionHistoryView: 'ALL', accountType: 'FB' });
  });

  it('offers the applications of the last page, unless one of them is incomplete', () => {
    const { service } = begin();
    const offer = (...applications: string[]) => {
      const providersInfoList = applications.map((application) => ({
        providerType: 'P',
        application,
      }));
      service.refillTransactionType({ transactionsWithCount: { providersInfoList } });
      return valuesOf(service.getTransactionsTypeFilterOptions());
    };

    // The repeated slots is offered once, and B is not added again because it is among the fixed
    // types.
    expect(offer('slots', 'B', 'slots', 'e-keno')).toEqual(['A', 'T', 'B', 'slots', 'e-keno']);
    // One empty application makes the whole list incomplete, so bingo is not offered either.
    expect(offer('bingo', '')).toEqual(['A', 'T', 'B', 'slots', 'e-keno']);
    // An empty list counts as complete and leaves just the fixed types.
    expect(offer()).toEqual(['A', 'T', 'B']);
    const grouped: TransactionsInfo = { providers: ['SLOTS', 'VIRTUAL'] };
    service.refillTransactionTypeGroupedByProviderSubtype(grouped);
    // Without any list the options stay, so the providers set just before are still there.
    service.refillTransactionType({});
    expect(valuesOf(service.getTransactionsTypeFilterOptions()).slice(3)).toEqual(
      grouped.providers,
    );
  });
});
