import { Service } from '@angular/core';
import { Observable } from 'rxjs';
import { StateValue } from '../../platform/base/state-value';

/** Whether the desktop frame shows the sports of the upcoming matches. */
@Service()
export class LiveUpcomingSportTreeService {
  private readonly shown = new StateValue(false);

  getShowUpcomingSportTreeAsObs(): Observable<boolean> {
    return this.shown.changes;
  }

  publishShowUpcomingSportTree(shown: boolean): void {
    this.shown.publish(shown);
  }
}
