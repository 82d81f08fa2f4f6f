import { HttpClient } from '@angular/common/http';
import { computed, inject, Service } from '@angular/core';
import { catchError, of } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { isSwitchedOn, numberOf } from '../base/configuration/settings';
import { CurrentPlayerService } from '../base/session/current-player.service';
import { StateValue } from '../base/state/state-value';
import { browserStorage } from '../base/storage/browser-storage';

export interface RecommendedGameGids {
  uuid: string;
  /** In the order of recommendation. */
  gids: number[];
}

const storageKey = 'recommended-games';
const hourMs = 3_600_000;

/** The games that the operator recommends to the player. They are asked for once a day. */
@Service()
export class RecommendedGamesService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/getRecommendedGames.json`;
  private readonly player = inject(CurrentPlayerService).uuid;
  private readonly isEnabled = isSwitchedOn('RECOMMENDED_GAMES_ENABLED');
  private readonly recommended = new StateValue<RecommendedGameGids | null>(null);
  /** The player whose list is on its way. */
  private asked: string | undefined;

  /** Undefined while the player of this moment has no list. */
  readonly gids = computed(() => {
    const list = this.recommended.get();
    return list?.uuid === this.player.get() ? list?.gids : undefined;
  });

  /** The list of the player of this moment is still on its way. */
  readonly isAwaited = computed(
    () => this.isEnabled && Boolean(this.player.get()) && this.gids() === undefined,
  );

  /** Brings the list in line with the player; null when nobody is logged in. */
  loadRecommendedGameGids(uuid: string | null): void {
    if (!this.isEnabled || (uuid && this.recommended.get()?.uuid === uuid)) return;
    const stored = uuid && !this.recommended.get() ? readStored(uuid) : undefined;
    if (stored) {
      this.recommended.publish(stored);
      return;
    }
    browserStorage.removeItem(storageKey);
    if (uuid) this.pullRecommendedGameGids(uuid);
    else this.recommended.publish(null);
  }

  private pullRecommendedGameGids(uuid: string): void {
    if (uuid === this.asked) return;
    this.asked = uuid;
    this.http
      .get<number[]>(this.address)
      // A failure counts as an empty list, so that it is not asked for again on every visit.
      .pipe(catchError(() => of([])))
      .subscribe((gids) => {
        if (this.asked === uuid) this.asked = undefined;
        // The player may have left meanwhile.
        if (uuid !== this.player.get()) return;
        browserStorage.setItem(storageKey, `${uuid}@${Date.now()}#${gids.join(';')}`);
        this.recommended.publish({ uuid, gids });
      });
  }
}

/** Undefined when the stored list belongs to another player or is too old. */
function readStored(uuid: string): RecommendedGameGids | undefined {
  const [head, gids] = (browserStorage.getItem(storageKey) ?? '').split('#');
  const [owner, savedAt] = head.split('@');
  const lifetimeMs = numberOf('recommendedGamesStorageTtlInHours') * hourMs;
  const isUsable =
    gids !== undefined && owner === uuid && Number(savedAt) >= Date.now() - lifetimeMs;
  return isUsable ? { uuid, gids: gids.split(';').filter(Boolean).map(Number) } : undefined;
}
