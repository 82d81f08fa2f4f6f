import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { textOf } from '../base/configuration/settings';
import { LocaleStateService } from '../base/page/locale-state.service';
import { toKeyWord } from '../base/page/route-words';
import type { ContentPage } from './content-page';

/** Page key as it stands in paths → the title, which also marks the page's tab. */
const titles: Record<string, string> = {
  promo: 'promotions_title',
  'promo-page': 'promotions_title',
  help: 'header.submenu_help',
  'way-of-payin': 'menu.way_of_payin',
  'video-tutorials': 'menu.video_tutorials',
  contact: 'footer.contact',
  'responsible-betting': 'footer.responsible_betting',
  'registration-general-conditions': 'l_registration.terms_conditions',
  'game-rules': 'header.submenu_rules',
  'about-us': 'footer.about_us',
  jackpot: 'jackpot.header',
  blog: 'blog',
  career: 'career',
  'cookies-policy': 'cookies-policy',
  'restricted-access': 'restricted-access',
};

/** The addresses of the operator's content site. They are empty when the operator has none. */
@Service()
export class ExternalLinkService {
  private readonly http = inject(HttpClient);
  private readonly localeStateService = inject(LocaleStateService);

  /**
   * Address and title of a page by its key, "wayOfPayin" or "way-of-payin". The address for "promo" ends so
   * that the name of a promotion can follow. An unknown key is the name of a page without a title.
   */
  getExternalLinkPageParams(key: string): { url: string; pageTitle: string } {
    const word = toKeyWord(key);
    const isKnown = Object.hasOwn(titles, word);
    const name = word === 'promo' ? '' : encodeURIComponent(isKnown ? word : key);
    return { url: this.addressOf(name), pageTitle: isKnown ? titles[word] : '' };
  }

  getWordPressJsonPage(address: string): Observable<ContentPage[]> {
    return this.http.get<ContentPage[]>(address);
  }

  /** The last part of a page's own address is its name, under which the site also answers with its data. */
  transformToWPUrl(pageAddress: string): string {
    const [path] = pageAddress.split(/[?#]/);
    return this.addressOf(path.split('/').findLast(Boolean) ?? '');
  }

  private addressOf(name: string): string {
    const contentSiteUrl = textOf('contentSiteUrl');
    return contentSiteUrl
      ? `${contentSiteUrl}?lang=${this.localeStateService.getLocale()}&slug=${name}`
      : '';
  }
}
