import { TestBed } from '@angular/core/testing';
import { UserInfoService } from '../../platform/account/user-info.service';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { PlatformStorage } from '../../platform/base/storage/platform-storage';
import { NativeBridge } from '../../platform/native/native-bridge';
import { PlatformService } from '../platform-checks/platform.service';
import { VibrationService } from './vibration.service';

function setUp({ offered = 'true', phone = true } = {}) {
  const stored: Record<string, boolean> = {};
  GlobalConfig.icParams['enableOvix2MdcVibration'] = offered;
  const player = { uuid: '' };
  const vibrate = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: NativeBridge, useValue: { vibrate } },
      { provide: PlatformService, useValue: { isMobileDevice: () => phone } },
      {
        provide: UserInfoService,
        useValue: { getIUserInfo: async () => (player.uuid ? player : null) },
      },
      {
        provide: PlatformStorage,
        useValue: {
          get: async (key: string) => stored[key] ?? null,
          set: async (key: string, value: boolean) => (stored[key] = value),
        },
      },
    ],
  });
  return { service: TestBed.inject(VibrationService), player, stored, vibrate };
}

describe('VibrationService', () => {
  afterEach(() => delete GlobalConfig.icParams['enableOvix2MdcVibration']);

  it('keeps one setting for each player, on until it is switched off', async () => {
    const { service, player, stored, vibrate } = setUp();
    await service.initVibrationSettings();
    service.saveUserVibrationSettings(false);
    await service.vibrateCustom(30);
    expect(vibrate).not.toHaveBeenCalled();

    player.uuid = 'ana';
    await service.initVibrationSettings();
    await service.vibrateCustom(30);

    expect(vibrate).toHaveBeenCalledWith(30);
    expect(stored).toEqual({ 'vibration-anonymousUser': false, 'vibration-ana': true });
  });

  it.each([
    { where: 'where the operator does not offer it', given: { offered: 'false' } },
    { where: 'on a desktop', given: { phone: false } },
  ])('does not exist $where', async ({ given }) => {
    const { service, stored, vibrate } = setUp(given);

    await service.initVibrationSettings();
    await service.vibrateCustom(30);

    expect(service.showSettingsForm()).toBe(false);
    expect(stored).toEqual({});
    expect(vibrate).not.toHaveBeenCalled();
  });
});
