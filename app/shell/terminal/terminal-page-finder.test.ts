import { TestBed } from '@angular/core/testing';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { terminalPageFinder } from './terminal-page-finder';

it.each([
  { link: 'sr/promo/winter', page: '/sr/kiosk/promo/winter' },
  { link: '$lang$/promo/winter', page: '/sr/kiosk/promo/winter' },
  { link: '/sr/kiosk/promo/winter?a=1#b', page: '/sr/kiosk/promo/winter?a=1#b' },
  { link: 'en/offer/football/S', page: '/sr/kiosk/ponuda/football/S' },
  { link: `${location.origin}/sr/uzivo/`, page: '/sr/kiosk/uzivo' },
  { link: 'sr/blog/vesti/derbi', page: '/sr/kiosk/blog/vesti/derbi' },
  { link: 'sr/info/pomoc', page: '/sr/kiosk/info/pomoc' },
  { link: 'sr/turniri', page: undefined },
  { link: '', page: undefined },
  { link: 'https://example.com/sr/promo/winter', page: undefined },
  { link: 'mailto:promo@example.com', page: undefined },
])('the page of a terminal for "$link" is $page', ({ link, page }) => {
  TestBed.inject(LocaleStateService).setLocale('sr');
  const find = TestBed.runInInjectionContext(terminalPageFinder);
  expect(find(link)).toBe(page);
});
