import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { LanguageService } from '../../platform/start-up/language.service';
import { LocaleStateService } from '../../platform/base/locale-state.service';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { ClientReloadToken } from './client-reload-token';
import { LanguageSwitchService } from './language-switch.service';

it.each([
  { languages: ['sr', 'en'], from: 'sr', to: 'en' },
  { languages: ['sr', 'en'], from: 'en', to: 'sr' },
  { languages: ['sr', 'en', 'cs'], from: 'sr', to: 'cs' },
  { languages: ['sr', 'en', 'cs'], from: 'cs', to: 'en' },
])('of $languages, $from changes to $to', async ({ languages, from, to }) => {
  const atReload: unknown[] = [];
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: LanguageService, useValue: { getLanguages: () => of(languages) } },
      { provide: TranslationsService, useValue: { initializeSeoTags: () => undefined } },
      {
        provide: ClientReloadToken,
        useValue: () =>
          atReload.push(
            TestBed.inject(TranslateService).getCurrentLang(),
            TestBed.inject(LocaleStateService).getLocale(),
            localStorage.getItem('lang'),
          ),
      },
    ],
  });
  TestBed.inject(LocaleStateService).setLocale(from);

  await TestBed.inject(LanguageSwitchService).changeLanguages();
  expect(atReload).toEqual([to, to, to]);
  localStorage.removeItem('lang');
});
