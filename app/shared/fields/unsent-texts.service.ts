import { DestroyRef, inject, Service } from '@angular/core';
import { AuthStateService } from '../../platform/base/auth-state.service';
import { CurrentPlayerService } from '../../platform/base/current-player.service';

/**
 * What a player had typed when his session ended. That leads him away from the page, and when he is back
 * there, his texts are too.
 */
@Service()
export class UnsentTextsService {
  private readonly authStateService = inject(AuthStateService);
  private player: string | undefined;
  private readonly texts = new Map<string, unknown>();

  constructor() {
    inject(CurrentPlayerService).uuid.changes.subscribe((player) => {
      if (!player) return;
      if (player !== this.player) this.texts.clear();
      this.player = player;
    });
  }

  /** For a field or form that opens. `typed` is read when it closes. */
  restore<T>(place: string, destroyRef: DestroyRef, typed: () => T): T | undefined {
    const texts = this.texts.get(place) as T | undefined;
    this.texts.delete(place);
    destroyRef.onDestroy(() => {
      if (!this.authStateService.isAuthenticated()) this.texts.set(place, typed());
    });
    return texts;
  }
}
