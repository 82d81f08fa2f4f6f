import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateLoader, TranslateService } from '@ngx-translate/core';
import { combineLatest, distinctUntilChanged, map, Observable, startWith } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { numberOf } from '../base/configuration/settings';
import { LocaleStateService } from '../base/page/locale-state.service';
import { Polled } from '../base/requests/polled';
import { TranslationsService } from './translations.service';

/** The operator's message above every page. Also loads new texts while the client is running. */
@Service()
export class SiteInfoMessageService {
  private readonly http = inject(HttpClient);
  private readonly domainService = inject(DomainService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly translateLoader = inject(TranslateLoader);
  private readonly translateService = inject(TranslateService);
  private readonly translationsService = inject(TranslationsService);
  private readonly messages = new Polled<Record<string, string>>(60_000);

  /** Plain text in the player's language; "" when there is no message. */
  readonly siteInfoMessageChanged: Observable<string> = combineLatest([
    this.messages.changes,
    this.translateService.onLangChange.pipe(startWith(null)),
  ]).pipe(
    map(([texts]) => texts[this.translateService.getCurrentLang() ?? ''] ?? ''),
    distinctUntilChanged(),
  );

  init(): void {
    const address = `${this.domainService.getAddress()}/site-message.json`;
    this.messages.poll(this.http.get<Record<string, string>>(address));
  }

  /** Loads all texts and names again, after a random time, so that not all clients ask at once. */
  handleReloadTranslations(spreadMs: number): void {
    const factor = numberOf('reloadSpreadFactor');
    setTimeout(() => this.reloadTexts(), Math.random() * spreadMs * factor);
  }

  private reloadTexts(): void {
    const language = this.localeStateService.getLocale();
    this.translateLoader.getTranslation(language).subscribe({
      next: (texts) => this.translateService.setTranslation(language, texts),
      error: (error: unknown) => console.error('The old texts stay', error),
    });
    this.translationsService
      .initializeSports()
      .catch((error: unknown) => console.error('The old sport names stay', error));
    this.translationsService.initializeSeoTags();
  }
}
