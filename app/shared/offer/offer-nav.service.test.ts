import { APP_BASE_HREF, Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { NavigationStart, provideRouter, Router } from '@angular/router';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { SearchService } from '../../platform/offer/search.service';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { LocalAnalyticsService } from '../analytics/local-analytics.service';
import { KioskHandlerService } from '../kiosk/kiosk-handler.service';
import { OfferNavService } from './offer-nav.service';

function setUp({ kiosk = false } = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      provideTranslateService(),
      { provide: APP_BASE_HREF, useValue: '/' },
      { provide: SearchService, useValue: {} },
      {
        provide: TranslationsService,
        useValue: {
          getShortName: (sport: string) => (sport === 'S' ? 'Fudbal' : ''),
          getSportName: (sport: string) => (sport === 'S' ? 'Veliki fudbal' : undefined),
        },
      },
    ],
  });
  const translateService = TestBed.inject(TranslateService);
  translateService.setTranslation('sr', { 'header.extras': 'Ostalo' });
  translateService.use('sr');
  if (kiosk) TestBed.inject(KioskHandlerService).enableKioskMode();
  const router = TestBed.inject(Router);
  let navigations = 0;
  router.events.subscribe((event) => (navigations += Number(event instanceof NavigationStart)));
  return {
    nav: TestBed.inject(OfferNavService),
    location: TestBed.inject(Location),
    settled: () => vi.waitFor(() => expect(router.currentNavigation()).toBeNull()),
    countNavigations: () => navigations,
  };
}

describe('OfferNavService', () => {
  it.each([
    { name: 'Premijer liga', id: '7', expected: 'premijer-liga/7' },
    { name: 'A/B? 100% #1 $& ', id: '7', expected: 'a-b-100-1/7' },
    { name: '', id: '7', expected: '-/7' },
    { name: 'Engleska', id: '0', expected: 'ostalo/0' },
    { name: 'Engleska', id: '', expected: 'ostalo/0' },
  ])('writes the league group "$name" with the id "$id" as $expected', ({ name, id, expected }) => {
    const { nav } = setUp();
    const path = nav.getPrematchLeagueGroupRoute('S', id, name);
    expect(path).toBe(`locale/offer/fudbal/s/${expected}`);
    expect(nav.getPrematchLeagueRoute('S', name, id, 'Liga', '3')).toBe(`${path}/liga/3`);
  });

  it.each([
    { kiosk: false, root: 'locale', sport: 'esp' },
    { kiosk: true, root: 'locale/kiosk', sport: 'ESP' },
  ])('uses its own paths on a terminal: $kiosk', ({ kiosk, root, sport }) => {
    const { nav } = setUp({ kiosk });
    expect(nav.getPrematchSportRoute('ESP')).toBe(`${root}/offer/esp/${sport}`);
    expect(nav.openLiveOfferSport('ESP')).toBe(`${root}/live-offer/esp/ESP`);
    expect(nav.getHighlightsRoute('TOP_OFFER')).toBe(`/${root}/offer/top-offer`);
  });

  const match = {
    sport: 'S',
    leagueName: 'Liga',
    leagueId: 3,
    home: 'Zvezda',
    away: 'Partizan',
    id: 9,
  };

  it('opens a match and tells the search about it', async () => {
    const { nav, location, settled } = setUp();
    const opened: string[] = [];
    TestBed.inject(LocalAnalyticsService)
      .getClickedSearchDataChangeSubjectAsObservable()
      .subscribe((label) => opened.push(label));
    nav.openPrematchSpecial('S', 'Liga', 3, 'Zvezda', 'Partizan', 9);
    await settled();
    expect(location.path()).toBe(
      '/locale/offer/veliki-fudbal/S/liga/3/special/zvezda-v-partizan/9',
    );
    expect(opened).toEqual(['Zvezda- Partizan']);
  });

  it('lets the host of a terminal open a running match from the results', async () => {
    const { nav, location, settled } = setUp({ kiosk: true });
    const post = vi.spyOn(TestBed.inject(KioskHandlerService), 'sendMessageToKiosk');
    await TestBed.inject(Router).navigateByUrl('/locale/kiosk/results');
    nav.openLiveSpecial('S', 'Zvezda', 'Partizan', 9);
    await settled();

    expect(location.path()).toBe('/locale/kiosk/results');
    const specialData = {
      sport: 'veliki-fudbal',
      sportId: 'S',
      specialWord: 'special',
      matchHomeAway: 'zvezda-v-partizan',
      matchCode: '9',
    };
    const value = { type: 'BETTING_LIVE', specialData };
    const request = { origin: 'OFFER_IFRAME', messageType: 'LIVE_SPECIAL_NAVIGATION', value };
    expect(post).toHaveBeenCalledExactlyOnceWith(request);

    nav.openLiveSpecialWhenLiveOfferReady(specialData);
    await settled();
    const matchPage = '/locale/kiosk/live-offer/veliki-fudbal/S/special/zvezda-v-partizan/9';
    expect(location.path()).toBe(matchPage);

    await TestBed.inject(Router).navigateByUrl('/locale/kiosk/live-offer');
    nav.openLiveSpecial('S', 'Zvezda', 'Partizan', 9);
    await settled();
    expect(location.path()).toBe(matchPage);
  });

  it('changes the address without a navigation, and keeps the state of its history entry', async () => {
    const { nav, location, settled, countNavigations } = setUp();
    nav.navigateToPrematchSport(nav.getPrematchSportRoute('S'));
    await settled();
    const state = location.getState();
    const told: string[] = [];
    nav.getReplacedPrematchRouteAsObs().subscribe((path) => told.push(path));

    const route = '/locale/offer/fudbal/s/srbija/1/liga/3?type=top';
    nav.replacePrematchRoute(route);
    expect(location.path()).toBe(route);
    expect(told).toEqual([route]);

    nav.changeStatePrematchSpecial(match);
    expect(location.path()).toContain('/special/zvezda-v-partizan/9');
    expect(told).toEqual([route, location.path()]);

    await settled();
    expect(location.getState()).toEqual(state);
    expect(countNavigations()).toBe(1);
  });
});
