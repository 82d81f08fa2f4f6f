import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { browserStorage } from '../../platform/base/storage/browser-storage';
import { LanguageService } from '../../platform/start-up/language.service';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { ClientReloadToken } from './client-reload-token';

/** Changes the language of the whole client, wherever the player asks for it. */
@Service()
export class LanguageSwitchService {
  private readonly translateService = inject(TranslateService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly translationsService = inject(TranslationsService);
  private readonly reloadClient = inject(ClientReloadToken);
  /** Those that the player may choose from. */
  readonly languages = toSignal(inject(LanguageService).getLanguages(), { initialValue: [] });

  /** Rejects when the texts of the other language do not arrive. The client then stays as it is. */
  async changeLanguages(language: string): Promise<void> {
    await firstValueFrom(this.translateService.use(language));
    // The following steps run without a pause, so that no screen mixes texts and paths of two languages.
    browserStorage.setItem('lang', language);
    this.localeStateService.setLocale(language);
    this.translationsService.initializeSeoTags();
    this.reloadClient();
  }
}
