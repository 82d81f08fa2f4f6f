import { PlatformStorage } from '../base/platform-storage';

export const themeKey = 'theme';

/** The stored choice, else what the device shows everywhere. True is light. */
export function readTheme(storage: PlatformStorage): boolean {
  const stored = storage.read(themeKey);
  return typeof stored === 'boolean' ? stored : !matchMedia('(prefers-color-scheme: dark)').matches;
}

export function showTheme(light: boolean): void {
  document.documentElement.classList.toggle('theme-dark', !light);
}
