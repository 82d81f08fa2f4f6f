import { Service } from '@angular/core';
import { browserStorage } from './browser-storage';
import { GlobalConfig } from './global-config';

/** The current language. All requests and names use it. */
@Service()
export class LocaleStateService {
  private locale: string | undefined;

  /**
   * Works before a language was set, because the first path table needs one: then it is the
   * stored or the default one.
   */
  getLocale(): string {
    if (this.locale) return this.locale;
    const stored = browserStorage.getItem('lang');
    return stored && GlobalConfig.languages.includes(stored)
      ? stored
      : GlobalConfig.icParams['defaultLanguage'];
  }

  setLocale(code: string): void {
    this.locale = code;
    // Screen readers and hyphenation follow the page's language.
    document.documentElement.lang = code;
  }
}
