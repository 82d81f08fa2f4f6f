import { inject, Service } from '@angular/core';
import { GlobalConfig } from '../base/global-config';
import { LocaleStateService } from '../base/locale-state.service';

/** The addresses of the operator's content site. */
@Service()
export class ExternalLinkService {
  private readonly localeStateService = inject(LocaleStateService);

  /**
   * For "promo": an address to which the name of a page is added. Empty when there is no content site.
   */
  getExternalLinkPageParams(_key: 'promo'): { url: string; pageTitle: string } {
    const { contentSiteUrl } = GlobalConfig.properties;
    const query = new URLSearchParams({ lang: this.localeStateService.getLocale(), slug: '' });
    return {
      url: contentSiteUrl ? `${contentSiteUrl}?${query.toString()}` : '',
      pageTitle: 'promotions_title',
    };
  }
}
