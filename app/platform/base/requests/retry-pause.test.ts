import { HttpErrorResponse } from '@angular/common/http';
import { defer, throwError } from 'rxjs';
import { operatorIsBack, retryBriefly, retryUntilAnswered } from './retry-pause';

const hourMs = 3_600_000;

/** Counts how often a request is sent when it always fails in the same way. */
function failing(status: number, retries: typeof retryUntilAnswered) {
  const sent = vi.fn(() => throwError(() => new HttpErrorResponse({ status })));
  const failed = vi.fn();
  const subscription = defer(sent).pipe(retries()).subscribe({ error: failed });
  onTestFinished(() => subscription.unsubscribe());
  return { sent, failed };
}

describe('requests that fail', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each([
    { name: 'a lost line', status: 0, isFinal: false },
    { name: 'an operator in trouble', status: 503, isFinal: false },
    { name: 'too many requests', status: 429, isFinal: false },
    { name: 'a refusal', status: 403, isFinal: true },
  ])('$name is final: $isFinal', ({ status, isFinal }) => {
    const [lasting, brief] = [retryUntilAnswered, retryBriefly].map((one) => failing(status, one));
    vi.advanceTimersByTime(hourMs);

    expect(lasting.failed).toHaveBeenCalledTimes(isFinal ? 1 : 0);
    expect(lasting.sent.mock.calls.length > 100).toBe(!isFinal);
    expect(brief.failed).toHaveBeenCalledOnce();
    expect(brief.sent).toHaveBeenCalledTimes(isFinal ? 1 : 4);
  });

  it('are sent again at once when the operator is back', () => {
    const { sent } = failing(0, retryUntilAnswered);
    vi.advanceTimersByTime(hourMs);
    const before = sent.mock.calls.length;

    operatorIsBack.next();
    expect(sent).toHaveBeenCalledTimes(before + 1);
  });
});
