import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { browserStorage } from './browser-storage';
import { GlobalConfig } from './global-config';

/** The current language. All requests and names use it. */
@Service()
export class LocaleStateService {
  private readonly location = inject(Location);
  private locale: string | undefined;

  /**
   * Works before a language was set, because the first path table needs one: then it is the one that was
   * chosen in this browser, else that of the address. The page's first script decides in the same way.
   */
  getLocale(): string {
    if (this.locale) return this.locale;
    const [, addressed] = this.location.path().split(/[/?;]/);
    const known = [browserStorage.getItem('lang'), addressed].find(
      (code) => code && GlobalConfig.languages.includes(code),
    );
    return known ?? GlobalConfig.icParams['defaultLanguage'];
  }

  setLocale(code: string): void {
    this.locale = code;
    // Screen readers and hyphenation follow the page's language.
    document.documentElement.lang = code;
  }
}
