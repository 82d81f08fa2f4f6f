import { defer, NEVER, of, throwError } from 'rxjs';
import { Polled } from './polled';

describe('Polled', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  /** A request that gives these answers one after the other. An error stands for a lost connection. */
  const answers = (...given: (string[] | Error)[]) =>
    defer(() => {
      const next = given.shift();
      if (next instanceof Error) return throwError(() => next);
      return next ? of(next) : NEVER;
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
});
