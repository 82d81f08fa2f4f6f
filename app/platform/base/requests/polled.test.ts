import { HttpErrorResponse } from '@angular/common/http';
import { defer, NEVER, of, throwError } from 'rxjs';
import { Polled } from './polled';

describe('Polled', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  /** A request that gives these answers one after the other. An error stands for a lost connection. */
  const answers = (...given: (string[] | Error | HttpErrorResponse)[]) =>
    defer(() => {
      const next = given.shift();
      if (Array.isArray(next)) return of(next);
      return next ? throwError(() => next) : NEVER;
    });

  function listen(polled: Polled<string[]>): string[] {
    const heard: string[] = [];
    polled.changes.subscribe((list) => {
      heard.push(list.join());
      list.push('written by a caller');
    });
    return heard;
  }

  it('emits changes but no repetitions, and goes on after lost answers', async () => {
    const polled = new Polled<string[]>(1000);
    const heard = listen(polled);
    polled.poll(answers(new Error('offline'), ['a'], ['a'], ['b']));

    await vi.advanceTimersByTimeAsync(10_000);

    expect(heard).toEqual(['a', 'b']);
  });

  it('drops an earlier request, and emits the new answer even when it is equal', async () => {
    const polled = new Polled<string[]>(1000);
    const heard = listen(polled);
    polled.poll(answers(['a'], ['old']));
    await vi.advanceTimersByTimeAsync(1);
    polled.poll(answers(['a'], ['a']));

    await vi.advanceTimersByTimeAsync(10_000);

    expect(heard).toEqual(['a', 'a']);
  });

  it.each([
    { name: 'an address that is not served has none', status: 404, heard: ['', 'a'] },
    { name: 'a back end that fails is asked again', status: 500, heard: ['a'] },
    { name: 'another refusal says nothing about the content', status: 403, heard: ['a'] },
  ])('$name', async ({ status, heard }) => {
    const log = vi.spyOn(console, 'error').mockReturnValue();
    onTestFinished(() => log.mockRestore());
    const refusal = new HttpErrorResponse({ status, url: '/lobbies.json' });
    const polled = new Polled<string[]>(60_000);
    const all = listen(polled);
    polled.poll(answers(refusal, ['a'], refusal), []);

    await vi.advanceTimersByTimeAsync(150_000);

    expect(all, 'the former answer outlasts a refusal').toEqual(heard);
    if (status < 500) expect(log).toHaveBeenCalledWith(expect.stringContaining('/lobbies.json'));
  });
});
