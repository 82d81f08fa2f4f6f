import { inject, Service } from '@angular/core';
import { filter, fromEvent, Subscription } from 'rxjs';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { NativeBridge } from '../../platform/native/native-bridge';
import { SkyDeskChatService } from '../../platform/start-up/sky-desk-chat.service';
import { KioskHandlerService } from '../kiosk/kiosk-handler.service';
import { CoverEntryService } from '../links/cover-entry.service';
import { nextTask } from '../next-task';
import { UtilsService } from '../platform-checks/utils.service';
import { ChatDevice, fitChat } from './fit-chat';

/** Opens and closes the chat with the support, and fits it into the screen. */
@Service()
export class ChatWindowService {
  private readonly skyDeskChatService = inject(SkyDeskChatService);
  private readonly utilsService = inject(UtilsService);
  private readonly nativeBridge = inject(NativeBridge);
  private readonly kioskHandlerService = inject(KioskHandlerService);
  private readonly coverEntryService = inject(CoverEntryService);

  private fitting = Subscription.EMPTY;

  constructor() {
    // The next player must not read what this one has written.
    inject(AuthStateService)
      .ended.pipe(filter(() => this.skyDeskChatService.isChatOpen()))
      .subscribe(() => this.close());
  }

  /** A betting-shop terminal has no chat: the next customer would find what the last one has written. */
  isEnabled(): boolean {
    return !this.kioskHandlerService.isKioskMode() && this.skyDeskChatService.isEnabled();
  }

  toggle(): void {
    if (this.skyDeskChatService.isChatOpen()) this.close();
    else this.open();
  }

  /** The chat can also close itself. So what was left of the last time goes first. */
  open(): void {
    this.fitting.unsubscribe();
    const device = this.findDevice();
    this.skyDeskChatService.open(device === 'ios');
    const root = document.getElementById('webchat-root')?.shadowRoot;
    if (root) {
      const closed = () => void this.coverEntryService.close();
      this.fitting = fitChat(root, device, this.nativeBridge, closed);
    } else console.warn('Chat widget ili njegov shadow root nije pronađen.');
    // On a phone the chat covers the page.
    if (device !== 'other') {
      void this.coverEntryService.open();
      const wayBack = fromEvent(window, 'popstate');
      this.fitting.add(wayBack.subscribe(() => this.skyDeskChatService.close()));
    }
  }

  private close(): void {
    this.fitting.unsubscribe();
    this.skyDeskChatService.close();
    // After a logout the start page opens first, and takes the entry of the chat.
    void nextTask().then(() => this.coverEntryService.close());
  }

  private findDevice(): ChatDevice {
    const { userAgent } = navigator;
    // An iPad says that it is a Mac, but Macs have no touch screen.
    const isIpad = /Macintosh/i.test(userAgent) && 'ontouchend' in document;
    if (this.utilsService.isPlatformIos() || isIpad || /iPad|iPhone|iPod/i.test(userAgent)) {
      return 'ios';
    }
    return /Android/i.test(userAgent) ? 'android' : 'other';
  }
}
