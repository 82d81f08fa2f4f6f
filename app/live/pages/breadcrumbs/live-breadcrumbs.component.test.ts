/*
 * Checks which crumbs LiveBreadcrumbsComponent draws for a place in the live offer. Each row of
 * the table sets the three inputs, while the services around the component give fixed replies, so
 * the outcome depends on the row alone. No translations are loaded, which is why the expected
 * texts are mostly keys.
 */
import { provideHttpClient } from '@angular/common/http';
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import type { LiveOfferRoute } from '../../state/live-route.service';
import { LiveSpecialService } from '../../state/live-special.service';
import { LiveBreadcrumbsComponent } from './live-breadcrumbs.component';

/**
 * links holds the crumbs that lead elsewhere, without the one for home, which the check adds
 * itself. page is the crumb of the place where the player is.
 */
interface Place {
  origin: LiveOfferRoute;
  sport?: string;
  matchCode?: number;
  links: string[];
  page: string;
}

// Match 7 has a header, so the event view turns into a link and the two teams become the page.
// Match 8 has none, so the event view itself stays the last crumb.
it.each<Place>([
  { origin: 'OVERVIEW', links: [], page: 'global.live' },
  { origin: 'OVERVIEW', sport: 'T', links: ['global.live'], page: 'Tenis' },
  { origin: 'MULTIVIEW', links: ['global.live'], page: 'live.multiview.name' },
  {
    origin: 'EVENTVIEW',
    matchCode: 7,
    links: ['global.live', 'live.eventview.name'],
    page: 'One\u00a0-\u00a0Two',
  },
  {
    origin: 'EVENTVIEW',
    matchCode: 8,
    links: ['global.live'],
    page: 'live.eventview.name',
  },
])('$origin with sport $sport and match $matchCode ends with $page', async (place) => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideRouter([]),
      provideTranslateService(),
      { provide: TranslationsService, useValue: { getSportName: () => 'Tenis' } },
      {
        provide: LiveMessageProcessorService,
        useValue: {
          getLiveHeader: (code: number) => (code === 7 ? { home: 'One', away: 'Two' } : undefined),
        },
      },
      { provide: LiveSpecialService, useValue: { getLastMatch: () => undefined } },
      { provide: OfferNavService, useValue: { getLiveSpecialRoute: () => 'sr/live-special' } },
    ],
  });
  const fixture = TestBed.createComponent(LiveBreadcrumbsComponent, {
    bindings: [
      inputBinding('origin', () => place.origin),
      inputBinding('sport', () => place.sport),
      inputBinding('matchCode', () => place.matchCode),
    ],
  });
  await fixture.whenStable();
  const bar = fixture.nativeElement as HTMLElement;
  const texts = (selector: string) =>
    [...bar.querySelectorAll(selector)].map((crumb) => crumb.textContent);

  // The whole list is compared in order, so a crumb too many fails as well as a missing one.
  expect(texts('a')).toEqual(['menu.home', ...place.links]);
  expect(texts('[aria-current]')).toEqual([place.page]);
});
