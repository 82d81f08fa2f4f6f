import { signal } from '@angular/core';

/** A place in the offer tree. */
export interface OfferSelection {
  sportId: string;
  leagueGroupId?: string | null;
  leagueId?: string | null;
  /**
   * "top" or "promo" when the league was opened from there, empty when it was opened in the sport tree.
   */
  leagueType?: string | null;
  /** All listed leagues, if the path alone does not describe the list. */
  leagues?: number[];
}

/**
 * The place in the address of the first offer page. The trees choose it when they are loaded. After that
 * only the player chooses, until the client is loaded again.
 */
export class RouteSelection {
  private readonly selection = signal<OfferSelection | undefined>(undefined);
  private readonly isUsed = signal(false);
  private isResolved = false;

  /** The place that the trees still have to choose. */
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

  /**
   * Marks the league as chosen. The section of top or promo leagues that has chosen it stays open until
   * the player chooses something else.
   */
  use(leagueId: string): void {
    if (!this.isUsed() && leagueId === this.selection()?.leagueId) this.isUsed.set(true);
    else this.reset();
  }

  resetWhenUsed(): void {
    if (this.isUsed()) this.reset();
  }

  /** When the player chooses anything else, the place from the address no longer counts. */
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
