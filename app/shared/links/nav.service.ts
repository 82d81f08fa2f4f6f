import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Observable } from 'rxjs';
import { DomainService } from '../../platform/base/domain.service';
import { GlobalConfig } from '../../platform/base/global-config';
import { PreviousRouteService } from '../../platform/start-up/previous-route.service';
import { StateValue } from '../../platform/base/state-value';
import { UtilsService } from '../platform-checks/utils.service';
import { AppNavigationRoutes } from '../routes/app-navigation-routes';
import { InAppBrowserService } from './in-app-browser.service';

export interface NavInfo {
  currentRouteUrl: string;
}

/** Facts about the current address, and the way of outside addresses into the client and back. */
@Service()
export class NavService {
  private readonly router = inject(Router);
  private readonly domainService = inject(DomainService);
  private readonly previousRouteService = inject(PreviousRouteService);
  private readonly utilsService = inject(UtilsService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly navInfo = new StateValue<NavInfo>({ currentRouteUrl: AppNavigationRoutes.HOME });
  private readonly promoLinks = new WeakSet<Element>();

  /** Where an outside flow, such as a payment provider, sends the player back to. */
  getCurrentWebRedirectionUrl(): string {
    if (!this.utilsService.isApplication()) return location.href;
    // The shell's own address means nothing outside it.
    return (
      this.domainService.getOvix2Address() + this.previousRouteService.getCurrentUrl().slice(1)
    );
  }

  /** Keeps links of content to the client inside it; all others open outside. Once for each link. */
  sanitizePromoHrefs(links: Iterable<Element>): void {
    for (const link of links) {
      if (this.promoLinks.has(link)) continue;
      this.promoLinks.add(link);
      link.addEventListener('click', (event) => {
        event.preventDefault();
        this.followPromoLink(link.getAttribute('href'));
      });
    }
  }

  /** The screen path of a deep link. */
  extractRouteFromUrl(address: string): string {
    const { pathname, search, hash } = new URL(address, location.origin);
    return this.withoutBase(pathname) + search + hash;
  }

  isCurrentRoute(path: string): boolean {
    return this.router.url === path;
  }

  /** Whether the address begins with the fixed part of a path template; undefined for the root. */
  currentRouteStartsWith(template: string): boolean | undefined {
    const fixedPart = template.split('/$')[0];
    return fixedPart === '/' ? undefined : this.router.url.startsWith(encodeURI(`/${fixedPart}`));
  }

  updateCurrentRouteUrl(path: string): void {
    if (path && path !== '/' && path !== this.getNavInfo().currentRouteUrl) {
      this.navInfo.publish({ currentRouteUrl: path });
    }
  }

  getNavInfo(): NavInfo {
    return this.navInfo.get();
  }

  getNavInfoAsObservable(): Observable<NavInfo> {
    return this.navInfo.changes;
  }

  private followPromoLink(href: string | null): void {
    if (!href) return;
    let target: URL;
    try {
      target = new URL(href, location.origin);
    } catch (error) {
      return console.error('Invalid href:', href, error);
    }
    const { origin, pathname, search, hash } = target;
    if (origin !== location.origin || pathname.includes('/static/')) {
      void this.inAppBrowserService.openExternalLinkInDefaultBrowser(href);
    } else {
      void this.router.navigateByUrl(pathname.replace(/^\/rdc(?=\/|$)/, '') + search + hash);
    }
  }

  /** A configured base is cut off with its slashes; without one the path stays whole. */
  private withoutBase(pathname: string): string {
    const base = (GlobalConfig.properties.baseHref ?? '').replace(/^\/+|\/+$/g, '');
    return base && pathname.startsWith(`/${base}/`) ? pathname.slice(base.length + 2) : pathname;
  }
}
