import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { ExternalOpeningService } from './external-opening.service';

it.each([
  { key: 'aboutUs', path: 'locale/external-link/o-nama' },
  { key: 'AboutUs', path: 'locale/external-link/o-nama' },
  { key: 'help', path: 'locale/external-link/pomoc' },
  { key: 'termsAndBonusRules', path: 'locale/external-link/terms-and-bonus-rules' },
])('the content page "$key" stands at $path', ({ key, path }) => {
  const translateService = { getCurrentLang: () => 'sr' };
  TestBed.configureTestingModule({
    providers: [{ provide: TranslateService, useValue: translateService }],
  });

  expect(TestBed.inject(ExternalOpeningService).getExternalLinkRoute(key)).toBe(path);
});
