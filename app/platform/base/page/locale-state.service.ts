import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { GlobalConfig } from '../configuration/global-config';
import { textOf } from '../configuration/settings';
import { browserStorage } from '../storage/browser-storage';

/** The language of a player who has not chosen one. */
export const defaultLanguage = (): string => textOf('defaultLanguage') || GlobalConfig.languages[0];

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
    return known ?? defaultLanguage();
  }

  setLocale(code: string): void {
    this.locale = code;
    // Screen readers and hyphenation follow the page's language.
    document.documentElement.lang = code;
  }
}
