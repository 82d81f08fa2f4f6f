import { inject, Service } from '@angular/core';
import { NativeBridge } from '../../../platform/native/native-bridge';

/** Where the player is, if he lets us know. */
@Service()
export class GeolocationService {
  private readonly nativeBridge = inject(NativeBridge);

  async isPermitted(): Promise<boolean> {
    return (await this.nativeBridge.checkPositionPermission()) === 'granted';
  }

  /** Asks the player only when he has not permitted it yet. */
  async requestPermission(): Promise<boolean> {
    if (await this.isPermitted()) return true;
    return (await this.nativeBridge.requestPositionPermission()) === 'granted';
  }

  /** Fails when no position is found. */
  getCurrentPosition(options: PositionOptions = { enableHighAccuracy: true }) {
    return this.nativeBridge.getCurrentPosition(options);
  }
}
