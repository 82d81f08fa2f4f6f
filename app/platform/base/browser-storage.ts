/**
 * A storage of the browser as far as it goes. A browser may refuse it altogether or have no room left
 * in it; what cannot be stored is then kept for this visit.
 */
export class BrowserStorage {
  private readonly unstored = new Map<string, string>();

  constructor(private readonly storage: () => Storage) {
    // What another tab has stored since is newer.
    addEventListener('storage', ({ key, storageArea }) => {
      if (storageArea !== this.attempt((own) => own)) return;
      if (key === null) this.unstored.clear();
      else this.unstored.delete(key);
    });
  }

  getItem(key: string): string | null {
    return this.unstored.get(key) ?? this.attempt((storage) => storage.getItem(key)) ?? null;
  }

  keys(): string[] {
    const stored = this.attempt((storage) => Object.keys(storage)) ?? [];
    return [...new Set([...stored, ...this.unstored.keys()])];
  }

  /** Whether the next visit will find it. */
  setItem(key: string, value: string): boolean {
    this.unstored.delete(key);
    const isStored = this.attempt((storage) => {
      storage.setItem(key, value);
      return true;
    });
    if (isStored) return true;
    // The former text must not come back with the next visit.
    this.removeItem(key);
    this.unstored.set(key, value);
    return false;
  }

  removeItem(key: string): void {
    this.unstored.delete(key);
    this.attempt((storage) => storage.removeItem(key));
  }

  private attempt<T>(use: (storage: Storage) => T): T | undefined {
    try {
      return use(this.storage());
    } catch {
      // Already the word "localStorage" fails where cookies are blocked.
      return undefined;
    }
  }
}

/** Shared by all tabs, and there again with the next visit. */
export const browserStorage = new BrowserStorage(() => localStorage);
/** Of this tab alone, until it is closed. */
export const tabStorage = new BrowserStorage(() => sessionStorage);
