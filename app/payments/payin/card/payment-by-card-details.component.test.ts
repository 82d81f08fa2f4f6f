import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import { UserService } from '../../../platform/account/user.service';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import type { DepositRequest } from '../../../platform/payments/deposit-records';
import { PaymentByCardDetailsComponent } from './payment-by-card-details.component';

const { icParams } = GlobalConfig;
afterEach(() => {
  GlobalConfig.icParams = icParams;
});

/** The facts that the player reads, by the keys of their labels. */
async function factsOf(depositRequest: DepositRequest | null, player = of({ firstname: 'Ana' })) {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: UserService, useValue: { getUserDetailsForm: () => player } },
    ],
  });
  const fixture = TestBed.createComponent(PaymentByCardDetailsComponent);
  fixture.componentRef.setInput('depositRequest', depositRequest);
  await fixture.whenStable();
  const rows = (fixture.nativeElement as HTMLElement).querySelectorAll('dl > div');
  return Object.fromEntries(
    [...rows].map((row) => [...row.children].map((part) => part.textContent)),
  ) as Record<string, string>;
}

it('shows what is known about a deposit, and leaves out the rest of the transaction', async () => {
  GlobalConfig.icParams = { merchant_address: 'Sava Centar;11070 Beograd;Srbija' };

  const facts = await factsOf({
    uuid: 'a1',
    amount: 100.5,
    currency: { ccy: 'din' },
    transId: '7',
  });

  expect(facts).toMatchObject({
    'payment.orderID:': 'a1',
    'global.amount:': '100.50',
    'registration.dialog.currency:': 'RSD',
    'payment.transactionId:': '7',
    'l_help.contact.name:': 'Ana',
    'global.address:': 'Sava Centar\n11070 Beograd\nSrbija',
  });
  expect(facts).not.toHaveProperty('payment.Response:');
});

it('shows a currency that is a text as it is, also when the player cannot be read', async () => {
  const facts = await factsOf(
    { currency: 'din' },
    throwError(() => new Error('No answer')),
  );

  expect(facts).toMatchObject({
    'registration.dialog.currency:': 'din',
    'l_help.contact.name:': '',
  });
});

it('shows no facts without a deposit', async () => {
  expect(await factsOf(null)).toEqual({});
});
