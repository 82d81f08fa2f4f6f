import { Service } from '@angular/core';
import { browserStorage } from './browser-storage';
import { GlobalConfig } from './global-config';

/** Language of every later request and name. */
@Service()
export class LocaleStateService {
  private locale: string | undefined;

  /** Answers before a language was ever set: the first path table is built with it. */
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
