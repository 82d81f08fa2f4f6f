import { Service } from '@angular/core';
import { Observable } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';

/** Whether the desktop frame shows the tree of live matches to choose from. */
@Service()
export class LiveSportTreeService {
  private readonly shown = new StateValue(false);

  getShowLiveSportMultiviewTreeAsObs(): Observable<boolean> {
    return this.shown.changes;
  }

  publishShowLiveSportMultiviewTree(shown: boolean): void {
    this.shown.publish(shown);
  }
}
