import { inject, Service } from '@angular/core';
import { textOf } from '../base/configuration/settings';
import { linkIn, pageAddress } from '../base/outside/outside-address';
import { LocaleStateService } from '../base/page/locale-state.service';
import type { PrematchMatch } from './offer-records';

/** Addresses of the outside pages with statistics about the two teams of a match. */
@Service()
export class MatchStatisticService {
  private readonly localeStateService = inject(LocaleStateService);

  /** An http(s) address, or "" when none is configured. "$lang$" in the setting stands for the language. */
  getBRMatchStatisticUrl({ id }: PrematchMatch): string {
    const setting = textOf('externalLinks.statistics');
    const link = linkIn(this.localeStateService.getLocale(), setting).replace(/\/$/, '');
    return (link && pageAddress(`${link}/${id}`)?.href) || '';
  }
}
