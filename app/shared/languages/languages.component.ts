import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { languages } from '../../platform/base/configuration/languages';
import { LanguageSwitchService } from './language-switch.service';

/** Of two languages, a switch turns the second one on. More stand beside each other. */
@Component({
  selector: 'tq-languages',
  template: `
    @if (languages().length === 2) {
      @let isSecond = shownLang() === languages()[1].code;
      <button
        type="button"
        role="switch"
        class="switch side-menu--languages"
        [class]="currentLang()"
        [attr.id]="switchId()"
        [attr.aria-checked]="isSecond"
        (click)="changeLanguages(languages()[isSecond ? 0 : 1].code)"
      >
        {{ languages()[0].name }} / {{ languages()[1].name }}
      </button>
    } @else if (languages().length > 2) {
      <div
        class="segment side-menu--languages"
        [class]="currentLang()"
        role="group"
        [attr.id]="switchId()"
        [attr.aria-label]="'languages.title' | translate"
      >
        @for (language of languages(); track language.code) {
          @let isChosen = language.code === shownLang();
          <button
            type="button"
            [lang]="language.code"
            [class.selected]="isChosen"
            [attr.aria-pressed]="isChosen"
            (click)="changeLanguages(language.code)"
          >
            {{ language.name }}
          </button>
        }
      </div>
    }
    @if (hasFailed()) {
      <p class="field-error" role="alert">{{ 'languages.unavailable' | translate }}</p>
    }
  `,
  styles: `
    .segment {
      flex-wrap: wrap;
      width: fit-content;
      margin: 8px 0;
    }
  `,
  imports: [TranslatePipe],
})
export class LanguagesComponent {
  private readonly languageSwitchService = inject(LanguageSwitchService);

  readonly switchId = input<string>();

  protected readonly languages = computed(() =>
    this.languageSwitchService
      .languages()
      .map((code) => ({ code, name: languages[code]?.name ?? code })),
  );
  protected readonly currentLang = inject(TranslateService).currentLang;
  /** The language just chosen. It is marked at once, while its texts are still loading. */
  private readonly nextLang = signal<string | undefined>(undefined);
  protected readonly shownLang = computed(() => this.nextLang() ?? this.currentLang());

  protected readonly hasFailed = signal(false);

  protected async changeLanguages(language: string): Promise<void> {
    if (this.nextLang() || language === this.currentLang()) return;
    this.hasFailed.set(false);
    this.nextLang.set(language);
    try {
      await this.languageSwitchService.changeLanguages(language);
    } catch {
      this.hasFailed.set(true);
    }
    this.nextLang.set(undefined);
  }
}
