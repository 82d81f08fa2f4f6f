import { signal, WritableSignal } from '@angular/core';
import { BehaviorSubject, Observable } from 'rxjs';

/** A value that templates can read, with a stream that tells each change at once. */
export class StateValue<T> {
  private readonly current: WritableSignal<T>;
  private readonly subject: BehaviorSubject<T>;
  readonly changes: Observable<T>;

  constructor(initial: T) {
    this.current = signal(initial);
    this.subject = new BehaviorSubject(initial);
    this.changes = this.subject.asObservable();
  }

  get(): T {
    return this.current();
  }

  publish(value: T): void {
    this.current.set(value);
    this.subject.next(value);
  }
}
