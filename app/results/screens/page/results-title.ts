/*
 * Keeps the title of the tab in step with the day and sport of the address and with the language.
 * The effect runs again when a signal it has read changes, and it ends with the caller, which must
 * provide an injection context.
 */
import { effect, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { toDateLocale } from '../../../platform/base/figures/local-time';
import { MetaService } from '../../../platform/start-up/meta.service';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { fromLocalDay } from '../../state/result-days';
import { ResultsAddressService } from '../../state/results-address.service';

/** Names the day and sport of the address in the title of the browser's tab. */
export function titleResults(): void {
  const address = inject(ResultsAddressService);
  const metaService = inject(MetaService);
  const translateService = inject(TranslateService);
  const translationsService = inject(TranslationsService);
  effect(() => {
    const { day, sport } = address.getPlace();
    const locale = toDateLocale(translateService.currentLang());
    const date = fromLocalDay(day).toLocaleDateString(locale, { dateStyle: 'medium' });
    const name = sport && translationsService.getSportName(sport);
    // Today is left out of the title: an older day gives the sport and the date, today only the
    // sport. While another page is open, its title is left alone.
    if (address.isOpen()) metaService.nameChoice([name, address.isToday() ? undefined : date]);
  });
}
