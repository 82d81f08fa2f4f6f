import { Service } from '@angular/core';
import { filter, fromEvent, map, Observable } from 'rxjs';
import { browserStorage } from './browser-storage';
import type { BrowserKey } from './stored-keys';

const prefix = 'platform.';

type WithoutPrefix<Key> = Key extends `${typeof prefix}${infer Name}` ? Name : never;
export type PlatformKey = WithoutPrefix<BrowserKey>;

/**
 * Storage of the platform layer. A prefix separates its keys from those of the client. Values that the
 * browser does not store are kept for this visit.
 */
@Service()
export class PlatformStorage {
  /** The stored value, or null when there is none or it is unreadable. */
  async get(key: PlatformKey): Promise<unknown> {
    return this.read(key);
  }

  async set(key: PlatformKey, value: unknown): Promise<void> {
    this.write(key, value);
  }

  /**
   * The same without waiting, for values that are needed before the first screen, such as the session.
   */
  read(key: PlatformKey): unknown {
    try {
      return JSON.parse(browserStorage.getItem(`${prefix}${key}`) ?? 'null');
    } catch {
      // The text under this key is not from us, so it counts as nothing stored.
      return null;
    }
  }

  /** All keys with this beginning. */
  keys(beginning: PlatformKey): PlatformKey[] {
    return browserStorage
      .keys()
      .filter((key) => key.startsWith(prefix + beginning))
      .map((key) => key.slice(prefix.length) as PlatformKey);
  }

  /** Emits when another tab of this browser wrote the key. */
  changedElsewhere(key: PlatformKey): Observable<void> {
    return this.writtenElsewhere((written) => written === key);
  }

  /** The same for all keys with this beginning. */
  anyChangedElsewhere(beginning: PlatformKey): Observable<void> {
    return this.writtenElsewhere((written) => written.startsWith(beginning));
  }

  write(key: PlatformKey, value: unknown): void {
    if (value === null || value === undefined) browserStorage.removeItem(`${prefix}${key}`);
    else browserStorage.setItem(`${prefix}${key}`, JSON.stringify(value));
  }

  private writtenElsewhere(isMeant: (key: string) => boolean): Observable<void> {
    return fromEvent<StorageEvent>(window, 'storage').pipe(
      // A missing key means that everything was deleted.
      filter(({ key }) => !key || (key.startsWith(prefix) && isMeant(key.slice(prefix.length)))),
      map(() => undefined),
    );
  }
}
