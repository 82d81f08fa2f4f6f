import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { AppVersion } from '../platform/base/configuration/app-version';
import { GlobalConfig } from '../platform/base/configuration/global-config';
import { ViewTypeService } from '../platform/base/page/view-type.service';
import { NativeBridge } from '../platform/native/native-bridge';
import { providePlatform } from '../platform/platform.fixture';
import { KioskHandlerService } from '../shared/kiosk/kiosk-handler.service';
import { ClientInfoService } from './client-info.service';

it.each([
  { platform: 'web', isMobile: true, isKiosk: true, key: 'mobileVersion', value: 'web' },
  { platform: 'web', isMobile: false, isKiosk: true, key: 'kioskVersion', value: 'web' },
  { platform: 'web', isMobile: false, isKiosk: false, key: 'desktopVersion', value: 'web' },
  { platform: 'android', isMobile: true, isKiosk: false, key: 'androidVersion', value: AppVersion },
  { platform: 'ios', isMobile: true, isKiosk: false, key: 'iosVersion', value: AppVersion },
  { platform: 'pwa', isMobile: false, isKiosk: true, key: 'kioskVersion', value: 'kiosk' },
  { platform: 'pwa', isMobile: false, isKiosk: false, key: 'mobileVersion', value: 'web' },
])('$platform, phone $isMobile, terminal $isKiosk: $key', (client) => {
  const { platform, isMobile, isKiosk } = client;
  const isApp = platform === 'android' || platform === 'ios';
  GlobalConfig.properties = { version: 'web', kioskVersion: 'kiosk' };
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      { provide: NativeBridge, useValue: { getPlatform: () => platform, isNative: () => isApp } },
      {
        provide: Platform,
        useValue: {
          is: (name: string) => name === platform || (name === 'hybrid' && isApp),
          ready: () => Promise.resolve(),
        },
      },
      { provide: ViewTypeService, useValue: { isViewTypeMobile: () => isMobile } },
      { provide: KioskHandlerService, useValue: { isKioskMode: () => isKiosk } },
    ],
  });

  expect(TestBed.inject(ClientInfoService).getClientVersion()).toEqual({
    key: client.key,
    value: client.value,
  });
});
