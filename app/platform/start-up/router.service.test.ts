import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { BaseRoutes } from '../base/page/base-routes';
import { LocaleStateService } from '../base/page/locale-state.service';
import { RouterService } from './router.service';

class Templates extends BaseRoutes {
  static BET_PLACES = 'locale/bet-places';
}

function install(locale: string): Router {
  TestBed.inject(RouterService).setupRouter(
    [
      { path: 'locale', children: [{ path: 'bet-places', children: [] }] },
      { path: '**', redirectTo: 'locale/bet-places' },
    ],
    Templates,
    {},
    locale,
  );
  return TestBed.inject(Router);
}

describe('RouterService', () => {
  beforeEach(() => {
    const localeStateService = { getLocale: () => 'sr' };
    TestBed.configureTestingModule({
      providers: [provideRouter([]), { provide: LocaleStateService, useValue: localeStateService }],
    });
  });

  it.each([
    { locale: 'sr', path: 'sr/uplatna-mesta' },
    { locale: 'en', path: 'en/bet-places' },
  ])('uses the language $locale in templates, paths and redirects', async ({ locale, path }) => {
    install('sr');
    const router = install(locale);

    expect(Templates.BET_PLACES).toBe(path);
    await router.navigateByUrl('/somewhere');
    expect(router.url).toBe(`/${path}`);
  });

  it('still opens links with the untranslated words', async () => {
    const router = install('sr');

    await expect(router.navigateByUrl('/locale/bet-places')).resolves.toBe(true);
    expect(router.url).toBe('/locale/bet-places');
  });
});
