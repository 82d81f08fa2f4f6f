import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { DomainService } from '../../platform/base/configuration/domain.service';
import { textOf } from '../../platform/base/configuration/settings';
import { linkIn, openableAddress, pageAddress } from '../../platform/base/outside/outside-address';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { translatePath } from '../../platform/base/page/route-words';
import { PreviousRouteService } from '../../platform/start-up/previous-route.service';
import { UtilsService } from '../platform-checks/utils.service';
import { InAppBrowserService } from './in-app-browser.service';
import { takeOverClick } from './take-over-click';

/**
 * Where a link opens that leads out of the client. "app" stands for a page of the client, whatever host the link names.
 */
export type LinkPlace = 'app' | 'modal' | 'browser';

/** Translates addresses between the client and the outside. */
@Service()
export class NavService {
  private readonly router = inject(Router);
  private readonly domainService = inject(DomainService);
  private readonly previousRouteService = inject(PreviousRouteService);
  private readonly localeStateService = inject(LocaleStateService);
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
        if (takeOverClick(event as MouseEvent))
          this.openLink(link.getAttribute('href') ?? '', 'browser');
      });
    }
  }

  /**
   * Opens an address that the operator has written, for a banner, a gift or a message for example: "en/offer",
   * "/en/offer" or a whole one, in any language of the client. `docs/texts.md` explains it to operators.
   */
  openLink(address: string, place: LinkPlace): void {
    if (this.openPage(address, place === 'app')) return;
    const target = this.resolve(address);
    if (!target) console.error('Invalid link:', address);
    else if (place === 'modal' && pageAddress(target.href)) {
      void this.inAppBrowserService.openExternalLinkInModal(target.href);
    } else void this.inAppBrowserService.openExternalLinkInDefaultBrowser(target.href);
  }

  /** Opens such an address only if it names a page of the client, and returns whether it does. */
  openPage(address: string, onAnyHost = false): boolean {
    const target = this.resolve(address);
    if (!target || !pageAddress(target.href)) return false;
    const isOurs = target.origin === this.getWebsite() && !target.pathname.includes('/static/');
    if (isOurs || onAnyHost) void this.router.navigateByUrl(this.pathInClient(target));
    return isOurs || onAnyHost;
  }

  /** The whole address that such a link names, or null when it may not be opened. */
  resolve(address: string): URL | null {
    const link = linkIn(this.localeStateService.getLocale(), address);
    return openableAddress(link, this.getWebsite());
  }

  /** An app has an address of its own, but links are written for the website. */
  private getWebsite(): string {
    return new URL(this.domainService.getOvix2Address()).origin;
  }

  /** The address of a page of this client, in the player's language and without the path at which the site lies. */
  private pathInClient({ pathname, search, hash }: URL): string {
    const base = textOf('baseHref').replace(/^\/+|\/+$/g, '');
    const hasBase = base && pathname.startsWith(`/${base}/`);
    const path = (hasBase ? pathname.slice(base.length + 1) : pathname).replace(
      /^\/rdc(?=\/|$)/,
      '',
    );
    const namesLanguage = /^\/[a-z]{2}(\/|$)/.test(path);
    const ours = namesLanguage
      ? `/${translatePath(path.slice(1), this.localeStateService.getLocale())}`
      : path;
    return ours + search + hash;
  }
}
