import { Service } from '@angular/core';
import { Observable, Subject, take } from 'rxjs';
import { overrideConfiguration } from '../../platform/base/configuration/configuration';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { settingOf } from '../../platform/base/configuration/settings';
import { StateValue } from '../../platform/base/state/state-value';
import type { KioskOutboundMessage, LiveSpecialData } from './terminal-messages';

const origin = 'OFFER_IFRAME';

/**
 * Tells whether the client runs on a betting-shop terminal, and talks with the terminal's own program
 * around it (its host).
 */
@Service()
export class KioskHandlerService {
  private kioskMode = false;
  private readonly searchQuery = new StateValue('');
  private readonly ticketPayin = new Subject<string | number | null>();

  /** Does not change once the first page is open. */
  isKioskMode(): boolean {
    return this.kioskMode;
  }

  /**
   * Called once, before the services exist that read the configuration. `ready` emits when the first page is
   * drawn.
   */
  bootstrapKioskMode(ready: Observable<unknown>): void {
    this.enableKioskMode();
    this.setupKioskParams();
    this.setupAdditionalStyles();
    this.sendInitializationFinishedMessageToKiosk(ready);
  }

  enableKioskMode(): void {
    this.kioskMode = true;
  }

  setupKioskParams(): void {
    const applicationTypeOverrider = settingOf('applicationTypeOverrider');
    if (!applicationTypeOverrider) return;
    overrideConfiguration(GlobalConfig.properties, 'applicationTypeOverrider', {
      ...applicationTypeOverrider,
      betPage: 'KIOSK',
    });
    overrideConfiguration(GlobalConfig.icParams, 'lastActivity.throttleTime.minutes', '5');
    overrideConfiguration(GlobalConfig.icParams, 'offerFavoritesDisabled', 'true');
  }

  setupAdditionalStyles(): void {
    document.body.classList.add('KIOSK--app');
  }

  /** From now on, the client tells the operator the version of the host as its own. */
  setupVersionInfo(version: string): void {
    if (version) overrideConfiguration(GlobalConfig.properties, 'version', version);
  }

  /** Emits the latest text that was typed on the keyboard of the host, first an empty one. */
  getSearchQueryObs(): Observable<string> {
    return this.searchQuery.changes;
  }

  updateSearchQuery(text: string): void {
    this.searchQuery.publish(text);
  }

  /** Emits the stakes that are typed on the keyboard of the host. */
  getTicketPayinAsObs(): Observable<string | number | null> {
    return this.ticketPayin.asObservable();
  }

  receiveTicketPayinFromKiosk(payin: string | number | null): void {
    this.ticketPayin.next(payin);
  }

  sendInitializationFinishedMessageToKiosk(ready: Observable<unknown>): void {
    ready.pipe(take(1)).subscribe(() => {
      this.sendMessageToKiosk({ origin, messageType: 'INITIALIZATION_FINISHED' });
    });
  }

  sendLiveOfferReadyMessageToKiosk(): void {
    this.sendMessageToKiosk({ origin, messageType: 'LIVE_OFFER_READY' });
  }

  /** Asks for the letter keyboard. */
  sendOpenOfferSearchKeyboardMessageToKiosk(value: string): void {
    this.sendMessageToKiosk({ origin, messageType: 'OPEN_OFFER_SEARCH_KEYBOARD', value });
  }

  /** Asks for the number pad. */
  sendOpenTicketPayinKeyboardMessageToKiosk(value: number | null): void {
    this.sendMessageToKiosk({ origin, messageType: 'OPEN_TICKET_PAYIN_KEYBOARD', value });
  }

  /** Asks the host to open a running match in its window for live betting. */
  sendLiveSpecialNavigationToKiosk(value: {
    type: 'BETTING_LIVE';
    specialData: LiveSpecialData;
  }): void {
    this.sendMessageToKiosk({ origin, messageType: 'LIVE_SPECIAL_NAVIGATION', value });
  }

  /** Any address may hear the messages, because they hold no secret. */
  sendMessageToKiosk(message: KioskOutboundMessage): void {
    if (this.kioskMode) window.parent.postMessage(message, '*');
  }
}
