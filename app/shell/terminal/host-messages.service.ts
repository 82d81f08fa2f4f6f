import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { LiveRouteService } from '../../live/state/live-route.service';
import { NotificationService } from '../../platform/account/notification.service';
import { listOf } from '../../platform/base/configuration/settings';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { OfferResetService } from '../../prematch/state/offer-reset.service';
import { closeWithPage } from '../../shared/dialogs/close-with-page';
import { KioskHandlerService } from '../../shared/kiosk/kiosk-handler.service';
import type { KioskInboundMessage, ToolbarSlot } from '../../shared/kiosk/terminal-messages';
import { OfferNavService } from '../../shared/offer/offer-nav.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { readHostMessage } from './host-message';

/**
 * Does what the program around the client on a betting-shop terminal (its host) asks for. Messages from
 * any other window or address count as nothing.
 */
@Service()
export class HostMessagesService {
  private readonly router = inject(Router);
  private readonly kioskHandlerService = inject(KioskHandlerService);
  private readonly authStateService = inject(AuthStateService);
  private readonly notificationService = inject(NotificationService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerResetService = inject(OfferResetService);
  private readonly liveRouteService = inject(LiveRouteService);

  constructor() {
    addEventListener('message', ({ source, origin, data }) => {
      if (source !== window.parent || !isTerminalHost(origin)) return;
      const message = readHostMessage(data);
      if (message) this.handle(message);
    });
  }

  private handle(message: KioskInboundMessage): void {
    switch (message.type) {
      case 'VERSION_INFO':
        return this.kioskHandlerService.setupVersionInfo(message.value);
      case 'AUTH':
        return void this.authStateService.saveToken(message.sessionId, message.utkn);
      case 'OFFER_SEARCH_QUERY':
        return this.kioskHandlerService.updateSearchQuery(message.value);
      case 'OPEN_LIVE_SPECIAL':
        return this.offerNavService.openLiveSpecialWhenLiveOfferReady(message.value);
      case 'TOOLBAR_SLOT_CHANGE':
        return this.handleToolbarSlotNavigation(message.value);
      case 'TICKET_PAYIN':
        return this.kioskHandlerService.receiveTicketPayinFromKiosk(message.value);
      case 'AUTH_NOTIFICATION':
        return this.notificationService.passProcessedNotification();
    }
  }

  private handleToolbarSlotNavigation({ url, type }: ToolbarSlot): void {
    if (url !== AppNavigationRoutes.OFFER) this.offerResetService.sendResetOfferEvent();
    switch (type.replace(/_KIOSK$/, '')) {
      case 'BETTING_PREMATCH':
        return this.open(AppNavigationRoutes.KIOSK_OFFER);
      case 'BETTING_LIVE':
        this.liveRouteService.publishSelectedRoute('OVERVIEW');
        return this.open(AppNavigationRoutes.KIOSK_LIVE_OFFER);
      case 'RESULTS':
        return this.open(AppNavigationRoutes.KIOSK_RESULTS);
    }
  }

  private open(path: string): void {
    // The bar stands outside the client, so it can be tapped while a dialog is open.
    closeWithPage();
    void this.router.navigateByUrl(path);
  }
}

/** Whether a terminal's program may come from there: from the client's own address, or one that the operator names. */
function isTerminalHost(origin: string): boolean {
  return [location.origin, ...listOf('kioskHosts')].includes(origin);
}
