import { inject, Service } from '@angular/core';
import { PlatformStorage } from '../base/platform-storage';

interface Consent {
  given: boolean;
  /** Name of a check box → whether it is ticked. */
  choices: Record<string, boolean>;
}

const storageKey = 'cookiesConsent';
const consentBoxes = 'input[type="checkbox"][name^="cookies-"]';

/** What this browser decided about cookies. */
@Service()
export class CookiesPolicyService {
  private readonly storage = inject(PlatformStorage);

  /** True while this browser has not decided yet. */
  async showCookiesConsentPopup(): Promise<boolean> {
    return !this.read().given;
  }

  doConsent(consent: true): void {
    this.storage.write(storageKey, { ...this.read(), given: consent });
  }

  /** Connects the consent boxes inside a content page; call it after each insertion of content. */
  addCheckboxEvents(): void {
    for (const box of document.querySelectorAll<HTMLInputElement>(consentBoxes)) {
      const { given, choices } = this.read();
      box.checked = choices[box.name] ?? given;
      // The property holds one listener, however often the page is connected.
      box.onchange = () => this.choose(box.name, box.checked);
    }
  }

  private choose(name: string, ticked: boolean): void {
    const consent = this.read();
    const choices = { ...consent.choices, [name]: ticked };
    this.storage.write(storageKey, { ...consent, choices });
  }

  private read(): Consent {
    return { given: false, choices: {}, ...(this.storage.read(storageKey) as Consent | null) };
  }
}
