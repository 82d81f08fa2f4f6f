import { defer, Observable, startWith, Subject } from 'rxjs';

/**
 * Passes a chosen name to a tree. The tree may exist only on the next page, so the name waits for it.
 * Each name is passed on once.
 */
export class ChosenName {
  private readonly names = new Subject<string>();
  private waiting = '';
  /** Begins with the waiting name, or with "" when there is none. */
  readonly changes: Observable<string> = defer(() => {
    const name = this.waiting;
    this.waiting = '';
    return this.names.pipe(startWith(name));
  });

  publish(name: string): void {
    if (this.names.observed) this.names.next(name);
    else this.waiting = name;
  }
}
