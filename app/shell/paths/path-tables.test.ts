import { TestBed } from '@angular/core/testing';
import { ActivatedRouteSnapshot, provideRouter, Router, Routes } from '@angular/router';
import { LocaleStateService } from '../../platform/base/locale-state.service';
import { RouterService } from '../../platform/start-up/router.service';
import { getRouteTranslations } from '../../platform/start-up/route-words';
import { AppNavigationRoutes, AppRouteMap } from '../../shared/routes/app-navigation-routes';
import { deepestRoute } from '../../shared/routes/deepest-route';
import { fullPathTable } from './full-path-table';

/** The path table without guards, which have their own tests. */
const openTable = (): Routes =>
  fullPathTable().map((group) => ({
    ...group,
    children: group.children?.map((entry) => ({ ...entry, canActivate: undefined })),
  }));

const pages = openTable()
  .flatMap((group) => group.children ?? [])
  .filter((entry) => entry.loadComponent);

async function open(locale: string, address: string): Promise<ActivatedRouteSnapshot> {
  TestBed.inject(LocaleStateService).setLocale(locale);
  TestBed.inject(RouterService).setupRouter(openTable(), AppNavigationRoutes, AppRouteMap, locale);
  const router = TestBed.inject(Router);
  await router.navigateByUrl(address);
  return deepestRoute(router);
}

describe('the full path table', () => {
  beforeEach(() => TestBed.configureTestingModule({ providers: [provideRouter([])] }));

  it.each(['sr', 'en'])(
    'leads each of its paths to its own page in "%s"',
    async (locale) => {
      const words = getRouteTranslations(locale);

      for (const { path = '', data, loadComponent } of pages) {
        const segments = path.split('/').map((word) => word.replace(':', 'x-'));
        for (const address of [
          [locale, ...segments.map((word) => words[word] ?? word)],
          ['locale', ...segments],
        ]) {
          const route = await open(locale, `/${address.join('/')}`);
          expect(route.data, address.join('/')).toEqual(data);
          expect(route.routeConfig?.loadComponent).toBe(loadComponent);
          expect(Object.values(route.params)).toEqual(segments.filter((word) => /^x-/.test(word)));
        }
      }
    },
    // The first run also loads the code of every page.
    60_000,
  );

  it.each([
    { address: '/sr/ponuda/bonus-offer', data: { origin: 'BONUS' } },
    { address: '/sr/ponuda/fudbal/S', data: { origin: 'OFFER' }, params: { sport: 'S' } },
    { address: '/sr/uzivo/live-upcoming', data: { origin: 'UPCOMING' } },
    {
      address: '/live-match/1204',
      data: { title: 'live-offer/match' },
      params: { matchCode: '1204' },
    },
    { address: '/results', data: { origin: 'RESULTS' } },
    {
      address: '/sr/prijava/T-1/U-1',
      data: { origin: 'LOGIN' },
      params: { ticketUuid: 'T-1', userUuid: 'U-1' },
    },
    {
      address: '/sr/prijavalogin/T-1/U-1',
      data: { origin: 'LOGIN' },
      params: { ticketUuid: 'T-1', userUuid: 'U-1' },
    },
    { address: '/sr', data: { origin: 'HOME' } },
    { address: '/sr/nigde/nista', data: { origin: 'HOME' } },
  ])('$address', async ({ address, data, params = {} }) => {
    const route = await open('sr', address);

    expect(route.data).toMatchObject(data);
    expect(route.params).toMatchObject(params);
  });
});
