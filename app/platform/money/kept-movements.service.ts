import { inject, Service } from '@angular/core';
import { Observable, startWith, Subject, switchMap } from 'rxjs';
import { CurrentPlayerService } from '../base/session/current-player.service';
import { PlatformStorage, type PlatformKey } from '../base/storage/platform-storage';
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

  /** Key of one of the current player's movements. Without an id, the beginning of all keys of its kind. */
  placeOf(kind: string, id = ''): PlatformKey {
    return `money.${this.player.get()}.${kind}.${id}`;
  }

  list<Note>(kind: string): Movement<Note>[] {
    return this.storage
      .keys(this.placeOf(kind))
      .map((key) => this.read<Note>(key))
      .filter((movement) => movement !== undefined);
  }

  read<Note>(key: PlatformKey): Movement<Note> | undefined {
    const movement = this.storage.read(key) as Movement<Note> | null;
    return movement?.id ? movement : undefined;
  }

  write(key: PlatformKey, movement: Movement<unknown>): void {
    this.storage.write(key, movement);
    this.changedHere.next();
  }

  remove(key: PlatformKey): void {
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
