import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { filter, firstValueFrom, Observable } from 'rxjs';
import { GlobalConfig } from '../platform/start-up/global-config';
import { ImageService } from '../platform/start-up/image.service';
import { LocaleStateService } from '../platform/start-up/locale-state.service';
import { StateValue } from '../platform/state-value';
import { BootstrapRouterService } from './paths/bootstrap-router.service';

/** Brings the client up and keeps it current. */
@Service()
export class InitializerService {
  private readonly translateService = inject(TranslateService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly imageService = inject(ImageService);
  private readonly bootstrapRouterService = inject(BootstrapRouterService);
  private readonly ready = new StateValue(false);

  initialize(): void {
    this.bootstrapRouterService.init();
    void this.initializeApp().then(() => this.ready.publish(true));
  }

  /** Emits true when the start pass has finished. */
  isReady(): Observable<boolean> {
    return this.ready.changes.pipe(filter(Boolean));
  }

  private async initializeApp(): Promise<void> {
    await this.initTranslation();
    this.imageService.setLogo('mobileDevice');
  }

  private async initTranslation(): Promise<void> {
    const fallback = GlobalConfig.icParams['defaultLanguage'];
    const stored = localStorage.getItem('lang');
    const language = stored && GlobalConfig.languages.includes(stored) ? stored : fallback;
    if (language !== stored) localStorage.setItem('lang', language);
    await firstValueFrom(this.translateService.use(language));
    this.localeStateService.setLocale(language);
  }
}
