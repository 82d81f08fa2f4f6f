import { inject, Service } from '@angular/core';
import { isMobileDevice } from '../../platform/base/page/fits-desktop';
import { NativeBridge } from '../../platform/native/native-bridge';

/**
 * What the client runs on, as the phone bridge and the browser's user agent tell it. Nothing is cached.
 */
@Service()
export class PlatformService {
  private readonly nativeBridge = inject(NativeBridge);

  isNative(): boolean {
    return this.nativeBridge.isNative();
  }

  isPlatformBrowser(): boolean {
    return this.nativeBridge.getPlatform() === 'web';
  }

  isPlatformIos(): boolean {
    return this.nativeBridge.getPlatform() === 'ios';
  }

  isPlatformAndroid(): boolean {
    return this.nativeBridge.getPlatform() === 'android';
  }

  isMobileDevice(): boolean {
    return isMobileDevice();
  }

  isPlatformMobileBrowser(): boolean {
    return !this.isNative() && this.isMobileDevice();
  }

  /** A browser on an iPhone or iPad, where windows opened by a script are blocked. */
  isIosBrowserMobile(): boolean {
    return (
      /iPad|iPhone|iPod/.test(navigator.userAgent) && /WebKit|CriOS|FxiOS/.test(navigator.userAgent)
    );
  }

  isIosApplication(): boolean {
    return this.isPlatformIos();
  }

  isApplication(): boolean {
    return this.isNative();
  }

  getClientPlatform(): 'Android' | 'IOS' | 'Unknown' | 'Browser' {
    if (!this.isNative()) return 'Browser';
    if (this.isPlatformAndroid()) return 'Android';
    return this.isPlatformIos() ? 'IOS' : 'Unknown';
  }
}
