import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { DomainService } from '../../platform/base/configuration/domain.service';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { PreviousRouteService } from '../../platform/start-up/previous-route.service';
import { UtilsService } from '../platform-checks/utils.service';
import { InAppBrowserService } from './in-app-browser.service';
import { NavService } from './nav.service';

function setUp({ application = false } = {}) {
  const events: string[] = [];
  const website = application ? 'https://sorvan.example/' : `${location.origin}/`;
  TestBed.configureTestingModule({
    providers: [
      {
        provide: Router,
        useValue: { navigateByUrl: (path: string) => events.push(`inside ${path}`) },
      },
      {
        provide: InAppBrowserService,
        useValue: {
          openExternalLinkInDefaultBrowser: (address: string) => events.push(`outside ${address}`),
          openExternalLinkInModal: (address: string) => events.push(`frame ${address}`),
        },
      },
      { provide: LocaleStateService, useValue: { getLocale: () => 'sr' } },
      { provide: UtilsService, useValue: { isApplication: () => application } },
      { provide: DomainService, useValue: { getOvix2Address: () => website } },
      { provide: PreviousRouteService, useValue: { getCurrentUrl: () => '/sr/ticket?a=b' } },
    ],
  });
  return { service: TestBed.inject(NavService), events };
}

function linkTo(href: string): HTMLAnchorElement {
  const link = document.createElement('a');
  link.setAttribute('href', href);
  return link;
}

describe('NavService', () => {
  afterEach(() => delete GlobalConfig.properties.baseHref);

  it.each([
    { href: '/rdc/promo/x?y=1#z', event: 'inside /promo/x?y=1#z' },
    { href: 'promo/x', event: 'inside /promo/x' },
    { href: '/rdcasino/x', event: 'inside /rdcasino/x' },
    { href: `${location.origin}/sr/promo/rdc/x`, event: 'inside /sr/promo/rdc/x' },
    { href: '/static/rules.pdf', event: `outside ${location.origin}/static/rules.pdf` },
    { application: true, href: '/sr/promo/x', event: 'inside /sr/promo/x' },
    {
      application: true,
      href: 'https://sorvan.example/sr/promo/x',
      event: 'inside /sr/promo/x',
    },
    {
      application: true,
      href: '/static/rules.pdf',
      event: 'outside https://sorvan.example/static/rules.pdf',
    },
    { href: 'https://example.com/x', event: 'outside https://example.com/x' },
  ])('leads a promotion link to $href $event', ({ application, href, event }) => {
    const { service, events } = setUp({ application });
    const link = linkTo(href);
    service.sanitizePromoHrefs([link]);
    service.sanitizePromoHrefs([link]); // the page is drawn again

    link.click();

    expect(events).toEqual([event]);
  });

  it('opens nothing for a promotion link without a readable address', () => {
    const { service, events } = setUp();
    const log = vi.spyOn(console, 'error').mockReturnValue();
    const links = [linkTo('javascript:alert(1)'), linkTo('https://')];
    service.sanitizePromoHrefs(links);

    for (const link of links) link.click();

    expect(events).toEqual([]);
    expect(log).toHaveBeenCalledTimes(2);
  });

  it.each([
    { address: 'en/results', place: 'browser', event: 'inside /sr/rezultati' },
    { address: '/sr/rezultati?a=1', place: 'modal', event: 'inside /sr/rezultati?a=1' },
    { address: 'https://sorvan.example/$lang$/x', place: 'modal', event: 'inside /sr/x' },
    { address: 'https://m.sorvan.example/sr/x', place: 'app', event: 'inside /sr/x' },
    { baseHref: '/', address: '/sr/ticket', place: 'app', event: 'inside /sr/ticket' },
    { baseHref: 'app', address: '/app/sr/app/x', place: 'app', event: 'inside /sr/app/x' },
    { address: 'https://a.example/$lang$', place: 'modal', event: 'frame https://a.example/sr' },
    { address: 'https://a.example/x', place: 'browser', event: 'outside https://a.example/x' },
  ] as const)(
    'in an app, $address for "$place" opens $event',
    ({ address, place, event, ...more }) => {
      GlobalConfig.properties.baseHref = 'baseHref' in more ? more.baseHref : undefined;
      const { service, events } = setUp({ application: true });

      service.openLink(address, place);

      expect(events).toEqual([event]);
    },
  );

  it('gives outside flows an address that works outside the phone shell', () => {
    expect(setUp({ application: true }).service.getCurrentWebRedirectionUrl()).toBe(
      'https://sorvan.example/sr/ticket?a=b',
    );
    TestBed.resetTestingModule();
    expect(setUp().service.getCurrentWebRedirectionUrl()).toBe(location.href);
  });
});
