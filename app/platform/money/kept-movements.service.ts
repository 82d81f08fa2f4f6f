import { inject, Service } from '@angular/core';
import { Observable, startWith, Subject, switchMap } from 'rxjs';
import { CurrentPlayerService } from '../base/current-player.service';
import { PlatformStorage } from '../base/platform-storage';
import { ViewTypeService } from '../base/view-type.service';
import type { Movement } from './movement';

/**
 * Stores the movements of the journal. They are still there when the tab is closed, and all tabs
 * see them, but only those of the same player. Each movement has its own key, because two tabs
 * may write at the same time.
 */
@Service()
export class KeptMovementsService {
  private readonly storage = inject(PlatformStorage);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly player = inject(CurrentPlayerService).uuid;
  /** Used instead of the storage on a betting-shop terminal, where the next player must find nothing. */
  private readonly unkept = new Map<string, unknown>();
  /** Emits when this tab has changed a movement of any kind. */
  readonly changedHere = new Subject<void>();

  /**
   * Beginning of the keys for the current player's movements of a kind. The id of the movement follows.
   */
  placeOf(kind: string): string {
    return `money.${this.player.get()}.${kind}.`;
  }

  list<Note>(kind: string): Movement<Note>[] {
    const place = this.placeOf(kind);
    const keys = this.isKept
      ? this.storage.keys(place)
      : [...this.unkept.keys()].filter((key) => key.startsWith(place));
    return keys.map((key) => this.read<Note>(key)).filter((movement) => movement !== undefined);
  }

  read<Note>(key: string): Movement<Note> | undefined {
    const kept = this.isKept ? this.storage.read(key) : this.unkept.get(key);
    const movement = kept as Movement<Note> | null | undefined;
    return movement?.id ? movement : undefined;
  }

  write(key: string, movement: Movement<unknown>): void {
    if (this.isKept) this.storage.write(key, movement);
    else this.unkept.set(key, movement);
    this.changedHere.next();
  }

  remove(key: string): void {
    this.storage.write(key, null);
    this.unkept.delete(key);
    this.changedHere.next();
  }

  /** Emits at once, for each new player, and when another tab has changed his movements of this kind. */
  changes(kind: string): Observable<unknown> {
    return this.player.changes.pipe(
      switchMap(() => this.storage.anyChangedElsewhere(this.placeOf(kind)).pipe(startWith(null))),
    );
  }

  private get isKept(): boolean {
    return this.viewTypeService.getViewTypeValueForFeature('betPage') !== 'KIOSK';
  }
}
