import { Service } from '@angular/core';
import { StateValue } from '../../platform/base/state/state-value';
import type { SportInfo } from '../../platform/start-up/sport-info';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { AddressChoice } from '../../shared/routes/address-choice';

const toSport = (named: string): string => named.toUpperCase() || HighlightedSportKey;

/**
 * The sports of the upcoming matches, which one the address names, such as `?sport=T`, and whether the
 * desktop frame shows them.
 */
@Service()
export class LiveUpcomingSportTreeService {
  private readonly shown = new StateValue(false);
  private readonly selectedSport = new AddressChoice('UPCOMING', 'sport');
  /** The sports are kept, because the desktop frame is created again with each visit. */
  private readonly sports = new StateValue<SportInfo[]>([]);

  getShowUpcomingSportTree(): boolean {
    return this.shown.get();
  }

  publishShowUpcomingSportTree(shown: boolean): void {
    this.shown.publish(shown);
  }

  /** A sport key, or "highlighted" for all sports. */
  getSelectedSport(): string {
    return toSport(this.selectedSport.get());
  }

  /** Writes the sport into the address of the upcoming matches, from where all else takes it. */
  publishSelectedUpcomingSport(sport: string): void {
    this.selectedSport.open(sport === HighlightedSportKey ? '' : sport);
  }

  getUpcomingSports(): SportInfo[] {
    return this.sports.get();
  }

  updateUpcomingSports(sports: SportInfo[]): void {
    this.sports.publish(sports);
  }
}
