/*
 * Checks in which order a card payment frees the form, empties it, shows the result and marks it
 * as seen. The helper `pay` replaces the services around the payment with subjects and notes, so a
 * test plays the provider through `answers`, the operator through `outcomes` and the later message
 * through `told`. Each test then compares the recorded steps. Time is faked, so waits of many
 * seconds pass at once.
 */
import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { firstValueFrom, Subject } from 'rxjs';
import { stillOpen } from '../../../platform/money/movement';
import type { PayInReply } from '../../../platform/payments/deposit-records';
import { PayInOutcome, PayInsService } from '../../../platform/payments/pay-ins.service';
import { PaymentNoticesService } from '../../notices/payment-notices.service';
import { PayInResultsService } from '../pay-in-results.service';
import { CardAnswer, CardPaymentsService } from './card-payments.service';

const paid: PayInReply = { ovixResponseStatus: 'OK', message: '', data: { amount: 500 } };
const refused: PayInReply = { ovixResponseStatus: 'ERROR', message: 'Blocked' };
/**
 * Moves no time, but lets pending promise callbacks run, such as the one that marks an outcome as
 * seen after the form has shown it.
 */
const afterwards = () => vi.advanceTimersByTimeAsync(0);

// The payment sets its patience timer as soon as it starts, so the fake clock must be in place
// before `pay` is called.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Pays from a form. `steps` lists what the form and the player hear. */
function pay() {
  const steps: string[] = [];
  const answers = new Subject<CardAnswer>();
  const outcomes = new Subject<PayInOutcome>();
  const told = new Subject<PayInOutcome>();
  const note = (step: string) => () => void steps.push(step);
  const outcome = (result: PayInReply): PayInOutcome => ({
    id: 'a1',
    result,
    note: { method: 'monri', amount: 500 },
    seen: note('seen'),
  });
  // Stands in for the money journal: it sends at once under the id 'a1' and turns a final answer
  // into an outcome. An answer that is still open yields none, so the test must send the outcome
  // itself.
  const start: PayInsService['start'] = (_note, send) => {
    send('a1').subscribe((answer) => answer !== stillOpen && outcomes.next(outcome(answer)));
    return outcomes;
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: PayInsService, useValue: { start } },
      { provide: PayInResultsService, useValue: { told, tell: note('told by message') } },
      { provide: PaymentNoticesService, useValue: { askForPatience: note('asked for patience') } },
    ],
  });
  TestBed.inject(CardPaymentsService).pay(
    { method: 'monri', amount: 500, send: () => answers },
    {
      destroyRef: TestBed.inject(DestroyRef),
      release: note('free'),
      empty: note('emptied'),
      show: ({ ovixResponseStatus }) => Promise.resolve(note(`shown: ${ovixResponseStatus}`)()),
    },
  );
  return { steps, answers, outcomes, outcome, told };
}

it.each([
  { name: 'a paid card', result: paid, expected: ['free', 'emptied', 'shown: OK', 'seen'] },
  { name: 'a refused card', result: refused, expected: ['free', 'shown: ERROR', 'seen'] },
])('empties the form only after success: $name', async ({ result, expected }) => {
  const { steps, answers } = pay();

  answers.next(result);
  await afterwards();

  expect(steps).toEqual(expected);
});

it('only frees the form when nothing was sent', async () => {
  const { steps, outcomes } = pay();

  // Completing without an outcome means that nothing was sent. Freeing the form also clears the
  // patience timer, so a further minute adds no step.
  outcomes.complete();
  await vi.advanceTimersByTimeAsync(60_000);

  expect(steps).toEqual(['free']);
});

it('keeps the form while the answer is late, and empties it when the payment has succeeded', async () => {
  const { steps, outcomes, outcome, told } = pay();

  await vi.advanceTimersByTimeAsync(20_000);
  expect(steps).toEqual(['free', 'asked for patience']);
  // The payment no longer listens to the journal here, so only `told` can still empty the form.
  expect(outcomes.observed).toBe(false);
  // The id differs from 'a1', so this success must leave the form alone.
  told.next({ ...outcome(paid), id: 'another payment' });
  told.next(outcome(paid));

  expect(steps.slice(2)).toEqual(['emptied']);
});

it('hands over to the service for results when the player comes back from a card page', async () => {
  const { steps, answers, outcomes, outcome, told } = pay();
  const page = new Subject<void>();

  // A function as answer leads the player to a card page and stops the patience timer, which is
  // why a minute passes without any step.
  answers.next(() => ({ left: firstValueFrom(page) }));
  // On a card page the player takes the time that he needs.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(steps).toEqual([]);
  page.next();
  await afterwards();
  expect(outcomes.observed).toBe(false);
  told.next(outcome(refused));

  // The refused result arrives through the service for results, so the form is neither emptied nor
  // asked to show it.
  expect(steps).toEqual(['free']);
});

it('shows the result once when the provider tells it in the form, and the operator a moment earlier', async () => {
  const { steps, answers, outcomes, outcome } = pay();
  const provider = new Subject<PayInReply>();

  answers.next(() => ({ result: firstValueFrom(provider) }));
  outcomes.next(outcome(paid));
  // The operator's outcome waits up to 3000 ms for the provider. After 500 ms the provider's
  // answer is shown, and the matching outcome then only adds 'seen'.
  await vi.advanceTimersByTimeAsync(500);
  provider.next(paid);
  await afterwards();

  expect(steps).toEqual(['free', 'emptied', 'shown: OK', 'seen']);
});
