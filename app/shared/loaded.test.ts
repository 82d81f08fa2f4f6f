import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { Loaded } from './loaded';

/** A page with something that it loads. The test plays the operator. */
function openPage() {
  const requests: Subject<string>[] = [];
  const changes = new Subject<void>();
  const page = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const loaded = page.runInContext(
    () => new Loaded(() => requests[requests.push(new Subject<string>()) - 1], changes),
  );
  return { requests, changes, page, loaded };
}

describe('Loaded', () => {
  it('has the answer to the newest request, and keeps it when a later one fails', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { requests, changes, loaded } = openPage();
    loaded.load();
    changes.next();
    requests[1].next('new');
    requests[0].next('old');
    expect([loaded.get(), loaded.isLoading()]).toEqual(['new', false]);

    changes.next();
    requests[2].error(new Error('offline'));
    expect([loaded.get(), loaded.hasFailed()]).toEqual(['new', true]);

    loaded.load();
    requests[3].next('newest');
    expect([loaded.get(), loaded.hasFailed()]).toEqual(['newest', false]);
  });

  it('tells of a renewal that fails only when it replaces a load without an answer', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { requests, loaded } = openPage();
    const fail = () => requests.at(-1)!.error(new Error('offline'));
    const state = () => [loaded.get(), loaded.isLoading(), loaded.hasFailed()];
    loaded.load();
    loaded.renew();
    expect(requests[0].observed).toBe(false);
    expect(state()).toEqual([undefined, true, false]);
    fail();
    expect(state()).toEqual([undefined, false, true]);

    loaded.renew();
    requests[2].next('new');
    expect(state()).toEqual(['new', false, false]);

    loaded.renew();
    expect(state()).toEqual(['new', false, false]);
    fail();
    expect(state()).toEqual(['new', false, false]);
  });

  it('ends with its page, also while it is loading', () => {
    const { requests, changes, page, loaded } = openPage();
    loaded.load();
    page.destroy();
    expect(requests[0].observed).toBe(false);
    changes.next();
    expect(requests).toHaveLength(1);
  });
});
