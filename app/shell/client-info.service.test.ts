import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { GlobalConfig } from '../platform/base/global-config';
import { ViewTypeService } from '../platform/base/view-type.service';
import { NativeBridge } from '../platform/native/native-bridge';
import { providePlatform } from '../platform/testing';
import { KioskHandlerService } from '../shared/kiosk/kiosk-handler.service';
import { ClientInfoService } from './client-info.service';

it.each([
  { platform: 'web', isMobile: true, isKiosk: true, version: ['mobileVersion', '7.1'] },
  { platform: 'web', isMobile: false, isKiosk: true, version: ['kioskVersion', '7.1'] },
  { platform: 'web', isMobile: false, isKiosk: false, version: ['desktopVersion', '7.1'] },
  { platform: 'android', isMobile: true, isKiosk: false, version: ['androidVersion', '20.26.4'] },
  { platform: 'ios', isMobile: true, isKiosk: false, version: ['iosVersion', '20.26.4'] },
  { platform: 'pwa', isMobile: false, isKiosk: true, version: ['kioskVersion', '7.2'] },
  { platform: 'pwa', isMobile: false, isKiosk: false, version: ['mobileVersion', '7.1'] },
])('$platform, phone $isMobile, terminal $isKiosk: $version', (client) => {
  const { platform, isMobile, isKiosk } = client;
  const isApp = platform === 'android' || platform === 'ios';
  GlobalConfig.properties = { version: '7.1', kioskVersion: '7.2' };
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
  const { key, value } = TestBed.inject(ClientInfoService).getClientVersion();

  expect([key, value]).toEqual(client.version);
});
