import { Service } from '@angular/core';
import { Observable, ReplaySubject } from 'rxjs';
import { GlobalConfig } from '../../platform/base/global-config';

/** Whether a casino game fills the whole screen of a phone. */
@Service()
export class RealFullScreenService {
  private readonly displayFullScreen = new ReplaySubject<boolean>(1);

  isEnabledForProvider(provider: string): boolean {
    const providers = GlobalConfig.icParams['realFullscreenForProviders'] as string | undefined;
    return providers?.split('#').includes(provider) ?? false;
  }

  /** Emits nothing until a game has been shown. */
  getDisplayFullScreenAsObservable(): Observable<boolean> {
    return this.displayFullScreen.asObservable();
  }

  updateDisplayFullScreen(fullScreen: boolean): void {
    this.displayFullScreen.next(fullScreen);
  }
}
