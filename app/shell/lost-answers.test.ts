import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { defer, of, throwError } from 'rxjs';
import { operatorIsBack, unanswered } from '../platform/base/requests/retry-pause';
import { awaitLostAnswers } from './lost-answers';

const hourMs = 3_600_000;

describe('a request without an answer', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => {
    vi.useRealTimers();
    document.body.replaceChildren();
  });

  it('is sent again, ever more rarely, while the player misses something', () => {
    let isDown = true;
    const sent = vi.fn(() =>
      isDown ? throwError(() => new HttpErrorResponse({ status: 503 })) : of('the league'),
    );
    const returns = vi.fn();
    const hearing = operatorIsBack.subscribe(returns);
    onTestFinished(() => hearing.unsubscribe());
    TestBed.runInInjectionContext(awaitLostAnswers);

    unanswered.next(defer(sent));
    vi.advanceTimersByTime(hourMs);
    expect(sent, 'nothing is missing').not.toHaveBeenCalled();

    document.body.append(document.createElement('tq-not-loaded'));
    for (let list = 0; list < 20; list++) unanswered.next(defer(sent));
    vi.advanceTimersByTime(hourMs);
    expect(sent.mock.calls.length).toBeLessThan(250);
    expect(returns).not.toHaveBeenCalled();

    isDown = false;
    vi.advanceTimersByTime(30_000);
    expect(returns).toHaveBeenCalledOnce();
    sent.mockClear();
    vi.advanceTimersByTime(hourMs);
    expect(sent).not.toHaveBeenCalled();
  });
});
