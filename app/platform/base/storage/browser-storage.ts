import { isTerminalPage } from '../page/terminal-page';
import { openBrowserCookie, type BrowserKey, type TabKey } from './stored-keys';

/**
 * A storage of the browser that never fails. When the browser refuses to store a value, or has no room
 * for it, the value is kept for this visit.
 */
export class BrowserStorage<Key extends string> {
  private readonly unstored = new Map<string, string>();

  constructor(private readonly storage: () => Storage) {
    // A value that another tab has stored later is newer than the one kept here.
    addEventListener('storage', ({ key, storageArea }) => {
      if (storageArea !== this.attempt((own) => own)) return;
      if (key === null) this.unstored.clear();
      else this.unstored.delete(key);
    });
  }

  getItem(key: Key): string | null {
    return this.unstored.get(key) ?? this.attempt((storage) => storage.getItem(key)) ?? null;
  }

  keys(): string[] {
    const stored = this.attempt((storage) => Object.keys(storage)) ?? [];
    return [...new Set([...stored, ...this.unstored.keys()])];
  }

  /** Returns whether the value will still be there in the next visit. */
  setItem(key: Key, value: string): boolean {
    this.unstored.delete(key);
    const isStored = this.attempt((storage) => {
      storage.setItem(key, value);
      return true;
    });
    if (isStored) return true;
    // Otherwise the next visit would find the old value.
    this.removeItem(key);
    this.unstored.set(key, value);
    return false;
  }

  removeItem(key: Key): void {
    this.unstored.delete(key);
    this.attempt((storage) => storage.removeItem(key));
  }

  private attempt<T>(use: (storage: Storage) => T): T | undefined {
    try {
      return use(this.storage());
    } catch {
      // When cookies are blocked, even reading `localStorage` throws an error.
      return undefined;
    }
  }
}

/** On a betting-shop terminal nothing is stored, because the next customer must find nothing. */
const unlessTerminal = (storage: () => Storage) => () => {
  if (isTerminalPage) throw new Error('A terminal stores nothing.');
  return storage();
};

/** Shared by all tabs, and kept for the next visit. */
export const browserStorage = new BrowserStorage<BrowserKey>(unlessTerminal(() => localStorage));
/** Only for this tab, and only until it is closed. */
export const tabStorage = new BrowserStorage<TabKey>(unlessTerminal(() => sessionStorage));

/** Browsers drop a cookie without an end when they close, and all tabs share it. */
export function noteOpenBrowser(): void {
  // On a betting-shop terminal no session is stored, so none needs the cookie.
  if (!isTerminalPage) document.cookie = `${openBrowserCookie}; path=/; SameSite=Lax`;
}

/** Whether the browser has not been closed since. */
export const isStillOpen = (): boolean => document.cookie.includes(openBrowserCookie);
