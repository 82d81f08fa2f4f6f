import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import type { Transaction, TransactionsInfo } from '../../platform/payments/transaction-records';
import { providePlatform } from '../../platform/platform.fixture';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { TicketDialogService } from '../../shared/player/ticket-dialog.service';
import { UserTransactionsStateService } from './user-transactions-state.service';
import { UserTransactionsComponent } from './user-transactions.component';

const transaction = (fields: Partial<Transaction> = {}): Transaction => ({
  transactionId: '1',
  transactionDate: new Date(2026, 11, 31, 9, 5).getTime(),
  transactionType: 'IN',
  reservationType: 'IN',
  amount: 1234.5,
  ...fields,
});

const page = (...transactions: Transaction[]): TransactionsInfo => ({
  transactionsWithCount: { transactions },
  transactionFilterForm: { numOfPages: 3 },
  ccy: 'RSD',
  providerMap: { NETENT: 'SLOTS' },
});

async function showTransactions({ isPhone = false } = {}) {
  const openTicket = vi.fn(() => Promise.resolve());
  /** Dialogs with options close with the first one, the others with nothing that matters. */
  const openDialog = vi.fn(() =>
    Promise.resolve({ onDidDismiss: () => Promise.resolve({ data: '7' }) }),
  );
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      { provide: TicketDialogService, useValue: { open: openTicket } },
      { provide: DialogService, useValue: { openDialog } },
    ],
  });
  vi.spyOn(TestBed.inject(ViewTypeService), 'isViewTypeDesktop').mockReturnValue(!isPhone);
  TestBed.inject(AuthStateService).start({ token: 'T', utkn: 'T', remembered: true });
  const fixture = TestBed.createComponent(UserTransactionsComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const http = TestBed.inject(HttpTestingController);
  return {
    element,
    openTicket,
    openDialog,
    settled: () => fixture.whenStable(),
    show: (isShown: boolean) => fixture.componentRef.setInput('loadTransactions', isShown),
    state: TestBed.inject(UserTransactionsStateService),
    /** The requests that nobody has cancelled. */
    requests: () =>
      http
        .match(({ url }) => url.includes('/payments/transactions/'))
        .filter(({ cancelled }) => !cancelled),
    text: () => element.textContent.replace(/\s+/g, ' '),
  };
}

describe('the list of transactions', () => {
  afterEach(() => {
    GlobalConfig.icParams = {};
    TestBed.inject(AuthStateService).end();
  });

  it('shows the answer to the newest filter, and says "none" only after an answer without any', async () => {
    const { requests, settled, state, text } = await showTransactions();
    const [first] = requests();
    expect(text()).not.toContain('no_transactions_filter');

    state.updateFilter({ days: '30' });
    expect(first.cancelled).toBe(true);
    requests()[0].flush(page());
    await settled();
    expect(text()).toContain('no_transactions_filter');
  });

  it('loads the page again when the player comes back to it', async () => {
    const { requests, settled, show } = await showTransactions();
    show(true);
    await settled();
    expect(requests()).toHaveLength(1);

    show(false);
    await settled();
    expect(requests()).toHaveLength(0);
    show(true);
    await settled();
    expect(requests()).toHaveLength(1);
  });

  it('says when a page does not load, keeps the last one, and tries again', async () => {
    const { element, requests, settled, state, text } = await showTransactions();
    requests()[0].flush(page(transaction({ amount: 47.11 })));
    state.increasePageNum();
    requests()[0].flush(null, { status: 500, statusText: 'Error' });
    await settled();

    expect(text()).toContain('transactions.not_loaded');
    expect(text()).toContain('47.11');
    element.querySelector<HTMLElement>('tq-not-loaded button')!.click();
    const [again] = requests();
    expect(again.request.params.get('page')).toBe('2');
    again.flush(page(transaction({ amount: 47.12 })));
    await settled();
    expect(text()).not.toContain('transactions.not_loaded');
    expect(text()).toContain('47.12');
  });

  it('turns no page while the first one of a changed filter is on its way', async () => {
    const { element, requests, settled } = await showTransactions();
    const older = () => element.querySelector<HTMLButtonElement>('tq-pager button:last-child')!;
    requests()[0].flush(page(transaction()));
    await settled();
    expect(older().disabled).toBe(false);

    element.querySelector<HTMLElement>('tq-filter-choice.days button')!.click();
    await settled();
    expect(older().disabled).toBe(true);
    requests()[0].flush(page(transaction()));
    await settled();
    expect(older().disabled).toBe(false);
  });

  it.each<{ row: Partial<Transaction>; text: string }>([
    { row: {}, text: 'transaction.type.T IN 1,234.50RSD' },
    {
      row: { transactionType: 'WIN', amount: 0.5 },
      text: 'transaction.type.BET WIN 0.50RSD',
    },
    { row: { transactionType: 'ERR' }, text: '1,234.50RSD' },
    {
      row: { transactionType: 'OUT', reservationType: 'HOLD' },
      text: 'transaction.type.T OUT',
    },
    {
      row: { transactionType: 'WT', transactionSubType: 'BET', applicationName: 'Sevens' },
      text: 'Sevens BET 1,234.50RSD',
    },
    { row: { transactionType: 'JACKPOT' }, text: 'transaction.type.T JACKPOT 1,234.50RSD' },
    { row: { transactionType: 'WT', provider: 'NETENT' }, text: 'Slots 1,234.50RSD' },
    { row: { transactionType: 'WT', provider: 'NEW-GAMES' }, text: 'New games 1,234.50RSD' },
    { row: { transactionType: 'WT', provider: 'KANTOSEL' }, text: '1,234.50RSD' },
  ])('describes $row', async ({ row, text }) => {
    const { element, requests, settled } = await showTransactions();
    requests()[0].flush(page(transaction(row)));
    await settled();

    const cells = [...element.querySelectorAll('td')].map((cell) => cell.textContent.trim());
    expect(cells.filter(Boolean).join(' ').replace(/\s+/g, ' ')).toBe(`31/12/2026 | 09:05 ${text}`);
  });

  it.each<{ row: Partial<Transaction>; name: string }>([
    { row: {}, name: 'Pay-in' },
    {
      row: { transactionType: 'WT', transactionSubType: 'WIN', applicationName: 'Sevens' },
      name: 'Sevens',
    },
    { row: { transactionType: 'JACKPOT' }, name: 'transaction.type.T' },
  ])('names $row "$name" on the phone', async ({ row, name }) => {
    const { element, requests, settled } = await showTransactions({ isPhone: true });
    const words = { 'transactions.move.IN': 'Pay-in', 'transactions.move.WIN': 'Win' };
    TestBed.inject(TranslateService).setTranslation('en', words);
    TestBed.inject(TranslateService).use('en');
    requests()[0].flush(page(transaction(row)));
    await settled();

    expect(element.querySelector('.card .kind')?.textContent.trim()).toBe(name);
  });

  it('opens the ticket of a line or its details, once for a double tap', async () => {
    const { element, openDialog, openTicket, requests, settled } = await showTransactions();
    requests()[0].flush(
      page(transaction({ ticketUUID: 'U' }), transaction({ transactionId: '2' })),
    );
    await settled();
    const [ticket, other] = element.querySelectorAll<HTMLElement>('td button');

    ticket.click();
    ticket.click();
    await settled();
    expect(openTicket.mock.calls).toEqual([['U']]);
    expect(openDialog).not.toHaveBeenCalled();
    other.click();
    other.click();
    expect(openDialog).toHaveBeenCalledTimes(1);
    expect(openTicket).toHaveBeenCalledTimes(1);
  });
});
