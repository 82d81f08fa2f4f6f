import { inject, Service } from '@angular/core';
import { GlobalConfig } from '../base/global-config';
import { LocaleStateService } from '../base/locale-state.service';

/** The addresses of the operator's content site. */
@Service()
export class ExternalLinkService {
  private readonly localeStateService = inject(LocaleStateService);

  /** "promo": an address that a page's name completes; empty without a content site. */
  getExternalLinkPageParams(_key: 'promo'): { url: string; pageTitle: string } {
    const { contentSiteUrl } = GlobalConfig.properties;
    const query = new URLSearchParams({ lang: this.localeStateService.getLocale(), slug: '' });
    return {
      url: contentSiteUrl ? `${contentSiteUrl}?${query.toString()}` : '',
      pageTitle: 'promotions_title',
    };
  }
}
