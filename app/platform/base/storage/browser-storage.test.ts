import { BrowserStorage } from './browser-storage';

/** A storage of the browser that has room for only a few characters. */
function smallStorage(room: number): Storage {
  const texts = new Map<string, string>();
  return {
    getItem: (key: string) => texts.get(key) ?? null,
    removeItem: (key: string) => void texts.delete(key),
    setItem: (key: string, text: string) => {
      if (text.length > room) throw new DOMException('No room', 'QuotaExceededError');
      texts.set(key, text);
    },
  } as Storage;
}

const refused = (): Storage => {
  throw new DOMException('Access is denied', 'SecurityError');
};

describe('BrowserStorage', () => {
  it('keeps values for this visit when the browser stores nothing', () => {
    const storage = new BrowserStorage(refused);
    expect(storage.getItem('slip')).toBeNull();

    expect(storage.setItem('slip', 'A')).toBe(false);
    expect(storage.getItem('slip')).toBe('A');

    storage.removeItem('slip');
    expect(storage.getItem('slip')).toBeNull();
  });

  it('does not bring back the old text when there is no room for the new one', () => {
    const browser = smallStorage(3);
    const storage = new BrowserStorage(() => browser);
    expect(storage.setItem('slip', 'old')).toBe(true);

    expect(storage.setItem('slip', 'newer')).toBe(false);

    expect(storage.getItem('slip')).toBe('newer');
    expect(new BrowserStorage(() => browser).getItem('slip')).toBeNull();
  });

  it('returns what another tab has stored later', () => {
    const browser = smallStorage(3);
    const storage = new BrowserStorage(() => browser);
    storage.setItem('slip', 'newer');

    browser.setItem('slip', 'B');
    const told = new StorageEvent('storage', { key: 'slip' });
    Object.defineProperty(told, 'storageArea', { value: browser });
    dispatchEvent(told);

    expect(storage.getItem('slip')).toBe('B');
  });
});
