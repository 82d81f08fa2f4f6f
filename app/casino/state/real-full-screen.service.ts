import { Service } from '@angular/core';
import { Observable, ReplaySubject } from 'rxjs';

/** Whether a casino game fills the whole screen. */
@Service()
export class RealFullScreenService {
  private readonly displayFullScreen = new ReplaySubject<boolean>(1);

  /** Emits nothing until a game has been shown. */
  getDisplayFullScreenAsObservable(): Observable<boolean> {
    return this.displayFullScreen.asObservable();
  }

  updateDisplayFullScreen(fullScreen: boolean): void {
    this.displayFullScreen.next(fullScreen);
  }
}
