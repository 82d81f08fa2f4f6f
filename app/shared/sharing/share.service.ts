import { inject, Service } from '@angular/core';
import { NativeBridge } from '../../platform/native/native-bridge';

/** Opens the phone's own dialog for sharing an address. */
@Service()
export class ShareService {
  private readonly nativeBridge = inject(NativeBridge);

  async canShare(): Promise<boolean> {
    return this.nativeBridge.isNative() && this.nativeBridge.canShare();
  }

  async shareUrl(url: string): Promise<void> {
    if (this.nativeBridge.isNative()) await this.nativeBridge.share({ url });
  }
}
