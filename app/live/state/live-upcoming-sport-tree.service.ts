import { Service } from '@angular/core';
import { Observable } from 'rxjs';
import { StateValue } from '../../platform/base/state-value';
import type { SportInfo } from '../../platform/start-up/sport-info';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';

/**
 * The sports of the upcoming matches, which one the player has chosen, and whether the desktop frame
 * shows them.
 */
@Service()
export class LiveUpcomingSportTreeService {
  private readonly shown = new StateValue(false);
  private readonly selectedSport = new StateValue(HighlightedSportKey);
  /**
   * The sports are kept, because the desktop frame is created again with each visit, also while
   * only one sport is loaded.
   */
  private readonly sports = new StateValue<SportInfo[]>([]);

  getShowUpcomingSportTree(): boolean {
    return this.shown.get();
  }

  getShowUpcomingSportTreeAsObs(): Observable<boolean> {
    return this.shown.changes;
  }

  publishShowUpcomingSportTree(shown: boolean): void {
    this.shown.publish(shown);
  }

  /** A sport key, or "highlighted" for all sports. */
  getSelectedSport(): string {
    return this.selectedSport.get();
  }

  getSelectedUpcomingSportAsObs(): Observable<string> {
    return this.selectedSport.changes;
  }

  publishSelectedUpcomingSport(sport: string): void {
    this.selectedSport.publish(sport);
  }

  getUpcomingSports(): SportInfo[] {
    return this.sports.get();
  }

  getUpcomingSportsAsObs(): Observable<SportInfo[]> {
    return this.sports.changes;
  }

  updateUpcomingSports(sports: SportInfo[]): void {
    this.sports.publish(sports);
  }
}
