import { inject, Service } from '@angular/core';
import { merge, Observable } from 'rxjs';
import { operatorNow } from '../base/requests/operator-time';
import { AuthStateService } from '../base/session/auth-state.service';
import { CurrentPlayerService } from '../base/session/current-player.service';
import { PlatformStorage, type PlatformKey } from '../base/storage/platform-storage';
import type { SlipState } from './bet-slip';
import { betKey, toOrderedSlip, withoutStake } from './placement';
import { emptySlip } from './slip-picks';
import { ownerOf, readStoredSlip, toStoredSlip } from './stored-slip';
import { readSystemLimit, readTicketRules } from './ticket-rules';

const openKey = 'slip';
/** A match that began longer ago has ended, and nobody can bet on it. */
const longestMatchMs = 24 * 60 * 60 * 1000;

/**
 * Stores the open slip, which all tabs share. The slip of a player is put aside when his session ends, and is opened
 * again when he is back, so that nobody else finds it. A slip that a visitor has filled stays when he logs in, and
 * his own one then waits for a login with an empty slip.
 */
@Service()
export class StoredSlipsService {
  private readonly storage = inject(PlatformStorage);
  private readonly player = inject(CurrentPlayerService).uuid;
  private readonly authStateService = inject(AuthStateService);
  private owner: string | undefined;

  readonly changedElsewhere: Observable<void> = this.storage.changedElsewhere(openKey);
  /** Emits at once, and when the slip may have to change hands. */
  readonly sessionChanges: Observable<unknown> = merge(
    this.authStateService.changes,
    this.player.changes,
  );

  /** Undefined when there is none, or none that can be read. */
  read(): SlipState | undefined {
    const stored = this.storage.read(openKey);
    this.owner = ownerOf(stored);
    return readStoredSlip(stored, readSystemLimit());
  }

  write(slip: SlipState): void {
    this.storage.write(openKey, toStoredSlip(slip, this.owner));
  }

  /**
   * Opens the slip of whoever uses the client now. Returns whether it is another one than before. `shown` counts
   * when nothing is stored.
   */
  changeHands(shown: SlipState): boolean {
    const hasSession = this.authStateService.isAuthenticated();
    const player = hasSession ? this.player.get() : undefined;
    // Until the player's record has arrived, nobody knows whose slip it should be.
    if (hasSession && !player) return false;
    // Read before the open slip: another tab that opens it at this moment removes it last.
    const waiting = player ? this.readWaiting(`slip-${player}`) : [];
    const open = this.read() ?? shown;
    const { owner } = this;
    if (owner === player) return false;

    const isFilled = open.matches.length > 0;
    if (owner && isFilled) this.putAside(open, owner);
    this.owner = player;
    const own = waiting.pop();
    if (!owner && (isFilled || !own)) {
      this.write(open);
      return false;
    }
    this.write(own ?? emptySlip(readTicketRules().minPayin));
    if (player) this.writeWaiting(`slip-${player}`, waiting);
    return true;
  }

  /**
   * A placed slip must not come back, when it was put aside before its result was known. `player` is who has placed
   * it. While nobody knows him, it is looked for among the slips of all players.
   */
  forgetPlaced(bet: string, player = ''): void {
    for (const key of this.storage.keys(`slip-${player}`)) {
      this.writeWaiting(key, withoutBet(this.readWaiting(key), bet));
    }
  }

  /** Another tab may have put it aside already. */
  private putAside(slip: SlipState, owner: string): void {
    const key: PlatformKey = `slip-${owner}`;
    const others = withoutBet(this.readWaiting(key), betKeyOf(slip));
    this.writeWaiting(key, [...others.filter(canBePlayed), slip]);
  }

  /** The slips that wait for a player, the newest last. */
  private readWaiting(key: PlatformKey): SlipState[] {
    return [this.storage.read(key)]
      .flat()
      .map((stored) => readStoredSlip(stored, readSystemLimit()))
      .filter((slip) => slip !== undefined);
  }

  private writeWaiting(key: PlatformKey, slips: SlipState[]): void {
    const stored = slips.map((slip) => toStoredSlip(slip));
    this.storage.write(key, stored.length > 0 ? stored : null);
  }
}

const betKeyOf = (slip: SlipState): string => betKey(toOrderedSlip(slip));

/** The same picks with another stake are left out as well: the player would pay for them twice. */
const withoutBet = (slips: SlipState[], bet: string): SlipState[] =>
  slips.filter((slip) => withoutStake(betKeyOf(slip)) !== withoutStake(bet));

const canBePlayed = ({ matches }: SlipState): boolean =>
  matches.some(({ kickOffTime }) => kickOffTime > operatorNow() - longestMatchMs);
