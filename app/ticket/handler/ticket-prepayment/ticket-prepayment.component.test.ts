/*
 * Tests the cash-out dialog on a faked clock: when it closes by itself, and what it passes to
 * dismiss. showOffer() renders an offer and moves the clock on by 600 ms, so the times in the
 * tests count from there. Texts other than the countdown have no translation and appear as their
 * keys.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { providePlatform } from '../../../platform/platform.fixture';
import { TicketPrepaymentComponent } from './ticket-prepayment.component';

const paid = { ovixResponseStatus: 'OK', message: 'Paid' };

async function showOffer(inputs: object = {}) {
  const dismiss = vi.fn();
  TestBed.configureTestingModule({
    providers: [providePlatform(), { provide: IonModalToken, useValue: { dismiss } }],
  });
  TestBed.inject(TranslateService).setTranslation('en', {
    'prepayout.expire-message': '{{secund}} s left',
  });
  TestBed.inject(TranslateService).use('en');
  const fixture = TestBed.createComponent(TicketPrepaymentComponent);
  const offer = {
    ticketUuid: 'T-1',
    prepaymentUuid: 'offer',
    proposedPayout: 90,
    requestDeadline: Date.now() + 90_000,
    ...inputs,
  };
  // The required inputs must be set before the first rendering, as reading an unset one throws.
  for (const [name, value] of Object.entries(offer)) fixture.componentRef.setInput(name, value);
  await vi.advanceTimersByTimeAsync(600);
  const http = TestBed.inject(HttpTestingController);
  return {
    dismiss,
    text: (fixture.nativeElement as HTMLElement).textContent,
    accept: (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('.btn--main')!,
    // match() also takes the requests off the pending list, so a second call returns only newer
    // ones.
    answers: () => http.match(({ url }) => url.includes('/cash-outs/')),
  };
}

describe('the dialog of a cash-out offer', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('closes after half a minute, even when the offer is valid for longer', async () => {
    const { dismiss, text } = await showOffer();
    // The deadline is 90 s away, but the component caps it at 30 s after its creation; 29.4 s of
    // that are left.
    expect(text).toContain('29 s left');
    await vi.advanceTimersByTimeAsync(29_000);
    // 29.6 s have passed here, and 30.6 s after the next step.
    expect(dismiss).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1000);
    expect(dismiss).toHaveBeenCalledExactlyOnceWith(undefined);
  });

  it('says with a new price that the old one was not paid, even when no time is left', async () => {
    const { dismiss, text } = await showOffer({ isNewPrice: true, requestDeadline: Date.now() });

    expect(text).toContain('ticket.cash_out_new_price');
    expect(dismiss).toHaveBeenCalledExactlyOnceWith({
      ovixResponseStatus: 'ERROR',
      message: 'ticket.cash_out_not_paid',
    });
  });

  it.each([false, true])('closes for a newer offer unless answered: %s', async (isAnswered) => {
    const replaced = new Subject<void>();
    const { dismiss, accept } = await showOffer({ replaced });
    if (isAnswered) accept.click();

    // An answered dialog ignores this, because it has to stay until the reply to the answer
    // arrives.
    replaced.next();

    expect(dismiss).toHaveBeenCalledTimes(isAnswered ? 0 : 1);
  });

  it('sends a "yes" in the last second once, and waits for its result', async () => {
    const { dismiss, accept, answers } = await showOffer();
    await vi.advanceTimersByTimeAsync(29_000);
    accept.click();
    // The second tap finds isAnswered set, so its reply stream is never subscribed.
    accept.click();
    // Now 32.6 s have passed. The end of the offer at 30 s must not close a dialog that waits for
    // its result.
    await vi.advanceTimersByTimeAsync(3000);

    const sent = answers();
    expect(sent).toHaveLength(1);
    sent[0].flush(paid);
    expect(dismiss).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(paid));
  });

  it('tells the player when the operator never answers', async () => {
    const { dismiss, accept, answers } = await showOffer();
    accept.click();
    await vi.advanceTimersByTimeAsync(30_000);

    // No request is ever answered here, and more than one shows that the question was repeated.
    expect(answers().length).toBeGreaterThan(1);
    expect(dismiss).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ message: 'ticket.cash_out_still_asking' }),
    );
  });
});
