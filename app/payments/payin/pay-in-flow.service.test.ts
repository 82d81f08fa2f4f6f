import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import type { PayInReply } from '../../platform/payments/deposit-records';
import { PayInOutcome, PayInsService } from '../../platform/payments/pay-ins.service';
import { providePlatform } from '../../platform/platform.fixture';
import { PayInResultsService } from './pay-in-results.service';
import { PayInAnswer, PayInFlowService } from './pay-in-flow.service';

const replyOf = (ovixResponseStatus: 'OK' | 'ERROR') =>
  ({ ovixResponseStatus, message: '' }) as PayInReply;

it.each([
  { provider: 'OK', operator: 'OK', corrected: 0 },
  { provider: 'OK', operator: 'ERROR', corrected: 1 },
  { provider: 'ERROR', operator: 'OK', corrected: 1 },
] as const)(
  'corrects "$provider" of the card fields when the operator says "$operator"',
  async ({ provider, operator, corrected }) => {
    const outcomes = new Subject<PayInOutcome>();
    const answers = new Subject<PayInAnswer>();
    const tell = vi.fn(async () => undefined);
    TestBed.configureTestingModule({
      providers: [
        providePlatform(),
        provideTranslateService(),
        {
          provide: PayInsService,
          useValue: {
            start: (_note: unknown, send: (id: string) => Subject<unknown>) => {
              send('id').subscribe();
              return outcomes;
            },
          },
        },
        { provide: PayInResultsService, useValue: { tell, told: new Subject() } },
      ],
    });
    const show = vi.fn(async () => undefined);
    const seen = vi.fn();
    TestBed.inject(PayInFlowService).pay(
      { method: 'monri', amount: 100, send: () => answers },
      { destroyRef: TestBed.inject(DestroyRef), release: vi.fn(), empty: vi.fn(), show },
    );

    answers.next(() => ({ result: Promise.resolve(replyOf(provider)) }));
    await vi.waitFor(() => expect(show).toHaveBeenCalledWith(replyOf(provider)));
    outcomes.next({
      id: 'id',
      result: replyOf(operator),
      seen,
      note: { method: 'monri', amount: 100 },
    });

    await vi.waitFor(() => expect(seen).toHaveBeenCalled());
    expect(tell).toHaveBeenCalledTimes(corrected);
  },
);
