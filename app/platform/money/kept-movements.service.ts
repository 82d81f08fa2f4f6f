import { inject, Service } from '@angular/core';
import { Observable, startWith, Subject, switchMap } from 'rxjs';
import { CurrentPlayerService } from '../base/current-player.service';
import { PlatformStorage } from '../base/platform-storage';
import type { Movement } from './movement';

/**
 * Stores the movements of the journal. They are still there when the tab is closed, and all tabs
 * see them, but only those of the same player. Each movement has its own key, because two tabs
 * may write at the same time.
 */
@Service()
export class KeptMovementsService {
  private readonly storage = inject(PlatformStorage);
  private readonly player = inject(CurrentPlayerService).uuid;
  /** Emits when this tab has changed a movement of any kind. */
  readonly changedHere = new Subject<void>();

  /**
   * Beginning of the keys for the current player's movements of a kind. The id of the movement follows.
   */
  placeOf(kind: string): string {
    return `money.${this.player.get()}.${kind}.`;
  }

  list<Note>(kind: string): Movement<Note>[] {
    return this.storage
      .keys(this.placeOf(kind))
      .map((key) => this.read<Note>(key))
      .filter((movement) => movement !== undefined);
  }

  read<Note>(key: string): Movement<Note> | undefined {
    const movement = this.storage.read(key) as Movement<Note> | null;
    return movement?.id ? movement : undefined;
  }

  write(key: string, movement: Movement<unknown>): void {
    this.storage.write(key, movement);
    this.changedHere.next();
  }

  remove(key: string): void {
    this.storage.write(key, null);
    this.changedHere.next();
  }

  /** Emits at once, for each new player, and when another tab has changed his movements of this kind. */
  changes(kind: string): Observable<unknown> {
    return this.player.changes.pipe(
      switchMap(() => this.storage.anyChangedElsewhere(this.placeOf(kind)).pipe(startWith(null))),
    );
  }
}
