import { DestroyRef, inject, Service } from '@angular/core';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { CurrentPlayerService } from '../../platform/base/session/current-player.service';

/**
 * What a player had typed when his session ended. That leads him away from the page, and when he is back
 * there, his texts are too.
 */
@Service()
export class UnsentTextsService {
  private readonly authStateService = inject(AuthStateService);
  private readonly current = inject(CurrentPlayerService).uuid;
  /** Whose texts these are. */
  private player: string | undefined;
  private readonly texts = new Map<string, unknown>();

  constructor() {
    this.current.changes.subscribe((player) => {
      if (!player) return;
      if (player !== this.player) this.texts.clear();
      this.player = player;
    });
  }

  /** For a field or form that opens. `typed` is read when it closes. */
  restore<T>(place: string, destroyRef: DestroyRef, typed: () => T): T | undefined {
    // After a login in another tab it takes a moment until the player is known. He may be another one.
    const isOwner = this.current.get() === this.player;
    const texts = isOwner ? (this.texts.get(place) as T | undefined) : undefined;
    if (isOwner) this.texts.delete(place);
    destroyRef.onDestroy(() => {
      if (!this.authStateService.isAuthenticated()) this.texts.set(place, typed());
    });
    return texts;
  }
}
