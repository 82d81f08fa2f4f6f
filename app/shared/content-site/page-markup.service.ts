import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { CookiesPolicyService } from '../../platform/start-up/cookies-policy.service';
import { KioskHandlerService } from '../kiosk/kiosk-handler.service';
import { NavService } from '../links/nav.service';
import { takeOverClick } from '../links/take-over-click';
import { kioskPath } from './kiosk-path';
import { connectCollapsers, findPart, preparePage } from './page-markup';

/** Puts the markup of a content page on the screen and brings its links, sections and boxes to life. */
@Service()
export class PageMarkupService {
  private readonly router = inject(Router);
  private readonly navService = inject(NavService);
  private readonly kioskHandlerService = inject(KioskHandlerService);
  private readonly cookiesPolicyService = inject(CookiesPolicyService);

  /** On a terminal, links of promotions lead to promotions only. */
  show(place: HTMLElement, markup: string, isPromotion: boolean): void {
    place.replaceChildren(preparePage(markup));
    connectCollapsers(place);
    const isKiosk = this.kioskHandlerService.isKioskMode();
    for (const link of place.querySelectorAll('a[href], area[href]')) {
      if (link.getAttribute('href')?.startsWith('#')) this.leadToPart(place, link);
      else if (isKiosk) this.leadInsideKiosk(link, isPromotion);
      else this.navService.sanitizePromoHrefs([link]);
    }
    this.cookiesPolicyService.addCheckboxEvents();
  }

  /** Scrolls to the part that the address names. Links to a part open so in a new tab, and from other pages. */
  showPartOfAddress(place: HTMLElement): void {
    const { fragment } = this.router.parseUrl(this.router.url);
    if (fragment) findPart(place, fragment)?.scrollIntoView();
  }

  private leadToPart(place: HTMLElement, link: Element): void {
    const id = link.getAttribute('href')!.slice(1);
    // For new tabs. Without the path, the address would be that of the home page.
    link.setAttribute('href', `${location.pathname}#${id}`);
    link.addEventListener('click', (event) => {
      if (takeOverClick(event as MouseEvent)) findPart(place, id)?.scrollIntoView();
    });
  }

  private leadInsideKiosk(link: Element, isPromotion: boolean): void {
    const href = link.getAttribute('href')!;
    const target = URL.canParse(href, location.origin) ? new URL(href, location.origin) : undefined;
    if (target?.origin !== location.origin || (isPromotion && !href.includes('promo'))) {
      link.removeAttribute('href');
      return;
    }
    const { pathname, search, hash } = target;
    link.addEventListener('click', (event) => {
      event.preventDefault();
      void this.router.navigateByUrl(kioskPath(pathname) + search + hash);
    });
  }
}
