import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { ClientReloadToken } from './client-reload-token';
import { LanguageSwitchService } from './language-switch.service';

it('texts, stored choice and locale have changed before the client reloads', async () => {
  const atReload: unknown[] = [];
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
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
  TestBed.inject(LocaleStateService).setLocale('sr');

  await TestBed.inject(LanguageSwitchService).changeLanguages('cs');
  expect(atReload).toEqual(['cs', 'cs', 'cs']);
  localStorage.removeItem('lang');
});
