import { inject, Service } from '@angular/core';
import { NativeBridge } from '../platform/native/native-bridge';
import { PlatformService } from '../shared/platform-checks/platform.service';

/** The bar of the phone with clock and battery, above our apps. */
@Service()
export class StatusBarService {
  private readonly nativeBridge = inject(NativeBridge);
  private readonly platformService = inject(PlatformService);

  /** "DARK" has light signs, for a dark bar. */
  async setStyle({ style = 'DEFAULT' }: { style?: 'DARK' | 'LIGHT' | 'DEFAULT' }): Promise<void> {
    if (this.platformService.isApplication()) await this.nativeBridge.setStatusBarStyle(style);
  }

  /** On an iPhone the bar has no colour of its own. */
  async setBackgroundColor({ color }: { color: string }): Promise<void> {
    if (this.platformService.isApplication() && this.platformService.isPlatformAndroid()) {
      await this.nativeBridge.setStatusBarColor(color);
    }
  }
}
