import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { DomainService } from '../../platform/base/configuration/domain.service';
import { textOf } from '../../platform/base/configuration/settings';
import { PreviousRouteService } from '../../platform/start-up/previous-route.service';
import { UtilsService } from '../platform-checks/utils.service';
import { InAppBrowserService } from './in-app-browser.service';
import { takeOverClick } from './take-over-click';

/** Translates addresses between the client and the outside. */
@Service()
export class NavService {
  private readonly router = inject(Router);
  private readonly domainService = inject(DomainService);
  private readonly previousRouteService = inject(PreviousRouteService);
  private readonly utilsService = inject(UtilsService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly promoLinks = new WeakSet<Element>();

  /** The address to which an outside page, such as that of a payment provider, sends the player back. */
  getCurrentWebRedirectionUrl(): string {
    if (!this.utilsService.isApplication()) return location.href;
    // An app's own address works only inside the app.
    return (
      this.domainService.getOvix2Address() + this.previousRouteService.getCurrentUrl().slice(1)
    );
  }

  /**
   * Links in the operator's texts that lead to this client stay inside it, all others open outside. Each
   * link is changed only once.
   */
  sanitizePromoHrefs(links: Iterable<Element>): void {
    for (const link of links) {
      if (this.promoLinks.has(link)) continue;
      this.promoLinks.add(link);
      link.addEventListener('click', (event) => {
        if (takeOverClick(event as MouseEvent)) this.followPromoLink(link.getAttribute('href'));
      });
    }
  }

  /** The path of the screen that a deep link opens. */
  extractRouteFromUrl(address: string): string {
    const { pathname, search, hash } = new URL(address, location.origin);
    return this.withoutBase(pathname) + search + hash;
  }

  private followPromoLink(href: string | null): void {
    if (!href) return;
    // An app has an address of its own, but the texts are written for the website.
    const website = new URL(this.domainService.getOvix2Address()).origin;
    let target: URL;
    try {
      target = new URL(href, website);
    } catch (error) {
      return console.error('Invalid href:', href, error);
    }
    const { origin, pathname, search, hash } = target;
    if (origin !== website || pathname.includes('/static/')) {
      void this.inAppBrowserService.openExternalLinkInDefaultBrowser(target.href);
    } else {
      void this.router.navigateByUrl(pathname.replace(/^\/rdc(?=\/|$)/, '') + search + hash);
    }
  }

  /** Removes the configured base path. Without one, the path stays as it is. */
  private withoutBase(pathname: string): string {
    const base = textOf('baseHref').replace(/^\/+|\/+$/g, '');
    return base && pathname.startsWith(`/${base}/`) ? pathname.slice(base.length + 2) : pathname;
  }
}
