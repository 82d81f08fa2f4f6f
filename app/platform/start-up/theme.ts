import { PlatformStorage } from '../base/storage/platform-storage';

export const themeKey = 'theme';

/** The stored theme, or that of the device when none is stored. True means light. */
export function readTheme(storage: PlatformStorage): boolean {
  const stored = storage.read(themeKey);
  return typeof stored === 'boolean' ? stored : !matchMedia('(prefers-color-scheme: dark)').matches;
}

export function showTheme(light: boolean): void {
  document.documentElement.classList.toggle('theme-dark', !light);
}
