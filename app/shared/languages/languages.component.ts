import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LanguageSwitchService } from './language-switch.service';

/** Switches between the two languages; "on" is English. */
@Component({
  selector: 'tq-languages',
  template: `
    <button
      type="button"
      role="switch"
      class="switch side-menu--languages"
      [class]="currentLang()"
      [attr.id]="switchId()"
      [attr.aria-checked]="langToggleChecked()"
      (click)="changeLanguages()"
    >
      {{ 'languages.names' | translate }}
    </button>
    @if (hasFailed()) {
      <p class="field-error" role="alert">{{ 'languages.unavailable' | translate }}</p>
    }
  `,
  imports: [TranslatePipe],
})
export class LanguagesComponent {
  private readonly languageSwitchService = inject(LanguageSwitchService);

  readonly switchId = input<string>();

  protected readonly currentLang = inject(TranslateService).currentLang;
  /** The language just chosen. The switch turns at once, while the texts are still loading. */
  private readonly nextLang = signal<string | undefined>(undefined);
  protected readonly langToggleChecked = computed(
    () => (this.nextLang() ?? this.currentLang()) === 'en',
  );

  protected readonly hasFailed = signal(false);

  protected async changeLanguages(): Promise<void> {
    if (this.nextLang()) return;
    this.hasFailed.set(false);
    this.nextLang.set(this.languageSwitchService.nextLanguage());
    try {
      await this.languageSwitchService.changeLanguages();
    } catch {
      this.hasFailed.set(true);
    }
    this.nextLang.set(undefined);
  }
}
