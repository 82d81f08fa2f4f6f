import { defer, Observable, startWith, Subject } from 'rxjs';

/** A name on its way to a tree, which may only come with the next page. It is told once. */
export class ChosenName {
  private readonly names = new Subject<string>();
  private waiting = '';
  /** Begins with the waiting name, or with none. */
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
