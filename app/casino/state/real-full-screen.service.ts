import { Service } from '@angular/core';
import { Observable, ReplaySubject } from 'rxjs';
import { listOf } from '../../platform/base/configuration/settings';

/** Whether a casino game fills the whole screen of a phone. */
@Service()
export class RealFullScreenService {
  private readonly displayFullScreen = new ReplaySubject<boolean>(1);

  isEnabledForProvider(provider: string): boolean {
    return listOf('realFullscreenForProviders').includes(provider);
  }

  /** Emits nothing until a game has been shown. */
  getDisplayFullScreenAsObservable(): Observable<boolean> {
    return this.displayFullScreen.asObservable();
  }

  updateDisplayFullScreen(fullScreen: boolean): void {
    this.displayFullScreen.next(fullScreen);
  }
}
