import { inject, Service, signal } from '@angular/core';
import type { UserInfo } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { isOn } from '../../platform/base/configuration/settings';
import { PlatformStorage, type PlatformKey } from '../../platform/base/storage/platform-storage';
import { NativeBridge } from '../../platform/native/native-bridge';
import { PlatformService } from '../platform-checks/platform.service';

/** Haptic feedback on phones, where the operator offers it and the player has not switched it off. */
@Service()
export class VibrationService {
  private readonly nativeBridge = inject(NativeBridge);
  private readonly platformService = inject(PlatformService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly storage = inject(PlatformStorage);
  private readonly offered = isOn('enableOvix2MdcVibration');
  private readonly vibrationSetting = signal<boolean | null>(true);
  private userInfo: UserInfo | null = null;

  isVibrationAvailable(): boolean {
    return this.offered && this.platformService.isMobileDevice();
  }

  isVibrationEnabled(): boolean {
    return this.isVibrationAvailable() && this.vibrationSetting() === true;
  }

  showSettingsForm(): boolean {
    return this.isVibrationAvailable();
  }

  /** Reads the setting of the current player. Vibration is on for players who have never chosen. */
  async initVibrationSettings(): Promise<void> {
    if (!this.isVibrationAvailable()) return;
    this.userInfo = await this.userInfoService.getIUserInfo();
    if ((await this.getVibrationSettings()) === null) this.saveUserVibrationSettings(true);
  }

  saveUserVibrationSettings(enabled: boolean): void {
    this.vibrationSetting.set(enabled);
    void this.storage.set(this.storageKey(), enabled);
  }

  async getVibrationSettings(): Promise<boolean | null> {
    const enabled = (await this.storage.get(this.storageKey())) as boolean | null;
    this.vibrationSetting.set(enabled);
    return enabled;
  }

  async vibrateSuccess(): Promise<void> {
    if (this.isVibrationEnabled()) await this.nativeBridge.hapticNotification('success');
  }

  async vibrateCustom(durationMs: number): Promise<void> {
    if (this.isVibrationEnabled()) await this.nativeBridge.vibrate(durationMs);
  }

  private storageKey(): PlatformKey {
    return `vibration-${this.userInfo?.uuid || 'anonymousUser'}`;
  }
}
