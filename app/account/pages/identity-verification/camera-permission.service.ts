import { inject, Service } from '@angular/core';
import { NativeBridge } from '../../../platform/native/native-bridge';

/** Whether the app may use the phone's camera. */
@Service()
export class CameraPermissionService {
  private readonly nativeBridge = inject(NativeBridge);

  async isPermitted(): Promise<boolean> {
    return (await this.nativeBridge.checkCameraPermission()) === 'granted';
  }

  /** Asks the player only when he has not agreed before. */
  async requestPermission(): Promise<boolean> {
    return (
      (await this.isPermitted()) ||
      (await this.nativeBridge.requestCameraPermission()) === 'granted'
    );
  }
}
