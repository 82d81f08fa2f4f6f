import { inject, Service } from '@angular/core';
import { textOf } from '../platform/base/configuration/settings';
import type { ClientVersion } from '../platform/base/feed/socket-messages';
import { ClientInfo } from '../platform/base/page/client-info';
import { ViewTypeService } from '../platform/base/page/view-type.service';
import { KioskHandlerService } from '../shared/kiosk/kiosk-handler.service';
import { PlatformService } from '../shared/platform-checks/platform.service';
import { UtilsService } from '../shared/platform-checks/utils.service';

/** Tells the platform layer which client this is and what it runs on. Nothing is cached. */
@Service()
export class ClientInfoService implements ClientInfo {
  private readonly platformService = inject(PlatformService);
  private readonly utilsService = inject(UtilsService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly kioskHandlerService = inject(KioskHandlerService);

  getClientVersion(): ClientVersion {
    const version = this.utilsService.getClientVersion();
    const isBrowser = this.platformService.isPlatformBrowser();
    const isPhone = isBrowser && this.viewTypeService.isViewTypeMobile();
    if (version.key !== 'mobileVersion' || isPhone) return version;
    if (this.kioskHandlerService.isKioskMode()) {
      return { key: 'kioskVersion', value: isBrowser ? version.value : textOf('kioskVersion') };
    }
    return isBrowser ? { ...version, key: 'desktopVersion' } : version;
  }

  getClientPlatform(): 'Android' | 'IOS' | 'Unknown' | 'Browser' {
    return this.platformService.getClientPlatform();
  }

  isApplication(): boolean {
    return this.platformService.isApplication();
  }

  isDevice(): boolean {
    return this.platformService.isNative();
  }

  isWeb(): boolean {
    return !this.isDevice();
  }

  isIosApplication(): boolean {
    return this.isDevice() && this.platformService.isPlatformIos();
  }

  isAndroidApplication(): boolean {
    return this.isDevice() && this.platformService.isPlatformAndroid();
  }
}
