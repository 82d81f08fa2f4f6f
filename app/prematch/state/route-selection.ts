import { signal } from '@angular/core';

/** A place in the offer tree. */
export interface OfferSelection {
  sportId: string;
  leagueGroupId?: string | null;
  leagueId?: string | null;
  /** "top" or "promo" for a league reached from there, none for the sport tree. */
  leagueType?: string | null;
  /** All leagues on display, when the rest of the address does not say it. */
  leagues?: number[];
}

/**
 * What the address of the first offer page names. The trees choose it as soon as they are loaded; from
 * then on the player alone chooses, until the client is started again.
 */
export class RouteSelection {
  private readonly selection = signal<OfferSelection | undefined>(undefined);
  private readonly isUsed = signal(false);
  private isResolved = false;

  /** What is still to be chosen. */
  get(): OfferSelection | undefined {
    return this.isUsed() ? undefined : this.selection();
  }

  set(selection: OfferSelection): void {
    if (!this.isResolved) this.selection.set(selection);
  }

  reset(): void {
    this.selection.set(undefined);
    this.isResolved = true;
  }

  /** The sections of top and promo leagues choose the league once, and stay open until the next choice. */
  use(leagueId: string): void {
    if (!this.isUsed() && leagueId === this.selection()?.leagueId) this.isUsed.set(true);
    else this.reset();
  }

  resetWhenUsed(): void {
    if (this.isUsed()) this.reset();
  }

  /** A choice of anything else is the player's own. */
  resetUnlessFor(id: string): void {
    const selection = this.selection();
    if (selection && id !== selection.leagueId) this.reset();
  }

  isForSport(): boolean {
    const { sportId, leagueGroupId, leagueId, leagues } = this.selection() ?? {};
    return !!sportId && !leagueGroupId && !leagueId && !leagues;
  }

  isForLeague(type = ''): boolean {
    const { sportId, leagueGroupId, leagueId, leagueType, leagues } = this.selection() ?? {};
    const isLeague = !!sportId && !!leagueGroupId && !!leagueId && !leagues;
    return isLeague && (leagueType ?? '') === type;
  }
}
