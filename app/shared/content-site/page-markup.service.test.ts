import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { CookiesPolicyService } from '../../platform/base/outside/cookies-policy.service';
import { TerminalPageToken } from '../kiosk/terminal-page-token';
import { NavService } from '../links/nav.service';
import { PageMarkupService } from './page-markup.service';

it('on a terminal, only links to its own pages can be followed', () => {
  const navigateByUrl = vi.fn();
  const pages: Record<string, string | undefined> = { 'sr/promo/x': '/sr/kiosk/promo/x' };
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: { navigateByUrl } },
      { provide: NavService, useValue: {} },
      { provide: TerminalPageToken, useValue: (link: string) => pages[link] },
      { provide: CookiesPolicyService, useValue: { addCheckboxEvents: () => undefined } },
    ],
  });
  const place = document.createElement('div');

  const markup = '<a href="sr/promo/x">x</a><a href="https://example.com/">y</a>';
  TestBed.inject(PageMarkupService).show(place, markup);
  const links = [...place.querySelectorAll('a')];
  for (const link of links) link.click();

  expect(navigateByUrl.mock.calls).toEqual([['/sr/kiosk/promo/x']]);
  expect(links[1].hasAttribute('href')).toBe(false);
});
