import { inject, Service } from '@angular/core';
import { filter, map, Observable, take } from 'rxjs';
import { isOn } from '../configuration/settings';
import { nativeShell } from '../page/native-shell';
import { isTerminalPage } from '../page/terminal-page';
import { StateValue } from '../state/state-value';
import { PlatformStorage } from '../storage/platform-storage';
import { trackerBoxes, type Tracker } from './tracker-boxes';

interface Consent {
  /** Whether the visitor has answered. Boxes that he has not seen then count as ticked. */
  given: boolean;
  /** Name of a check box → whether it is ticked. */
  choices: Record<string, boolean>;
}

const storageKey = 'cookiesConsent';
const consentBoxes = 'input[type="checkbox"][name^="cookies-"]';

/** What the visitor has decided about cookies in this browser, and which trackers may therefore run. */
@Service()
export class CookiesPolicyService {
  private readonly storage = inject(PlatformStorage);
  private readonly consent = new StateValue(this.read());

  constructor() {
    this.storage.changedElsewhere(storageKey).subscribe(() => this.consent.publish(this.read()));
  }

  /** True while this browser has not decided yet, where the operator asks for a decision. */
  async showCookiesConsentPopup(): Promise<boolean> {
    return this.isAsked() && !this.consent.get().given;
  }

  /** Emits once, when the visitor has answered here or in another tab. */
  whenAnswered(): Observable<unknown> {
    return this.consent.changes.pipe(
      filter(({ given }) => given),
      take(1),
    );
  }

  /** Agrees to what is on the screen: with the boxes of the policy as they are, else to everything. */
  doConsent(consent: true): void {
    const shown = Array.from(findBoxes(), ({ name, checked }) => [name, checked] as const);
    const choices = { ...this.consent.get().choices, ...Object.fromEntries(shown) };
    this.storage.write(storageKey, { given: consent, choices });
    this.consent.publish({ given: consent, choices });
  }

  /**
   * Connects the consent boxes inside a content page. Call it each time such content
   * was added to the page.
   */
  addCheckboxEvents(): void {
    for (const box of findBoxes()) {
      box.checked = this.isTicked(box.name);
      // `onchange` holds only one listener, so it does not matter how often this runs.
      box.onchange = () => this.doConsent(true);
    }
  }

  /** Whether this provider may learn what the player does. */
  allows(tracker: Tracker): boolean {
    return this.isTicked(trackerBoxes[tracker]);
  }

  /** Emits once, as soon as the tracker is allowed. */
  whenAllowed(tracker: Tracker): Observable<unknown> {
    return this.consent.changes.pipe(
      map(() => this.allows(tracker)),
      filter(Boolean),
      take(1),
    );
  }

  /** The question is only for browsers. */
  private isAsked(): boolean {
    const isWanted = isOn('showCookiesConsent');
    return isWanted && !isTerminalPage && !nativeShell()?.isNativePlatform();
  }

  /** Without a choice of the visitor, a box is ticked once he has agreed, or where he is not asked. */
  private isTicked(box: string): boolean {
    const { given, choices } = this.consent.get();
    return choices[box] ?? (given || !this.isAsked());
  }

  private read(): Consent {
    return { given: false, choices: {}, ...(this.storage.read(storageKey) as Consent | null) };
  }
}

function findBoxes(): NodeListOf<HTMLInputElement> {
  return document.querySelectorAll<HTMLInputElement>(consentBoxes);
}
