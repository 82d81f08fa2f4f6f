import { TestBed } from '@angular/core/testing';
import { ActivatedRouteSnapshot, provideRouter, Router, Routes } from '@angular/router';
import {
  accountExamples,
  betExamples,
  otherExamples,
  terminalExamples,
} from '../../../tests/path-examples';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { getRouteTranslations } from '../../platform/base/page/route-words';
import { RouterService } from '../../platform/start-up/router.service';
import { AppNavigationRoutes, AppRouteMap } from '../../shared/routes/app-navigation-routes';
import { deepestRoute } from '../../shared/routes/deepest-route';
import { kioskPathTable } from '../terminal/kiosk-path-table';
import { fullPathTable } from './full-path-table';

/** A path table without guards, which have their own tests. */
const withoutGuards = (table: Routes): Routes =>
  table.map((group) => ({
    ...group,
    children: group.children?.map((entry) => ({ ...entry, canActivate: undefined })),
  }));

const tables = {
  full: withoutGuards(fullPathTable()),
  terminal: withoutGuards(kioskPathTable()),
};

const pagesOf = (table: Routes): Routes =>
  table.flatMap((group) => group.children ?? []).filter((entry) => entry.loadComponent);

async function open(
  table: Routes,
  locale: string,
  address: string,
): Promise<ActivatedRouteSnapshot> {
  TestBed.inject(LocaleStateService).setLocale(locale);
  TestBed.inject(RouterService).setupRouter(table, AppNavigationRoutes, AppRouteMap, locale);
  const router = TestBed.inject(Router);
  await router.navigateByUrl(address);
  return deepestRoute(router);
}

describe('the path tables', () => {
  beforeEach(() => TestBed.configureTestingModule({ providers: [provideRouter([])] }));

  it.each([
    { name: 'full', locale: 'sr' },
    { name: 'full', locale: 'en' },
    { name: 'terminal', locale: 'sr' },
  ] as const)(
    'lead each path of the $name one to its own page in "$locale"',
    async ({ name, locale }) => {
      const words = getRouteTranslations(locale);

      for (const { path = '', data, loadComponent } of pagesOf(tables[name])) {
        const segments = path.split('/').map((word) => word.replace(':', 'x-'));
        for (const address of [
          [locale, ...segments.map((word) => words[word] ?? word)],
          ['locale', ...segments],
        ]) {
          const route = await open(tables[name], locale, `/${address.join('/')}`);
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
    { name: 'full', examples: [...betExamples, ...otherExamples, ...accountExamples] },
    { name: 'terminal', examples: terminalExamples },
  ] as const)('have an example of each path of the $name one', async ({ name, examples }) => {
    const opened = new Set<unknown>();
    for (const { address } of examples) {
      const route = await open(tables[name], 'en', address.replace(/^(?!\/)/, '/locale/'));
      opened.add(route.routeConfig?.data);
    }
    const missing = pagesOf(tables[name]).filter(({ data }) => !opened.has(data));
    expect(missing.map(({ path }) => path)).toEqual([]);
  });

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
    { address: '/sr/kiosk/nista', data: { origin: 'OFFER' } },
    { address: '/sr/kiosk/pocetna', data: { origin: 'OFFER' } },
  ])('$address', async ({ address, data, params = {} }) => {
    const table = address.includes('kiosk') ? tables.terminal : tables.full;
    const route = await open(table, 'sr', address);

    expect(route.data).toMatchObject(data);
    expect(route.params).toMatchObject(params);
  });
});
