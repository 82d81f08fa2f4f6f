import { registerLocaleData } from '@angular/common';
import serbian from '@angular/common/locales/sr-Latn';

/** Dates and numbers read alike in both languages that share this data. */
export function registerLocales(): void {
  registerLocaleData(serbian, 'sr');
  registerLocaleData(serbian, 'cs');
}
