import { afterNextRender, Component, DestroyRef, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { textOf } from '../../platform/base/configuration/settings';
import {
  callScript,
  loadScript,
  runsInTime,
  scriptAddress,
} from '../../platform/base/outside/outside-scripts';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { FaceService } from '../../platform/start-up/face.service';
import { NotLoadedComponent } from '../../shared/not-loaded/not-loaded.component';

/** Defined by the provider's script. */
interface Oddin {
  buildBifrost(options: BifrostOptions): unknown;
}

export interface BifrostOptions {
  /** Of the player's session. Nobody else may get it. */
  token: string;
  brandToken: string | undefined;
  baseUrl: string | undefined;
  language: string;
  currency: string;
  /** Selector of the element that the provider draws into. */
  contentElement: string;
  darkMode: boolean;
}

const currencies: Record<string, string | undefined> = {
  din: 'RSD',
  eur: 'EUR',
  Eur: 'EUR',
  KM: 'BAM',
  den: 'MKD',
  Sfr: 'CHF',
};

/**
 * The esports of the outside provider. They are drawn once: a login, another language or other colours count
 * from the next visit of the page.
 */
@Component({
  selector: 'tq-oddin-iframe',
  template: `
    @if (isMissing()) {
      <tq-not-loaded text="esport.not_loaded" (tryAgain)="load()" />
    } @else if (!isBuilt()) {
      <span class="spin" role="status" [attr.aria-label]="waiting"></span>
    }
    <div id="bifrost" class="scroll-y"></div>
  `,
  styles: `
    :host {
      display: grid;
    }
    :host > * {
      grid-area: 1 / 1;
      place-self: center;
    }
    #bifrost {
      place-self: stretch;
      min-height: 0;
    }
  `,
  imports: [NotLoadedComponent],
})
export class OddinIframeComponent {
  private readonly translateService = inject(TranslateService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly authStateService = inject(AuthStateService);
  private readonly faceService = inject(FaceService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly waiting = this.translateService.instant('global.please_wait') as string;
  protected readonly isBuilt = signal(false);
  protected readonly isMissing = signal(false);

  constructor() {
    // The provider looks for the element on the page.
    afterNextRender(() => void this.load());
  }

  protected async load(): Promise<void> {
    this.isMissing.set(false);
    const script = loadScript(scriptAddress('oddin'));
    // The script may also come later than the player is asked to wait for it.
    void script.then(() => this.build());
    await runsInTime(script);
    this.isMissing.set(!this.isBuilt());
  }

  private build(): void {
    const { oddin } = globalThis as { oddin?: Oddin };
    // The player may have left the page before the script came.
    if (!oddin || this.isBuilt() || this.destroyRef.destroyed) return;
    this.isBuilt.set(true);
    this.isMissing.set(false);
    callScript(() => oddin.buildBifrost(this.options()));
  }

  private options(): BifrostOptions {
    const language = this.localeStateService.getLocale();
    const currency = textOf('B_VALUTA');
    return {
      token: this.authStateService.getToken(),
      brandToken: textOf('oddinIFrameBrandToken'),
      baseUrl: textOf('oddinIFrameBaseUrl'),
      language: ['sr', 'ba'].includes(language) ? 'srl' : language,
      currency: currencies[currency] ?? currency,
      contentElement: '#bifrost',
      darkMode: !this.faceService.backgroundTheme,
    };
  }
}
