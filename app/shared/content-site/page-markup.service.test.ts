import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { CookiesPolicyService } from '../../platform/start-up/cookies-policy.service';
import { KioskHandlerService } from '../kiosk/kiosk-handler.service';
import { NavService } from '../links/nav.service';
import { PageMarkupService } from './page-markup.service';

describe('on a terminal, a link', () => {
  it.each([
    { href: 'sr/promo/winter', path: '/sr/kiosk/promo/winter' },
    { href: '/sr/kiosk/promo/winter?a=1#b', path: '/sr/kiosk/promo/winter?a=1#b' },
    { href: `${location.origin}/sr/promo`, path: '/sr/kiosk/promo' },
    { href: 'promo', path: '/promo' },
    { href: 'sr/info/pomoc', path: '/sr/kiosk/info/pomoc' },
    { href: 'sr/info/pomoc', isPromotion: true, path: undefined },
    { href: 'https://example.com/promo', path: undefined },
    { href: 'mailto:promo@example.com', path: undefined },
  ])('to $href leads to $path', ({ href, isPromotion = false, path }) => {
    const navigateByUrl = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        { provide: Router, useValue: { navigateByUrl } },
        { provide: NavService, useValue: {} },
        { provide: KioskHandlerService, useValue: { isKioskMode: () => true } },
        { provide: CookiesPolicyService, useValue: { addCheckboxEvents: () => undefined } },
      ],
    });
    const place = document.createElement('div');

    TestBed.inject(PageMarkupService).show(place, `<a href="${href}">x</a>`, isPromotion);
    place.querySelector('a')!.click();

    expect(navigateByUrl.mock.calls.flat()).toEqual(path ? [path] : []);
  });
});
