import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { AppNavigationRoutes } from '../routes/app-navigation-routes';
import { ExternalOpeningService } from './external-opening.service';

it.each([
  { key: 'aboutUs', word: 'o-nama' },
  { key: 'AboutUs', word: 'o-nama' },
  { key: 'help', word: 'pomoc' },
  { key: 'termsAndBonusRules', word: 'terms-and-bonus-rules' },
])('the path of the content page "$key" ends with "$word"', ({ key, word }) => {
  const translateService = { getCurrentLang: () => 'sr' };
  TestBed.configureTestingModule({
    providers: [{ provide: TranslateService, useValue: translateService }],
  });

  expect(TestBed.inject(ExternalOpeningService).getExternalLinkRoute(key)).toBe(
    AppNavigationRoutes.EXTERNAL_LINK.replace('${link}', word),
  );
});
