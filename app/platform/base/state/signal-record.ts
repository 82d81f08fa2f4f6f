import { signal, WritableSignal } from '@angular/core';

/**
 * A record that changes in place. Callers keep its view: an object that stays the same and whose
 * read-only properties always have the newest values. Templates that read them are redrawn automatically.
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

  /** Replaces the values. Returns false when they have not changed. */
  replace(record: T): boolean {
    if (JSON.stringify(record) === JSON.stringify(this.record())) return false;
    this.record.set(record);
    return true;
  }
}
