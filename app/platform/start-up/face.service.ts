import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { StateValue } from '../state-value';
import { PlatformStorage } from './platform-storage';
import { readTheme, showTheme, themeKey } from './theme';

/** The player's theme: true is light. */
@Service()
export class FaceService {
  private readonly storage = inject(PlatformStorage);
  private readonly theme = new StateValue(readTheme(this.storage));

  get backgroundTheme(): boolean {
    return this.theme.get();
  }

  /** Emits on change only: hosted card fields are built anew for each value. */
  getBackgroundThemeFavSubject(): Observable<boolean> {
    return this.theme.changes;
  }

  /** Sets the choice; it does not toggle. */
  addOrRemoveBackgroundThemeFavorite(light: boolean): void {
    this.storage.write(themeKey, light);
    if (light !== this.theme.get()) this.theme.publish(light);
  }

  /** Shows a theme without making it the player's choice. */
  updateMobileFace(light: boolean): void {
    showTheme(light);
  }
}
