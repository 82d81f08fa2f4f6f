import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { NativeBridge } from '../../../platform/native/native-bridge';
import { settleScript } from '../../../platform/platform.fixture';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { AppMapsKeyToken } from './app-maps-key-token';
import { GoogleMapsService } from './google-maps.service';

function createService({ isNative = false, permission = 'granted', appKey = '' } = {}) {
  const phone = { permission, asked: vi.fn() };
  const nativeBridge = {
    checkPositionPermission: () => Promise.resolve(phone.permission),
    requestPositionPermission: async () => {
      phone.asked();
      return phone.permission;
    },
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: NativeBridge, useValue: nativeBridge },
      { provide: UtilsService, useValue: { isNative: () => isNative } },
      { provide: AppMapsKeyToken, useValue: appKey },
    ],
  });
  return { service: TestBed.inject(GoogleMapsService), phone };
}

describe('GoogleMapsService', () => {
  it.each([
    ['bet shop#kladionica', 'Kladionica Centar', true],
    ['bet shop#kladionica', 'Shop Centar', false],
    ['bet shop#kladionica', 'My Shop for BETS', true],
    ['bet  shop', 'Best bet shop', true],
    ['kladionica#', 'Pekara', true],
    [undefined, 'Kladionica Centar', false],
  ])('with the keywords "%s" shows %s: %s', (keywords, name, isShown) => {
    const { service } = createService();
    const phrases = service.getFilterKeywordsFromToken(keywords);
    expect(service.isValidLocation(phrases, { name })).toBe(isShown);
  });

  it.each([
    { isNative: true, appKey: 'app', key: 'app' },
    { isNative: true, appKey: '', key: 'web' },
    { isNative: false, appKey: 'app', key: 'web' },
  ])('needs only the key "$key" (native: $isNative, key of the app: "$appKey")', async (world) => {
    GlobalConfig.properties = { 'googleMaps.apiKey': 'web' };
    const maps = createService(world).service.loadMapsScript();
    const query = `key=${world.key}&callback=mapInit&libraries=places`;
    await settleScript(`https://maps.googleapis.com/maps/api/js?${query}`, 'load');
    expect(await maps).toBe(true);
    GlobalConfig.properties = {};
  });

  it('tells each change of the permission once, and stops asking', async () => {
    vi.useFakeTimers();
    const { service, phone } = createService({ isNative: true });
    const changes: boolean[] = [];
    service.getLocationStatusChanged().subscribe((isOn) => changes.push(isOn));

    service.startChecker();
    for (const permission of ['granted', 'denied', 'denied', 'granted']) {
      phone.permission = permission;
      await vi.advanceTimersByTimeAsync(5000);
    }
    expect(changes).toEqual([false, true]);

    service.cancelChecker();
    phone.permission = 'denied';
    phone.asked.mockClear();
    await vi.advanceTimersByTimeAsync(20_000);
    expect(phone.asked).not.toHaveBeenCalled();
    vi.useRealTimers();
  });
});
