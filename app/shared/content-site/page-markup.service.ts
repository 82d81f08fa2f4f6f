import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { CookiesPolicyService } from '../../platform/base/outside/cookies-policy.service';
import { TerminalPageToken } from '../kiosk/terminal-page-token';
import { NavService } from '../links/nav.service';
import { takeOverClick } from '../links/take-over-click';
import { AppNavigationRoutes } from '../routes/app-navigation-routes';
import { connectCollapsers, findPart, preparePage } from './page-markup';

const leadsToRegistration = (href: string): boolean =>
  URL.canParse(href, location.origin) &&
  new URL(href, location.origin).pathname === `/${AppNavigationRoutes.REGISTRATION}`;

/** Puts the markup of a content page on the screen and brings its links, sections and boxes to life. */
@Service()
export class PageMarkupService {
  private readonly router = inject(Router);
  private readonly navService = inject(NavService);
  private readonly findTerminalPage = inject(TerminalPageToken);
  private readonly cookiesPolicyService = inject(CookiesPolicyService);

  show(place: HTMLElement, markup: string): void {
    place.replaceChildren(preparePage(markup));
    connectCollapsers(place);
    for (const link of place.querySelectorAll('a[href], area[href]')) {
      const href = link.getAttribute('href')!;
      if (href.startsWith('#')) this.leadToPart(place, link);
      else if (this.findTerminalPage) this.leadToPage(link, this.findTerminalPage(href));
      else {
        link.classList.toggle('for-visitors', leadsToRegistration(href));
        this.navService.sanitizePromoHrefs([link]);
      }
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

  /** Without a page, the link stays as a text. */
  private leadToPage(link: Element, page: string | undefined): void {
    if (page === undefined) {
      link.removeAttribute('href');
      return;
    }
    link.addEventListener('click', (event) => {
      event.preventDefault();
      void this.router.navigateByUrl(page);
    });
  }
}
