import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { of } from 'rxjs';
import { UserService } from '../../../platform/account/user.service';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import type { NsoftBet, Transaction } from '../../../platform/payments/transaction-records';
import { providePlatform } from '../../../platform/platform.fixture';
import { TransactionDetailsComponent } from './transaction-details.component';

/** Opens the dialog. Without a translation, each text is its key. */
async function show(fields: Partial<Transaction>) {
  TestBed.configureTestingModule({
    providers: [
      ...providePlatform(),
      { provide: IonModalToken, useValue: {} },
      { provide: UserService, useValue: { getUserAccountInfo: () => of({ userUuid: 'ana' }) } },
    ],
  });
  const fixture = TestBed.createComponent(TransactionDetailsComponent);
  const transaction: Transaction = {
    transactionId: 1,
    transactionDate: 0,
    transactionType: 'IN',
    amount: 0,
    ...fields,
  };
  fixture.componentRef.setInput('transaction', transaction);
  fixture.componentRef.setInput('ccy', 'RSD');
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const texts = (selector: string) =>
    [...element.querySelectorAll(selector)].map(({ textContent }) =>
      textContent.replace(/\s+/g, ' ').trim(),
    );
  const marks = () => [...element.querySelectorAll('[role=img]')].map((mark) => mark.ariaLabel);
  return { fixture, texts, marks };
}

const [payIn, payOut] = ['profile_t_history.payin', 'global.withdraw'];

it.each<{ name: string; fields: Partial<Transaction>; kinds: string[]; values: string[] }>([
  {
    name: 'the win of a game',
    fields: { transactionType: 'WIN', reservationType: 'IN', amount: 150 },
    kinds: ['l_transaction.type.BET / WIN', 'transaction.type.BET'],
    values: [payOut, '0.00', '150.00'],
  },
  {
    name: 'the stake of a game',
    fields: { transactionType: 'BET', reservationType: 'OUT', amount: 20 },
    kinds: ['l_transaction.type.BET / BET', 'transaction.type.BET'],
    values: [payIn, '20.00', '0.00'],
  },
  {
    name: 'a bonus',
    fields: { transactionType: 'BON', reservationType: 'IN', amount: 500.5 },
    kinds: ['l_transaction.type.T / BON', 'transaction.type.T'],
    values: [payIn, '500.50', '0.00'],
  },
  {
    name: 'a payout',
    fields: { transactionType: 'OUT', reservationType: 'OUT', amount: 500 },
    kinds: ['l_transaction.type.T / OUT', 'transaction.type.T'],
    values: [payOut, '0.00', '500.00'],
  },
  {
    name: 'the money of a cancelled withdrawal',
    fields: { transactionType: 'BACK', reservationType: 'IN', amount: 500 },
    kinds: ['l_transaction.type.BACK', 'transaction.type.BACK'],
    values: ['transaction.type.BACK'],
  },
  {
    name: 'the stake of a cancelled ticket',
    fields: { transactionType: 'STAKE_BACK', reservationType: 'IN', amount: 300 },
    kinds: ['l_transaction.type.STAKE_BACK', 'transaction.type.STAKE_BACK'],
    values: ['transaction.type.STAKE_BACK'],
  },
  {
    name: 'a round of a game without a name',
    fields: {
      transactionType: 'WT',
      transactionSubType: 'BET',
      reservationType: 'OUT',
      amount: 40,
      applicationName: '',
      application: 'slots',
    },
    kinds: ['BET', 'Slots'],
    values: [payIn, '40.00', '0.00'],
  },
  {
    name: 'an error',
    fields: { transactionType: 'ERR', amount: 40 },
    kinds: ['', ''],
    values: ['', '', ''],
  },
])('describes $name', async ({ fields, kinds, values }) => {
  const { texts } = await show(fields);

  const [head] = texts('.moment');
  expect([head.split(' • ')[2] ?? '', texts('.sum div')[0]]).toEqual(kinds);
  expect(texts('.sum b')).toEqual([`${fields.amount}RSD`]);
  expect(texts('dd')).toEqual(values);
});

it('shows the bets of a provider with their results', async () => {
  GlobalConfig.icParams['luckySixTicketDetailsUrl'] = 'on';
  const { fixture, texts, marks } = await show({
    transactionType: 'WIN',
    reservationType: 'IN',
    provider: 'NS7',
    externalTicketId: '7',
  });
  const bets: NsoftBet[] = [
    { status: 'Won_overdue', type: 'Colour', typeId: 9, value: '3' },
    { status: 'In_play', type: 'Ball', typeId: 1, value: '3' },
    { status: 'Moved', type: 'Sum', value: '3' },
  ];

  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith('/nsoft-tickets/7'))
    .flush([{ product: 'NextSix', payment: 0, bets }]);
  await fixture.whenStable();

  expect(texts('.bet b')).toEqual(['ticket_status.eTicket.ns7.nextsix.value3 3', '3', '3']);
  expect(marks()).toEqual(['played_ticket.pick_won', 'played_ticket.pick_open']);
  expect(texts('dd')).toEqual([payOut, '', '0.00']);
});
