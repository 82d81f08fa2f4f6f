import { signal, WritableSignal } from '@angular/core';

/**
 * A record that changes in place. Callers hold its view: one lasting object with plain, read-only
 * properties that always tell the newest values. A template that reads them redraws by itself.
 */
export class SignalRecord<T extends object> {
  private readonly record: WritableSignal<T>;
  readonly view: Readonly<T>;

  constructor(record: T) {
    this.record = signal(record);
    this.view = new Proxy({} as T, {
      get: (_, name) => Reflect.get(this.record(), name) as unknown,
      has: (_, name) => Reflect.has(this.record(), name),
      ownKeys: () => Reflect.ownKeys(this.record()),
      getOwnPropertyDescriptor: (_, name) => Reflect.getOwnPropertyDescriptor(this.record(), name),
      set: () => false,
    });
  }

  /** Takes the new values; false when they are the former ones. */
  replace(record: T): boolean {
    if (JSON.stringify(record) === JSON.stringify(this.record())) return false;
    this.record.set(record);
    return true;
  }
}
