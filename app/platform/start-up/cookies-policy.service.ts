import { inject, Service } from '@angular/core';
import { PlatformStorage } from '../base/platform-storage';

interface Consent {
  given: boolean;
  /** Name of a check box → whether it is ticked. */
  choices: Record<string, boolean>;
}

const storageKey = 'cookiesConsent';
const consentBoxes = 'input[type="checkbox"][name^="cookies-"]';

/** What the visitor has decided about cookies in this browser. */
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

  /**
   * Connects the consent boxes inside a content page. Call it each time such content
   * was added to the page.
   */
  addCheckboxEvents(): void {
    for (const box of document.querySelectorAll<HTMLInputElement>(consentBoxes)) {
      const { given, choices } = this.read();
      box.checked = choices[box.name] ?? given;
      // `onchange` holds only one listener, so it does not matter how often this runs.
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
